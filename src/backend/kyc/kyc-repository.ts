import { done, type Outcome } from '../../core/outcome'
import { onLogOut } from '../../core/session'
import { getKyc, updateKycDetails } from '../rest-client/bank-and-kyc'
import type { KycKey, KycValues, UserKycModel } from './user-kyc-model'

/** All that a trader sends in before he has been told the id of his KYC belongs to this one. */
let newKycId = ''
onLogOut('records', () => {
  newKycId = ''
})

/** Saves one document. What didn't work may have been done all the same: the record knows. */
export async function saveKycDocument({ kycId }: UserKycModel, values: KycValues): Promise<Outcome<unknown>> {
  newKycId ||= crypto.randomUUID()
  const outcome = await updateKycDetails({ kyc_id: kycId || newKycId, ...values })
  if (['done', 'offline', 'ended'].includes(outcome.status)) return outcome
  const look = await getKyc()
  const isSaved =
    look.status === 'done' &&
    Object.entries(values).every(([key, value]) => look.value.entries[key as KycKey].value === value)
  return isSaved ? done(undefined) : outcome
}
