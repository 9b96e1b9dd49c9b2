/*
 * Shows the accounts of the counterparty, or the trader's own where there is none, and passes on
 * the one that he confirms. The list puts the choice into the controller, and the button below
 * reads it from there. Without `onBankSelected` confirming closes the page with the account, and
 * with it the page stays open.
 */
import type { BankAccountPickerProps } from '../../navigation/bank-intents'
import { fill } from '../../texts/fill'
import { getString } from '../../texts/localization'
import { ContinueButton } from '../../ui/buttons/continue-button'
import { PartyCard } from '../../ui/cards/party-card'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { BankAccountList } from './bank-account-list'
import { BankAccountsController } from './bank-accounts-controller'

/** Lets the trader pick the account to which money goes, and confirm it. */
export class BankAccountPicker extends BaseScreen<BankAccountPickerProps> {
  /**
   * Made here and not in the list, because the button needs the choice as well. An account handed
   * in is chosen from the start.
   */
  private readonly controller = new BankAccountsController(this.props.counterparty?.userId, this.props.preSelectedItem)

  private readonly confirm = async () => {
    const account = this.controller.chosen.peek()
    const { onBankSelected } = this.props
    if (!account) return
    if (!onBankSelected) return this.context?.close(account)
    // An account that comes back replaces the choice, and without one the choice stays.
    const changed = await onBankSelected(account)
    if (changed) this.controller.choose(changed)
  }

  override getToolBar() {
    const { counterparty } = this.props
    return (
      <>
        <ToolBar title={getString('selectBankAcc')} onBack={this.performBack} />
        {counterparty && <PartyCard party={counterparty} />}
      </>
    )
  }

  override getBody() {
    // A counterparty means a payment: it decides the heading, the text of an empty list and the
    // events of the form.
    const { counterparty, screen } = this.props
    return (
      <BankAccountList
        controller={this.controller}
        screen={screen}
        isForPicking
        heading={getString(counterparty ? 'chooseLoaderBankAccount' : 'textSelectBankAccount')}
        emptyText={
          counterparty ? fill(getString('noBankAccount'), counterparty.firstName) : getString('textRedeemNoBankAccount')
        }
        isForPayment={counterparty !== undefined}
      />
    )
  }

  override getBottomBar() {
    // Goes off again when the choice is lost, as when the picked account turns out to be deleted.
    return <ContinueButton isEnabled={this.controller.chosen.value !== undefined} onTap={this.confirm} />
  }
}
