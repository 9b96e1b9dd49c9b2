import { AppPreferences } from '../../core/app-preferences'
import type { WhenRead } from '../../core/loading/when-seen'
import { Creation } from '../../core/once/creation'
import { clearForgottenAccount, isAccountForgotten } from '../../core/once/sent-wishes'
import { WishBook } from '../../core/once/wishes'
import { done, mapOutcome } from '../../core/outcome'
import { type BankDetails, readBankDetails } from '../records/bank-details'
import { mayBe } from '../records/may-be'
import { addBankDetails, getBankDetails } from '../rest-client/bank-and-kyc'

/** An account that a trader wants to add. How its holder's name is written is no part of the wish. */
export interface AccountWish {
  ownerId: string
  accountNumber: string
  ifscCode: string
}

const wishes = new WishBook<AccountWish>('bankAccount')

const isMeant =
  ({ accountNumber, ifscCode }: AccountWish) =>
  (account: BankDetails) =>
    account.bankAccountNumber === accountNumber && mayBe(account.bankIfscCode.toUpperCase(), ifscCode)

/** Hand it to `whenSeen` with all accounts of their owner: one that he has added and reads there is settled. */
export const tellSeenAccounts = (ownerId: string, accounts: readonly BankDetails[], whenRead: WhenRead) =>
  wishes.see((wish) => (wish.ownerId === ownerId ? accounts.filter(isMeant(wish)).map(({ id }) => id) : []), whenRead)

/** The trader has added an account, and nobody knows yet whether it exists. */
export const isAccountInDoubt = () => wishes.getInDoubt().length > 0

/** Adds one account, once. What the back end doesn't say of it is as it was sent. */
export const createAccountCreation = (getHolderName: () => string) =>
  new Creation<AccountWish, BankDetails>(
    {
      service: 'APP',
      create: async ({ ownerId, accountNumber, ifscCode }, key) => {
        const sent = {
          bankAccountHolderName: getHolderName(),
          bankAccountNumber: accountNumber,
          bankIfscCode: ifscCode,
          creatorRole: AppPreferences.userRole,
        }
        return mapOutcome(await addBankDetails(ownerId, sent, key), (added) => ({
          ...readBankDetails({}),
          ...sent,
          ...Object.fromEntries(Object.entries(added).filter(([, value]) => value)),
        }))
      },
      list: async (wish) => mapOutcome(await getBankDetails(wish.ownerId), (all) => all.filter(isMeant(wish))),
      idOf: ({ id }) => id,
      looksFirst: isAccountForgotten,
      complete: async () => done(clearForgottenAccount()),
    },
    wishes,
  )
