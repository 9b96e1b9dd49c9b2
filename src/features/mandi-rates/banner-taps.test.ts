import { beforeEach, expect, test, vi } from 'vitest'
import { readBannerModel } from '../../backend/records/banner-model'
import { openDeepLink } from '../../navigation/linked-screens'
import { goToDSFeedModule } from '../../navigation/market-intents'
import { referralScreenIntent } from '../../navigation/referral-intents'
import { startTruckBooking } from '../../navigation/truck-intents'
import { bannerWebViewIntent, inAppWebViewIntent, openCustomBrowser, openVideoView } from '../../navigation/web-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { launchURL } from '../../platform/launchers'
import { leadsOn, tapBanner } from './banner-taps'

vi.mock('../../navigation/linked-screens')
vi.mock('../../navigation/market-intents')
vi.mock('../../navigation/referral-intents')
vi.mock('../../navigation/web-intents')
vi.mock('../../platform/analytics')
vi.mock('../../platform/connection', () => ({ isConnected: async () => true }))
vi.mock('../../platform/launchers')
vi.mock('../../navigation/truck-intents')

type Opener = (...given: never[]) => unknown

const link = 'https://a.in/offer'
const openers: Opener[] = [
  bannerWebViewIntent,
  inAppWebViewIntent,
  openCustomBrowser,
  referralScreenIntent,
  launchURL,
  openDeepLink,
  openVideoView,
  startTruckBooking,
  goToDSFeedModule,
]

const read = (banner: object) => readBannerModel({ title: { default_lang: 'Offer' }, ...banner })

const tap = (banner: object) => {
  const sent = read(banner)
  tapBanner(sent, { index: 0, total: 3, commodityIds: ['2', '7'] })
}

beforeEach(() => vi.clearAllMocks())

test.each<[type: number, opener: Opener | undefined, first?: unknown]>([
  [0, undefined],
  [1, bannerWebViewIntent, ''],
  [2, inAppWebViewIntent, { link, title: 'Offer' }],
  [3, openCustomBrowser, link],
  [4, openCustomBrowser, link],
  [5, referralScreenIntent, 'Referral'],
  [6, launchURL, link],
  [7, openDeepLink, 'orders'],
  [8, openVideoView, link],
  [9, startTruckBooking, 'rates'],
  [10, goToDSFeedModule, '2,7'],
  [11, undefined],
])('a banner of type %i opens what it promises, and its tap is told', async (type, opener, first) => {
  const banner = { type, link, screen_name: 'orders' }
  expect(leadsOn(read(banner))).toBe(opener !== undefined)
  tap(banner)
  await vi.waitFor(() =>
    expect(openers.filter((one) => vi.mocked(one).mock.calls.length > 0)).toEqual(opener ? [opener] : []),
  )
  if (opener) expect(vi.mocked(opener).mock.lastCall?.[0]).toEqual(first)
  expect(sendGlobalEvent).toHaveBeenCalledWith('app_banner_click', 'CLICK', {
    source_page: 'Mandi Rates',
    landing_page: 'orders',
    banner_title: 'Offer',
    banner_position: '0',
    total_banners: '3',
  })
})

test('a banner that names no address opens none', () => {
  for (const type of [1, 2, 3, 4, 6, 8]) tap({ type })
  for (const opener of openers) expect(opener).not.toHaveBeenCalled()
  expect(sendGlobalEvent).toHaveBeenCalledTimes(6)
})
