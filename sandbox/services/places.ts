import { done, type SandboxService } from '../service'
import { placeItem, placesMatching, placesNear } from '../world/places'

export const places: SandboxService = {
  signedIn: {
    'GET APP /v2/account/search/cities': ({ query }) => done(placesMatching(query.input ?? '').map(placeItem)),
    'GET APP /v2/account/auto-detect/cities': ({ query }) =>
      done(placesNear(Number(query.lat) || 0, Number(query.long) || 0).map(placeItem)),
  },
}
