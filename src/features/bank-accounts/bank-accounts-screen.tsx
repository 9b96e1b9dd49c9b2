/*
 * Shows the bank accounts of whoever is signed in: the screen keeps one controller for as long as
 * it lives and hands it to the list together with the props it was opened with.
 */
import type { BankAccountsProps } from '../../navigation/bank-intents'
import { getString } from '../../texts/localization'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { BankAccountList } from './bank-account-list'
import { BankAccountsController } from './bank-accounts-controller'

/** The trader's own bank accounts. */
export class BankAccountsScreen extends BaseScreen<BankAccountsProps> {
  /**
   * No id is given, so the controller takes AppPreferences.userId as it stands when the screen is
   * created.
   */
  private readonly controller = new BankAccountsController()

  override getToolBar() {
    return <ToolBar title={getString('bank_accounts')} onBack={this.performBack} />
  }

  override getBody() {
    return (
      <BankAccountList
        controller={this.controller}
        screen="profile"
        emptyText={getString('no_bank_account_added_transaction')}
        startsWithForm={this.props.startsWithForm}
      />
    )
  }
}
