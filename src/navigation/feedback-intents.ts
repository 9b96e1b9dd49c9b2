import { after } from '../core/after'
import { AppPreferences } from '../core/app-preferences'
import { openScreen } from './open-screen'
import { pageStack } from './page-stack'

/** What went well, as the configuration names it. */
export type RatingAction =
  'ORDER_CREATED' | 'PAYMENT_CREATED' | 'KYC_DONE' | 'PARTY_ADDED' | 'CREDIT_PAYBACK' | 'DEMAND_SUPPLY_CREATED'

export interface FeedbackProps {
  /** After what he is asked; nothing where he has opened the card himself. */
  actionType?: RatingAction | undefined
  /** The opener's name in the events. */
  screen?: string | undefined
}

const loadFeedbackScreen = () =>
  import('../features/feedback/feedback-screen').then(({ FeedbackScreen }) => FeedbackScreen)

/** Lets the trader say how he likes the app, on a card over the present screen. */
export const ratingFeedbackIntent = (props: FeedbackProps = {}) =>
  void openScreen<never, FeedbackProps>(loadFeedbackScreen, props, { isSeeThrough: true })

/** He isn't asked about it again until the configuration names it anew. */
export function forgetRatingAction(action: RatingAction) {
  AppPreferences.ratingPopUpScreens = AppPreferences.ratingPopUpScreens.replaceAll(action, '')
}

const untilAsked = 100

async function askForRating(action: RatingAction, screen: string) {
  const isWanted = () => AppPreferences.ratingPopUpScreens.includes(action)
  if (!isWanted()) return
  await after(untilAsked)
  const place = pageStack.top
  const isThere = await loadFeedbackScreen().catch(() => undefined)
  // A question that nobody has asked for doesn't get in the way of whoever has gone on.
  if (!isThere || pageStack.top !== place || !isWanted()) return
  forgetRatingAction(action)
  ratingFeedbackIntent({ actionType: action, screen })
}

/** Asks how he likes the app after something went well: once for each thing that the operator wants him asked about. */
export const showFeedbackDialog = (action: RatingAction, screen: string) => void askForRating(action, screen)
