import { code, flag, recordReader, text } from './fields'

export type BankDetails = ReturnType<typeof readBankDetails>

/** A trader's bank account. */
export const readBankDetails = recordReader({
  id: text('id'),
  bankAccountHolderName: text('bank_account_holder_name'),
  bankAccountNumber: text('bank_account_number'),
  bankIfscCode: text('bank_ifsc_code'),
  bankLogo: text('bank_logo'),
  isVerified: flag('is_verified'),
  isPrimary: flag('is_primary'),
  /** The role of whoever added it. */
  creatorRole: code('creator_role'),
})

/** What adds an account: it has no id yet. */
export const bankDetailsBody = (account: Omit<BankDetails, 'id' | 'bankLogo' | 'isVerified' | 'isPrimary'>) => ({
  bank_account_holder_name: account.bankAccountHolderName,
  bank_account_number: account.bankAccountNumber,
  bank_ifsc_code: account.bankIfscCode,
  id: null,
  is_verified: null,
  is_primary: null,
  bank_logo: null,
  creator_role: account.creatorRole,
})
