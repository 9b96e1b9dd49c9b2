import { getString } from '../../texts/localization'
import { flag, recordReader, text, unlessEmpty } from './fields'

/** A bank account that exists only to receive payments for one trader. */
export const readVirtualCardModel = unlessEmpty(
  recordReader({
    accountNumber: text('account_number'),
    ifsc: text('ifsc'),
    holderName: text('holder_name'),
    isVisible: flag('is_visible'),
  }),
)

export type VirtualCardModel = NonNullable<ReturnType<typeof readVirtualCardModel>>

/** The account as a text to share or to copy. */
export const getVirtualCardInfoToShare = ({ holderName, accountNumber, ifsc }: VirtualCardModel) =>
  [
    getString('zorviAccountInfo'),
    '',
    `${getString('account_holder')} ${holderName}`,
    `${getString('accountNo')} ${accountNumber}`,
    `${getString('iFSCCode')}  ${ifsc}`,
  ].join('\n')
