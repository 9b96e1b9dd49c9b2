/*
 * Lists the bank accounts of one counterparty and leads to adding another. The accounts are loaded
 * when the screen is ready, and LoadStateView chooses between the empty picture and the cards.
 * What has been seen is reported by two parts working together: follow registers the report with
 * whenSeen, and each card's ref tells under its account id when it has been read.
 */
import { Plus } from 'lucide-preact'
import { tellSeenAccounts } from '../../backend/bank-accounts/account-creation'
import { getBankDetails } from '../../backend/rest-client/bank-and-kyc'
import { Loadable } from '../../core/loading/loadable'
import { whenSeen } from '../../core/loading/when-seen'
import { addBankAccountIntent } from '../../navigation/bank-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { fill } from '../../texts/fill'
import { getString } from '../../texts/localization'
import { RoundButton } from '../../ui/buttons/button'
import { BankDetailsCard } from '../../ui/cards/bank-details-card'
import { EmptyView } from '../../ui/lists/empty-view'
import { LoadStateView } from '../../ui/lists/load-state-view'
import { tellWhenRead } from '../../ui/lists/tell-when-read'
import { BankPicture } from '../../ui/pictures/bank-picture'
import { PartyTab } from './party-tab'

const screen = 'agent_profile'

/** To where a supplier is paid. */
export class PartyAccountsTab extends PartyTab {
  /**
   * Read once, when the tab is made: a different party in later props wouldn't change whose
   * accounts are loaded or added to.
   */
  private readonly userId = this.props.party.userId
  private readonly accounts = new Loadable(() => getBankDetails(this.userId))

  override follow() {
    // The default turns a list that isn't there into an empty one, so tellSeenAccounts gets an
    // array either way.
    return [whenSeen(this.accounts, (accounts = [], whenRead) => tellSeenAccounts(this.userId, accounts, whenRead))]
  }

  override onScreenReady() {
    void this.accounts.reload()
  }

  /**
   * An arrow field keeps its this when handed to the empty view and to the round button as onTap.
   */
  private readonly add = () => {
    sendGlobalEvent('app_bank_details_add_account', 'CLICK', { screen })
    return addBankAccountIntent({ screen, userId: this.userId })
  }

  override getBody() {
    const title = getString('addBankAccount')
    return (
      <LoadStateView
        source={this.accounts}
        empty={
          <EmptyView
            picture={<BankPicture />}
            message={fill(getString('noBankAccount'), this.props.party.firstName)}
            text={title}
            onTap={this.add}
          />
        }
      >
        {(accounts) => (
          <div class="flex flex-col items-center gap-4 p-4">
            {accounts.map((account) => (
              <div key={account.id} ref={tellWhenRead(this.accounts, account.id)} class="contents">
                <BankDetailsCard account={account} />
              </div>
            ))}
            <RoundButton id="add_account" icon={<Plus size={24} />} title={title.toUpperCase()} onTap={this.add} />
          </div>
        )}
      </LoadStateView>
    )
  }
}
