import type { BankDetails } from '../backend/records/bank-details'
import type { UserAgentModel } from '../backend/records/user-agent-model'
import { openScreen } from './open-screen'
import { onlineStep } from './payment-intents'

export interface BankAccountsProps {
  /** Opens the form for a new account as soon as the list is there. */
  startsWithForm?: boolean
}

/** The trader's own bank accounts. */
export const bankAccountDetailsIntent = (props: BankAccountsProps = {}) =>
  void openScreen(
    () => import('../features/bank-accounts/bank-accounts-screen').then(({ BankAccountsScreen }) => BankAccountsScreen),
    props,
    { link: ['bank_details_view'] },
  )

export interface BankAccountPickerProps {
  /** The opener's name in the events. */
  screen: string
  /** Whom the trader pays: his accounts are shown. Without him the trader picks one of his own, for a reward. */
  counterparty?: UserAgentModel | undefined
  preSelectedItem?: BankDetails | undefined
  /**
   * Takes the account instead of the result; the picker stays open below what the opener opens next. Whoever changes
   * the account there gives it back, and the picker marks it.
   */
  onBankSelected?: ((account: BankDetails) => Promise<BankDetails | undefined>) | undefined
}

/** Lets the trader pick the account to which money goes; nothing comes back when he leaves without. */
export const bankAccountDetailsPickerIntent = (props: BankAccountPickerProps) =>
  openScreen<BankDetails, BankAccountPickerProps>(
    () => import('../features/bank-accounts/bank-account-picker').then(({ BankAccountPicker }) => BankAccountPicker),
    props,
    { name: onlineStep },
  ).closed

export interface AddBankAccountProps {
  /** The opener's name in the events. */
  screen: string
  /** Whose account it is; without an id the trader's own. */
  userId?: string | undefined
  /** Events of a payment have names of their own. */
  isForPayment?: boolean | undefined
}

/** The form for a new bank account, which comes back once it is there. */
export const addBankAccountIntent = (props: AddBankAccountProps) =>
  openScreen<BankDetails, AddBankAccountProps>(
    () => import('../features/bank-accounts/add-bank-account-screen').then((file) => file.AddBankAccountScreen),
    props,
    { name: onlineStep },
  ).closed
