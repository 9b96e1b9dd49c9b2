import { done, type Outcome } from '../../core/outcome'
import { onLogOut } from '../../core/session'
import { getKyc, updateKycDetails } from '../rest-client/bank-and-kyc'
import type { KycKey, KycValues, UserKycModel } from './user-kyc-model'

/** The phone's own id for a new KYC record: it holds together what is sent before the back end names one. */
let newKycId = ''
onLogOut('records', () => {
  newKycId = ''
})

/** Saves one document. Where that seems to fail, the KYC record tells whether it is there all the same. */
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
