import { data, rows } from '../envelopes'
import { readUserKycModel } from '../kyc/user-kyc-model'
import { bankDetailsBody, readBankDetails } from '../records/bank-details'
import { get, type Id, path, post, put } from '../rest'

export const getBankDetails = get(
  'APP',
  (userId: Id) => ({ path: path`/account/la/bank/list/${userId}` }),
  rows(readBankDetails),
)
export const addBankDetails = post(
  'APP',
  (userId: Id, account: Parameters<typeof bankDetailsBody>[0], changeKey?: string) => ({
    path: path`/account/la/bank/list/add/${userId}`,
    body: bankDetailsBody(account),
    changeKey,
  }),
  data(readBankDetails),
)
export const deleteBank = put(
  'APP',
  (accountId: Id) => ({ path: path`/account/bank/delete/${accountId}` }),
  data(readBankDetails),
)
export const setPrimary = put(
  'APP',
  (accountId: Id) => ({ path: path`/account/bank/primary/${accountId}` }),
  data(readBankDetails),
)

/** The branch behind an IFSC code. */
export const verifyIfscCode = get('APP', (code: string) => ({ path: path`/v2/account/ifsc/validate/${code}` }), data())

/** Code 90 means that the trader has sent in nothing so far. */
export const getKyc = get('APP', '/account/kyc/details', data(readUserKycModel, 90))
export const updateKycDetails = put('APP', '/account/kyc/update', data())
