/*
 * Opens what a tapped banner promises and tells the tap. The banner types are split over two
 * tables: `pages` for those that need a link, `places` for those that do without. `tapBanner`
 * looks into `places` first and into `pages` only for a banner with a link, and `leadsOn` answers
 * from the same two tables, so a type added to one of them is known to both. A type in neither
 * opens nothing, but its tap is told all the same.
 */
import type { BannerModel, BannerTypeEnum } from '../../backend/records/banner-model'
import { getDisplayName } from '../../backend/records/localized-string'
import { UserProfileSingleton } from '../../backend/records/user-profile-singleton'
import { AppPreferences } from '../../core/app-preferences'
import { showToast } from '../../core/messages'
import { openDeepLink } from '../../navigation/linked-screens'
import { goToDSFeedModule } from '../../navigation/market-intents'
import { referralScreenIntent } from '../../navigation/referral-intents'
import { startTruckBooking } from '../../navigation/truck-intents'
import { bannerWebViewIntent, inAppWebViewIntent, openCustomBrowser, openVideoView } from '../../navigation/web-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { isConnected } from '../../platform/connection'
import { launchURL } from '../../platform/launchers'
import { getString } from '../../texts/localization'

/**
 * The connection is awaited, and `tapBanner` doesn't wait for it, so the tap is told before the
 * page or the message appears.
 */
async function openReferral() {
  if (await isConnected()) referralScreenIntent('Referral')
  else showToast(getString('noInternetMessage'))
}

function openBannerPage({ link, title }: BannerModel) {
  // `||` passes over an empty name as well as a missing one: first the preferences, then the
  // profile, and "" when neither has any.
  const businessName = AppPreferences.businessName || UserProfileSingleton.getUserBasicInfo()?.businessName || ''
  bannerWebViewIntent(businessName, link, { title: getDisplayName(title) })
}

/**
 * Openers get the banner and nothing else; what more they need, such as the commodity ids, comes
 * from the function that builds the table.
 */
type Open = (banner: BannerModel) => unknown

/** What a tap opens, for the banners that name an address. */
const pages: Partial<Record<BannerTypeEnum, Open>> = {
  WEB: openBannerPage,
  INAPP_WEBVIEW: ({ link, title }) => inAppWebViewIntent({ link, title: getDisplayName(title) }),
  CUSTOM_TABS: ({ link }) => openCustomBrowser(link),
  BROWSER: ({ link }) => openCustomBrowser(link),
  LAUNCHER: ({ link }) => launchURL(link),
  VIDEO: ({ link }) => openVideoView(link, { event: 'app_banner_click' }),
}

/** The same for all others; `commodityIds` are the trader's own. */
const places = (commodityIds: readonly string[]): Partial<Record<BannerTypeEnum, Open>> => ({
  REFERRAL: openReferral,
  // Goes by the screen's name and id, so a banner of this type works with an empty link.
  DEEP_LINK: ({ screenName, screenId }) => openDeepLink(screenName, screenId),
  LOGISTIC: () => startTruckBooking('rates'),
  // `join` without an argument puts commas between the ids: "2" and "7" become "2,7", and no ids
  // give "".
  DS_FEED: () => goToDSFeedModule(commodityIds.join()),
})

/** Some are only there to be read. */
export const leadsOn = ({ type, link }: BannerModel) => type in places([]) || (type in pages && link !== '')

interface Place {
  /**
   * Told as it is, counted from 0: the first of three banners is sent as position "0" of "3".
   */
  index: number
  /** How many banners there are. */
  total: number
  commodityIds: readonly string[]
}

/** Opens what a banner among the rates promises. */
export function tapBanner(banner: BannerModel, { index, total, commodityIds }: Place) {
  // Built anew for each tap, because the ids are bound into it. A type found here is opened
  // whether or not the banner has a link.
  const openPlace = places(commodityIds)[banner.type]
  if (openPlace) openPlace(banner)
  else if (banner.link) pages[banner.type]?.(banner)
  // Comes after the opening and outside its conditions, so taps that open nothing are counted too.
  // An opener that throws right away would keep the event from being sent.
  sendGlobalEvent('app_banner_click', 'CLICK', {
    source_page: 'Mandi Rates',
    landing_page: banner.screenName,
    banner_title: getDisplayName(banner.title),
    banner_position: String(index),
    total_banners: String(total),
  })
}
