import { toColor } from '../../core/colors'
import { choice, type Field, inside, recordReader, text, whole } from './fields'
import { readLocalizedString } from './localized-string'

const color =
  (key: string, absent: string): Field<string> =>
  (map) =>
    toColor(text(key)(map), absent)

/** CONTENT draws title, text and button in the banner's colours, IMAGE the picture alone. */
export type BannerEnum = 'CONTENT' | 'IMAGE' | 'NONE'

/** What a tap does, by the number that the back end sends for it. */
const bannerTypes = {
  0: 'NORMAL',
  1: 'WEB',
  2: 'INAPP_WEBVIEW',
  3: 'CUSTOM_TABS',
  4: 'BROWSER',
  5: 'REFERRAL',
  6: 'LAUNCHER',
  7: 'DEEP_LINK',
  8: 'VIDEO',
  9: 'LOGISTIC',
  10: 'DS_FEED',
} as const

export type BannerTypeEnum = (typeof bannerTypes)[keyof typeof bannerTypes] | 'NONE'

export type BannerModel = ReturnType<typeof readBannerModel>

/** A promotion that the back end has set up. */
export const readBannerModel = recordReader({
  id: text('id'),
  index: whole('index'),
  image: inside('image', readLocalizedString),
  title: inside('title', readLocalizedString),
  body: inside('body', readLocalizedString),
  viewType: choice<BannerEnum>('view_type', { 0: 'CONTENT', 1: 'IMAGE' }, 'NONE', 'CONTENT'),
  type: choice<BannerTypeEnum>('type', bannerTypes, 'NONE', 'NORMAL'),
  link: text('link'),
  screenName: text('screen_name'),
  screenId: text('screen_id'),
  cardColor: color('bg_card', '#FFFFFF'),
  buttonColor: color('bg_button', '#00AF54'),
  titleColor: color('color_title', '#0F0F0F'),
  buttonTextColor: color('color_button', '#FFFFFF'),
  bodyColor: color('color_body', '#0F0F0F'),
})
