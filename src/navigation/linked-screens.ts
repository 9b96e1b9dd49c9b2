import { hasCreditLine } from '../backend/credit/credit-line'
import { fetchOwnProfile } from '../backend/own-profile'
import { AppPreferences, getUserRoleEnum } from '../core/app-preferences'
import { getMapCheckedString, parseJsonMap } from '../core/json-readers'
import { showToast } from '../core/messages'
import { isTrustedPage, launchURL, whoOpens } from '../platform/launchers'
import { tellFailure } from '../texts/failure-reason'
import { getString } from '../texts/localization'
import { bankAccountDetailsIntent } from './bank-intents'
import { openCreditHistory } from './credit-intents'
import { eZorviModuleIntent } from './e-bill-intents'
import { ratingFeedbackIntent } from './feedback-intents'
import { fetchCode, waitFor } from './fetch-code'
import { endOnTab, goToTab, type HomeTabName, isFormOpen } from './home-intents'
import { checkKycStatus, openKycHelpScreen } from './kyc-intents'
import { mandiCommodityListIntent, mandiListIntent } from './mandi-intents'
import { dsDetailScreenIntent, goToDSFeedModule, marketLinkIntent, postRequirementIntent } from './market-intents'
import { createOrderIntent, orderDetailsIntent } from './order-intents'
import { partyDetailsIntent } from './party-intents'
import { goToPayment, startPayment } from './payment-intents'
import { viewProfileIntent } from './profile-intents'
import { referralScreenIntent } from './referral-intents'
import { openLogin } from './start-intents'
import { startTruckBooking, truckDetailsIntent } from './truck-intents'
import { bannerWebViewIntent, inAppWebViewIntent, openCustomBrowser, openVideoView } from './web-intents'

type Open = (id: string) => unknown

const tab = (name: HomeTabName) => () => goToTab(name)

/** What lies on a tab, and has a page of its own that opens in front of a form that he has begun. */
const unlessInForm =
  (openTab: Open, openPage: Open): Open =>
  (id) =>
    isFormOpen() ? openPage(id) : openTab(id)

const market = (screenName: string, openPage: Open) => unlessInForm((id) => marketLinkIntent(screenName, id), openPage)

/** What is opened by its id; without one the trader gets the list in which it stands. */
const oneOf =
  (open: Open, openList: () => unknown): Open =>
  (id) =>
    id ? open(id) : openList()

/** For a managed client, customer care does what this opens: he is led there instead. */
export const unlessManaged = (open: () => unknown) => async () => {
  if (!AppPreferences.isManagedClient) return open()
  const file = await fetchCode(() => import('../ui/overlays/call-sheets/managed-client-call-sheet'))
  void file?.openManagedClientCallSheet()
}

const textOrNothing = (value: unknown) => (typeof value === 'string' ? value : '')

/** What the link says beside the commodity's names may be missing or odd. Without them he gets the rates of all. */
function openRatesOfCommodity(id: string) {
  const link = parseJsonMap(id) ?? {}
  const defaultName = textOrNothing(link.commodity_default_name)
  const commodityName = link.commodity_name || defaultName
  if (!defaultName || typeof commodityName !== 'string') return mandiCommodityListIntent()
  const commodity = {
    id: String(link.commodity_id ?? ''),
    commodityName,
    defaultName,
    imageUrl: textOrNothing(link.image_url),
  }
  mandiListIntent({ commodity, source: textOrNothing(link.source) || undefined })
}

async function recordOrder() {
  if (await createOrderIntent('orders')) endOnTab('orders')
}

async function makePayment() {
  const isMade = await startPayment({ source: 'Payment', screen: 'deeplink' })
  if (isMade) endOnTab('payments')
}

/** A credit line may have been opened since the phone last heard of it. A buyer who has none reads how to get it. */
async function openCredit() {
  if (getUserRoleEnum() !== 'ca') return showToast(getString('creditForBuyersOnly'))
  const profile = hasCreditLine() ? undefined : await waitFor(fetchOwnProfile())
  if (profile?.status === 'failed' && profile.isLate) return tellFailure(profile)
  if (hasCreditLine()) openCreditHistory()
  else openKycHelpScreen()
}

/** A film by its address, or by a document that also names its event. */
function playFilm(id: string) {
  const film = parseJsonMap(id)
  const isReadable = typeof film?.link === 'string' && typeof (film.event_name ?? '') === 'string'
  if (isReadable) openVideoView(film.link as string, { event: getMapCheckedString(film, 'event_name') })
  else if (id) openVideoView(id)
}

/** Opens another app or page: at once after a tap, otherwise with a button. */
async function launch(address: string) {
  if (whoOpens(address) === 'nobody') return
  if (navigator.userActivation?.isActive !== false) return void launchURL(address)
  const file = await fetchCode(() => import('../ui/overlays/launch-dialog'))
  file?.openLaunchDialog(address)
}

function openOwnPage(address: string) {
  if (isTrustedPage(address)) bannerWebViewIntent(AppPreferences.businessName, address)
}

const openFeed = market('ds_feed', () => goToDSFeedModule(''))

/** What lies on a tab of the home screen: what is open above that closes for it. */
const tabs = {
  home: tab('home'),
  counter_party: tab('counterparties'),
  orders: tab('orders'),
  payments: tab('payments'),
  payment_list_video: unlessInForm((id) => {
    goToTab('payments')
    playFilm(id)
  }, playFilm),

  ds_feed: openFeed,
  ds_commodity_filter: market('ds_commodity_filter', goToDSFeedModule),
  ds_requirement: market('ds_requirement', unlessManaged(postRequirementIntent)),
  ds_feed_post_details: oneOf(
    market('ds_feed_post_details', (postId) => dsDetailScreenIntent({ postId })),
    () => openFeed(''),
  ),
  ds_feed_video: unlessInForm((id) => {
    goToTab('market')
    playFilm(id)
  }, playFilm),
}

export const isOnTab = (screenName: string) => Object.hasOwn(tabs, screenName)

/** What each name opens that a link, a notification, a card or a banner may carry, with the id beside it. */
export const linkedScreens: Readonly<Record<string, Open>> = {
  ...tabs,

  mandi_mandiwise_rate: mandiCommodityListIntent,
  mandi_commoditywise_rate: openRatesOfCommodity,

  create_order: unlessManaged(recordOrder),
  order_details: oneOf(orderDetailsIntent, tab('orders')),
  order_create_payment: oneOf((id) => orderDetailsIntent(id, { startsPayment: true }), tab('orders')),
  ezorvi_create: unlessManaged(eZorviModuleIntent),
  create_payment: unlessManaged(makePayment),
  payment_details: oneOf(goToPayment, tab('payments')),
  credit_history: openCredit,
  counter_party_details: oneOf((partyId) => partyDetailsIntent({ partyId }), tab('counterparties')),
  un_settled_orders: oneOf((partyId) => partyDetailsIntent({ partyId, startsPayment: true }), tab('counterparties')),

  logistics_booking: () => startTruckBooking('logistics_booking'),
  logistics_booking_app_link: () => startTruckBooking('logistics_booking_app_link'),
  logistics_booking_details: oneOf(truckDetailsIntent, () => startTruckBooking('logistics_booking')),

  profile: viewProfileIntent,
  bank_details_view: () => bankAccountDetailsIntent(),
  bank_details_add: () => bankAccountDetailsIntent({ startsWithForm: true }),
  kyc_details: () => checkKycStatus('deeplink'),
  kyc_help: openKycHelpScreen,
  referral_details: () => referralScreenIntent('Referral'),
  referral_cashback_details: () => referralScreenIntent('CashBack'),
  feedback_rating_open_screen: () => ratingFeedbackIntent(),
  link_login: openLogin,
  auto_login: openLogin,

  web_view: (link) => inAppWebViewIntent({ link }),
  auth_webview: openOwnPage,
  in_app_browser: openCustomBrowser,
  custom_tabs: openCustomBrowser,
  launcher: launch,

  media: playFilm,
  ezorvi_video: async (id) => {
    await unlessManaged(eZorviModuleIntent)()
    playFilm(id)
  },

  // The steps of a registration: whoever can follow a link has them behind him.
  onboarding_location: () => {},
  onboarding_commodities: () => {},
  onboarding_personal_details: () => {},
  onboarding_picture: () => {},
  onboarding_profile: () => {},
  onboarding_language: () => {},
}

/** A name that nobody knows opens nothing. */
export function openDeepLink(screenName: string, id = '') {
  if (Object.hasOwn(linkedScreens, screenName)) linkedScreens[screenName]?.(id)
}
