/*
 * Finds places by typed text or by coordinates, and tells whether trucks go to a place.
 * validateLogistics refuses an unknown place, but answers a known one without trucks as done, with
 * logistic_allowed false and a message in the asker's language.
 */
import { getMapCheckedString } from '../../src/core/json-readers'
import { type Ask, done, languageOf, refused, type SandboxService } from '../service'
import { type Place, placeItem, placesMatching, placesNear, placeWithId } from '../world/places'
import { hasTrucks } from '../world/trucks'

const search = ({ query }: Ask) => done(placesMatching(query.input ?? '').map(placeItem))

const noTrucks = ({ city }: Place) => ({
  en: `No trucks go to ${city.en} yet`,
  hi: `${city.hi} में अभी ट्रक नहीं जाते`,
})

function validateLogistics(ask: Ask) {
  const { body } = ask
  // The source wins when both are sent; the target counts only when the source is empty.
  const id = getMapCheckedString(body, 'source_location_id') || getMapCheckedString(body, 'target_location_id')
  const place = placeWithId(id)
  if (!place) return refused('This place is not known')
  return hasTrucks(place)
    ? done({ logistic_allowed: true })
    : done({ logistic_allowed: false }, noTrucks(place)[languageOf(ask)])
}

export const places: SandboxService = {
  signedIn: {
    'GET APP /v2/account/search/cities': search,
    'GET APP /v2/account/search/district': search,
    'GET APP /v2/account/auto-detect/cities': ({ query }) =>
      done(placesNear(Number(query.lat) || 0, Number(query.long) || 0).map(placeItem)),
    'POST APP /v2/account/validate/logistic': validateLogistics,
  },
}
