import type { BankAccountsProps } from '../../navigation/bank-intents'
import { getString } from '../../texts/localization'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { BankAccountList } from './bank-account-list'

/** The trader's own bank accounts. */
export class BankAccountsScreen extends BaseScreen<BankAccountsProps> {
  override getToolBar() {
    return <ToolBar title={getString('bank_accounts')} onBack={this.performBack} />
  }

  override getBody() {
    return (
      <BankAccountList
        screen="profile"
        emptyText={getString('no_bank_account_added_transaction')}
        startsWithForm={this.props.startsWithForm}
      />
    )
  }
}
