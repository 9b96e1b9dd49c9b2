/*
 * Saves a new list of commodities for the trader and tells him how it went. The list is compared
 * with the one he has now, sent if it differs, and then a toast or the failure follows. The
 * wording of the toast comes from comparing the two lists by id.
 */
import { editOwnProfile } from '../../backend/profile-edit'
import { type CommodityPickerModel, getCommodityName } from '../../backend/records/commodity-picker-model'
import { UserProfileSingleton } from '../../backend/records/user-profile-singleton'
import { showToast } from '../../core/messages'
import { Submit } from '../../core/once/submit'
import { tellFailure } from '../../texts/failure-reason'
import { fill } from '../../texts/fill'
import { getString } from '../../texts/localization'

export type Commodities = readonly CommodityPickerModel[]

const idsOf = (commodities: Commodities) => commodities.map(({ id }) => id)

const without = (commodities: Commodities, others: Commodities) =>
  commodities.filter(({ id }) => !idsOf(others).includes(id))

function describeChange(before: Commodities, now: Commodities) {
  const removed = without(before, now).map((commodity) => getCommodityName(commodity))
  // From 1, 2, 3 to 1, 3 the toast names 2 as deleted; from 1, 2 to 1, 3 something was added as
  // well, so it only speaks of a change.
  const isOnlyLess = removed.length > 0 && without(now, before).length === 0
  return isOnlyLess
    ? fill(getString('commoditySuccessfullyDeleted'), removed.join(', '))
    : getString('commoditySuccessfullyChanged')
}

/** Lets the trader deal in these from now on, and says so only once that is saved. */
export const saveCommodities = new Submit(async (businessItems: Commodities) => {
  const before = UserProfileSingleton.getBusinessItems()
  // The ids are compared in order, as "3,5" with "3,5". The same ids in another order count as a
  // change and are sent.
  if (String(idsOf(before)) === String(idsOf(businessItems))) return
  const outcome = await editOwnProfile('commodities', { businessItems: [...businessItems] })
  if (outcome.status !== 'done') return tellFailure(outcome)
  showToast(describeChange(before, businessItems))
}).run
