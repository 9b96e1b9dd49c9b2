import { launchURL } from '../platform/launchers'
import { getBannerPageAddress, getPageAddress, getUrlWithPlatformParam } from '../platform/page-address'
import { openScreen } from './open-screen'

const loadWebView = () => import('../features/web/web-view-screen').then((file) => file.WebViewScreen)
const loadVideoPlayer = () => import('../features/web/video-screen').then((file) => file.VideoScreen)

/** A page of the operator, such as the terms or the help, in the trader's language. */
export function webViewIntent(title: string | undefined, address: string) {
  const page = getUrlWithPlatformParam(getPageAddress(address))
  openScreen(loadWebView, { address: page, title, stepsBack: true })
}

/** The page behind a banner. */
export function bannerWebViewIntent(businessName: string, address: string, { title = '' } = {}) {
  const page = getUrlWithPlatformParam(getBannerPageAddress(address, businessName))
  openScreen(loadWebView, { address: page, title: title || undefined, stepsBack: true })
}

/** Any other page, under a tool bar whose arrow closes it. */
export function inAppWebViewIntent({ link = '', title = '' }: { link?: string; title?: string }) {
  openScreen(loadWebView, { address: getUrlWithPlatformParam(link), title })
}

export function openVideoView(address: string, { event = '', closeEvent = '' } = {}) {
  openScreen(loadVideoPlayer, { address, event, closeEvent })
}

/** A tutorial of the feed. `screen` says where it was opened. */
export const youTubeScreenIntent = (address: string, title: string, screen: string, videoId: string) =>
  openScreen(loadVideoPlayer, {
    address,
    event: 'app_ds_feed_tutorial_video_action',
    closeEvent: 'app_ds_feed_video_close',
    eventMap: { screen, video_id: videoId, video_title: title },
  }).closed

/** A page in a tab of the browser. Browsers open one only soon after a tap; without it the page opens in the app. */
export function openCustomBrowser(address: string) {
  if (navigator.userActivation?.isActive === false) inAppWebViewIntent({ link: address })
  else launchURL(getUrlWithPlatformParam(address))
}
