import { AppPreferences } from '../core/app-preferences'
import { openScreen } from './open-screen'

/** What went well, as the configuration names it. */
export type RatingAction =
  'ORDER_CREATED' | 'PAYMENT_CREATED' | 'KYC_DONE' | 'PARTY_ADDED' | 'CREDIT_PAYBACK' | 'DEMAND_SUPPLY_CREATED'

export interface FeedbackProps {
  /** After what he is asked; nothing where he has opened the card himself. */
  actionType?: RatingAction | undefined
  /** The opener's name in the events. */
  screen?: string | undefined
}

/** Lets the trader say how he likes the app, on a card over the present screen. */
export const ratingFeedbackIntent = (props: FeedbackProps = {}) =>
  void openScreen<never, FeedbackProps>(
    () => import('../features/feedback/feedback-screen').then(({ FeedbackScreen }) => FeedbackScreen),
    props,
    { isSeeThrough: true },
  )

/** He isn't asked about it again until the configuration names it anew. */
export function forgetRatingAction(action: RatingAction) {
  AppPreferences.ratingPopUpScreens = AppPreferences.ratingPopUpScreens.replaceAll(action, '')
}

const untilAsked = 100

/** Asks how he likes the app after something went well: once for each thing that the operator wants him asked about. */
export function showFeedbackDialog(action: RatingAction, screen: string) {
  if (!AppPreferences.ratingPopUpScreens.includes(action)) return
  forgetRatingAction(action)
  setTimeout(() => ratingFeedbackIntent({ actionType: action, screen }), untilAsked)
}
