import { dayLength } from '../../src/core/day-length'
import { getMapCheckedString, type JsonMap } from '../../src/core/json-readers'
import { mergedMap } from '../merged'
import { type Ask, done, forbidden, refused, type SandboxService } from '../service'
import { placeWithId } from '../world/places'
import { slipAddress } from '../world/slip-address'
import { kept, type Trader, type World } from '../world/world'

/** A record as it is sent, by the id of its trader. What is wrong with a value stands beside it. */
const records = kept((world) => {
  const [buyer, supplier] = world.traders
  return new Map([
    [buyer!.id, acceptedRecord(buyer!)],
    [supplier!.id, failedRecord(supplier!)],
  ])
})

/** What a review has to say of a value; of the others it has seen enough. */
const checks: Readonly<Record<string, [wanted: RegExp, reason: string] | undefined>> = {
  aadhar_id: [/^\d{4} ?\d{4} ?\d{4}$/, 'An Aadhaar number has 12 digits'],
  aadhar_front_image: undefined,
  aadhar_back_image: undefined,
  pan_id: [/^[a-z]{5}\d{4}[a-z]$/i, 'A PAN has five letters, four digits and a letter'],
  pan_image: undefined,
  company_name: undefined,
  phone: [/^[6-9]\d{9}$/, 'This is no mobile number'],
  address: undefined,
  address_proof_image: undefined,
  city: undefined,
  pin_code: [/^[1-9]\d{5}$/, 'There is no such pincode'],
}
const keys = Object.keys(checks)

/** The day of the demo's reviews. */
const reviewedAt = (ago: number) => new Date(Date.now() - ago * dayLength).toISOString()

/** The papers of a trader as he has sent them in. */
const sentRecord = (trader: Trader, pinCode: string, sentAgo: number): JsonMap => {
  const photo = slipAddress('identity', trader.id)
  return {
    kyc_id: crypto.randomUUID(),
    aadhar_id: '234567890123',
    aadhar_front_image: photo,
    aadhar_back_image: photo,
    pan_id: 'ABCDE1234F',
    pan_image: photo,
    company_name: trader.businessName,
    phone: '9000000022',
    address: 'Shop 14, Market Yard',
    address_proof_image: photo,
    city: placeWithId(trader.placeId)?.city.en,
    pin_code: pinCode,
    data_upload_completed: true,
    last_submitted_on: reviewedAt(sentAgo),
    status_changed_on: reviewedAt(sentAgo - 1),
  }
}

/** The demo's buyer could not have a credit line without. */
const acceptedRecord = (trader: Trader): JsonMap => ({ ...sentRecord(trader, '110033', 170), kyc_status: 'success' })

/** The demo's supplier has sent in a photo that nobody can read, and a number that is none. */
const failedRecord = (trader: Trader): JsonMap => ({
  ...sentRecord(trader, '422306', 12),
  pan_id: 'ABCDE12345',
  wrong_pan_id: true,
  error_pan_id: checks.pan_id![1],
  wrong_pan_image: true,
  kyc_status: 'failed',
})

const reviewTime = 60_000

function review(record: JsonMap): JsonMap {
  const wrong = keys.filter((key) => checks[key] && !checks[key][0].test(String(record[key])))
  return {
    ...record,
    ...Object.fromEntries(
      wrong.flatMap((key) => [
        [`wrong_${key}`, true],
        [`error_${key}`, checks[key]![1]],
      ]),
    ),
    kyc_status: wrong.length > 0 ? 'failed' : 'success',
    status_changed_on: new Date().toISOString(),
  }
}

/** A trader's record as it stands now. One that is complete has been reviewed after a minute. */
export function kycRecord(world: World, { id }: Trader): JsonMap | undefined {
  const record = records(world).get(id)
  const isDue =
    record?.kyc_status === 'pending' && Date.parse(String(record.last_submitted_on)) + reviewTime <= Date.now()
  if (isDue) records(world).set(id, review(record))
  return records(world).get(id)
}

/** Puts a trader's record into any state. */
export const changeKyc = (world: World, { id }: Trader, change: JsonMap) =>
  records(world).set(id, mergedMap({ kyc_id: crypto.randomUUID(), ...records(world).get(id) }, change))

function update({ world, trader, body }: Ask) {
  const before = kycRecord(world, trader) ?? {}
  const kycId = getMapCheckedString(body, 'kyc_id')
  if ([...records(world)].some(([id, record]) => record.kyc_id === kycId && id !== trader.id)) throw forbidden()
  if (!kycId || (before.kyc_id && before.kyc_id !== kycId)) return refused('You have another KYC already')
  const sent = keys.filter((key) => body[key] != null)
  if (sent.some((key) => !getMapCheckedString(body, key).trim())) return refused('Please fill in all details')
  const changed = sent.filter((key) => body[key] !== before[key])
  if (changed.some((key) => before[key] && !before[`wrong_${key}`]))
    return refused('What has been accepted can not be changed')

  const record: Record<string, unknown> = { ...before, kyc_id: kycId }
  for (const key of changed) Object.assign(record, { [key]: body[key], [`wrong_${key}`]: false, [`error_${key}`]: '' })
  if (keys.every((key) => record[key] && !record[`wrong_${key}`])) {
    const now = new Date().toISOString()
    Object.assign(record, { data_upload_completed: true, kyc_status: 'pending', last_submitted_on: now })
    record.status_changed_on = now
  }
  records(world).set(trader.id, record)
  return done(record, 'Details saved')
}

export const kyc: SandboxService = {
  signedIn: {
    'GET APP /account/kyc/details': ({ world, trader }) => {
      const record = kycRecord(world, trader)
      return record ? done(record) : refused('You have sent in no KYC yet', 90)
    },
    'PUT APP /account/kyc/update': update,
  },
}
