import { getMapCheckedDouble, getMapCheckedString, getMapCheckedTexts } from '../../src/core/json-readers'
import { done, refused, type SandboxService } from '../service'
import { demoTraders } from '../world/demo'
import { kept, type Trader, type World } from '../world/world'

/** After what a trader can be asked how he likes the app. */
const actions = [
  'ORDER_CREATED',
  'PAYMENT_CREATED',
  'KYC_DONE',
  'PARTY_ADDED',
  'CREDIT_PAYBACK',
  'DEMAND_SUPPLY_CREATED',
]

interface Rating {
  traderId: string
  action: string
  stars: number
}

const ratings = kept(() => [] as Rating[])

/** The demo's traders are asked once after each. Anybody else is left in peace. */
export const ratingActionsOf = (world: World, { id, mobile }: Trader) =>
  demoTraders.some((demo) => demo.mobile === mobile)
    ? actions.filter((action) => !ratings(world).some((rating) => rating.traderId === id && rating.action === action))
    : []

const isRating = (stars: number) => stars >= 1 && stars <= 5

export const feedback: SandboxService = {
  signedIn: {
    'POST APP /account/update/rating/action': ({ world, trader, body }) => {
      const [action, stars] = [getMapCheckedString(body, 'rating_action'), getMapCheckedDouble(body, 'rating')]
      if (!isRating(stars) || (action && !actions.includes(action))) return refused('This can not be rated')
      ratings(world).push({ traderId: trader.id, action, stars })
      return done()
    },
    'POST APP /v2/account/app/submitfeedback': ({ body }) => {
      const hasReason =
        getMapCheckedTexts(body, 'tags').length > 0 || getMapCheckedString(body, 'comment').trim() !== ''
      if (!isRating(getMapCheckedDouble(body, 'rating')) || !hasReason) return refused('Please tell us what to improve')
      return done()
    },
  },
}
