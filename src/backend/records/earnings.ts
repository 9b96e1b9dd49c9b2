import { ddMMMyyyy, formattedDateFromDateTime, getDateFromString } from '../../core/dates'
import { choice, decimal, type Field, flag, inside, recordReader, text, toldDecimal, whole } from './fields'

export type EarnStatusEnum = 'PROCESSING' | 'CREDITED' | 'FAILED'

export type EarnItemModel = ReturnType<typeof readEarnItemModel>

/** A referral reward on its way to the trader's bank account. */
export const readEarnItemModel = recordReader({
  createdTimestamp: text('created_timestamp'),
  status: choice<EarnStatusEnum>(
    'redeem_status',
    { processed: 'CREDITED', failed: 'FAILED', cancelled: 'FAILED' },
    'PROCESSING',
  ),
  currency: text('currency'),
  amount: toldDecimal('amount'),
  accountHolderName: inside('redeem_bank_details', text('account_holder_name')),
  accountNumber: inside('redeem_bank_details', text('account_number')),
  ifsc: inside('redeem_bank_details', text('ifsc')),
  bankLogo: inside('redeem_bank_details', text('bank_logo')),
})

/** What asks for a reward to be paid out. */
export interface PostRedeemModel {
  amount: string
  bankId: string
}

export const postRedeemBody = ({ amount, bankId }: PostRedeemModel) => ({ amount, bank_id: bankId })

/** "05-Apr-2023" for "2023-04-05 17:20:30"; "" for what is no date. */
const day =
  (key: string): Field<string> =>
  (map) => {
    const date = getDateFromString(text(key)(map))
    return date ? formattedDateFromDateTime(date, ddMMMyyyy) : ''
  }

export type CashBackItemModel = ReturnType<typeof readCashBackItemModel>

/** Money that a payment has brought back. */
export const readCashBackItemModel = recordReader({
  cashbackId: whole('cashback_id'),
  cashbackType: text('cashback_type'),
  cashbackDate: day('cashback_date'),
  cbAmount: decimal('cb_amount'),
  linkedPaymentId: whole('linked_payment_id'),
  linkedPaymentHashId: text('linked_payment_hash_id'),
  /** The payment was made outside the app. */
  isOffline: flag('is_offline'),
})
