/*
 * Shows a trader his own profile and changes it from a form. takeDetails fills each gap in the
 * form with the trader's present value, checks the result and writes it in one go; it returns a
 * complaint, or undefined once saved. The edit route then answers with the fresh details.
 */
import { getMapCheckedString, type JsonMap } from '../../src/core/json-readers'
import { done, refused, refuseForeignId, type SandboxService } from '../service'
import { commodityWithId } from '../world/commodities'
import { placeWithId } from '../world/places'
import type { Trader } from '../world/world'
import { ownDetails } from './trader-documents'

/**
 * Takes over what a form brings, or says what is wrong with it. A key that is absent or null changes nothing, and what
 * has been filled in once can't be emptied.
 */
export function takeDetails(trader: Trader, form: JsonMap): string | undefined {
  const text = (key: string, now: string) => getMapCheckedString(form, key, now)
  const flag = (key: string, now: boolean) => (typeof form[key] === 'boolean' ? form[key] : now)

  const role = text('role', trader.role)
  if (role !== 'ca' && role !== 'la' && role !== '') return 'Please choose your role'
  const name = text('first_name', trader.name).trim()
  if (trader.name && !name) return 'Please enter your name'
  const placeId = text('district_id', trader.placeId)
  // An unknown id is refused; an empty one passes only while the trader has no place yet.
  if (placeId ? !placeWithId(placeId) : trader.placeId) return 'Please choose a location from the list'
  const commodityIds = Array.isArray(form.business_items) ? form.business_items.map(Number) : trader.commodityIds
  // An empty list is fine for a trader without commodities, but [] after [3] is refused.
  const hasNoneLeft = commodityIds.length === 0 && trader.commodityIds.length > 0
  if (hasNoneLeft || !commodityIds.every(commodityWithId)) return 'Please choose commodities from the list'

  // Written only after all checks have passed, so a refused form leaves the trader unchanged.
  Object.assign(trader, {
    role,
    placeId,
    commodityIds,
    name,
    businessName: text('business_name', trader.businessName),
    location: text('location', trader.location),
    picture: text('profile_image', trader.picture),
    isFarmer: flag('is_farmer', trader.isFarmer),
    isWhatsAppAllowed: flag('whatsapp_consent', trader.isWhatsAppAllowed),
    isAppLockOn: flag('security_check_enabled', trader.isAppLockOn),
  } satisfies Partial<Trader>)
  return undefined
}

export const profile: SandboxService = {
  signedIn: {
    'GET APP /account/self/profile/details': ({ world, trader }) => done(ownDetails(world, trader)),
    'PUT APP /account/profile/edit': (ask) => {
      // Must come before takeDetails, which writes to the trader.
      refuseForeignId(ask)
      const complaint = takeDetails(ask.trader, ask.body)
      return complaint ? refused(complaint) : done(ownDetails(ask.world, ask.trader), 'Profile saved')
    },
  },
}
