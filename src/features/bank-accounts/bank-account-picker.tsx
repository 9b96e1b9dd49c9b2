import { signal } from '@preact/signals'
import type { BankAccountPickerProps } from '../../navigation/bank-intents'
import { fill } from '../../texts/fill'
import { getString } from '../../texts/localization'
import { ContinueButton } from '../../ui/buttons/continue-button'
import { PartyCard } from '../../ui/cards/party-card'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { BankAccountList } from './bank-account-list'

/** Lets the trader pick the account to which money goes, and confirm it. */
export class BankAccountPicker extends BaseScreen<BankAccountPickerProps> {
  private readonly selection = signal(this.props.preSelectedItem)

  private readonly confirm = async () => {
    const account = this.selection.peek()
    const { onBankSelected } = this.props
    if (!account) return
    if (!onBankSelected) return this.context?.close(account)
    const changed = await onBankSelected(account)
    if (changed) this.selection.value = changed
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
    const { counterparty, screen } = this.props
    return (
      <BankAccountList
        screen={screen}
        ownerId={counterparty?.userId}
        selection={this.selection}
        heading={getString(counterparty ? 'chooseLoaderBankAccount' : 'textSelectBankAccount')}
        emptyText={
          counterparty ? fill(getString('noBankAccount'), counterparty.firstName) : getString('textRedeemNoBankAccount')
        }
        isForPayment={counterparty !== undefined}
      />
    )
  }

  override getBottomBar() {
    return <ContinueButton isEnabled={this.selection.value !== undefined} onTap={this.confirm} />
  }
}
