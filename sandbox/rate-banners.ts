/*
 * Builds the two lists of banners that remote-config sends under `mandi_rate_banners_config`.
 * Banners are written down in a short form, with wording in pairs and a picture's bare name, and
 * `sentForm` expands each into the fields that go out. Both lists share all but their second
 * banner. They are put together once, when the module loads, and the order in a list decides each
 * banner's id and index.
 */
import type { JsonMap } from '../src/core/json-readers'
import { helpNumber } from './settings'

/**
 * English comes first, then Hindi; swapped texts would still pass the type check.
 */
type Wording = [en: string, hi: string]

/** The type tells what a tap does; the further fields say where to. */
interface Banner extends Record<string, unknown> {
  type: number
  title: Wording
  /** Without it the picture is the whole banner, with the title in it. */
  body?: Wording
  /**
   * The bare name of a file, without folder or ending; `addressOf` adds both.
   */
  picture: string
}

/**
 * English is sent twice, as `en` and as the default.
 */
const inLanguages = ([en, hi]: Wording) => ({ default_lang: en, en, hi })

/**
 * Goes out inside `screen_id` as JSON text, so a reader has to parse it separately from the
 * banner.
 */
const onions = { source: 'banner', commodity_name: 'Onion', commodity_id: 2, commodity_default_name: 'Onion' }

const truck: Banner = {
  type: 9,
  title: ['Need a truck?', 'ट्रक चाहिए?'],
  body: ['Book one for your goods, from your mandi to any other.', 'अपने माल के लिए बुक करें, अपनी मंडी से किसी भी मंडी तक।'],
  picture: 'truck',
  bg_card: '#FFF0D1',
}

const buyersFeed: Banner = {
  type: 10,
  title: ['Suppliers of your goods', 'आपके माल के सप्लायर'],
  body: ['See who sells today, and call them.', 'देखें आज कौन बेच रहा है, और कॉल करें।'],
  picture: 'market',
  bg_card: '#E7F6EC',
}

/**
 * Takes type, picture and colour from the buyers' banner, so a change to those there changes both.
 */
const sellersFeed: Banner = {
  ...buyersFeed,
  title: ['Buyers for your goods', 'आपके माल के खरीदार'],
  body: ['See who buys today, and call them.', 'देखें आज कौन खरीद रहा है, और कॉल करें।'],
}

/**
 * These follow two others in each list, so the onion banner has index 2 and id `3`. Inserting or
 * moving one renumbers those after it.
 */
const forEverybody: Banner[] = [
  {
    type: 7,
    title: ["Today's onion rates", 'प्याज़ के आज के भाव'],
    picture: 'onion',
    screen_name: 'mandi_commoditywise_rate',
    screen_id: JSON.stringify({ ...onions, image_url: '/pages/pictures/commodities/onion.svg' }),
  },
  {
    type: 5,
    title: ['Earn with every friend', 'हर दोस्त पर कमाई'],
    body: ['Invite other traders to Zorvi.', 'दूसरे व्यापारियों को ज़ोर्वी पर बुलाएँ।'],
    picture: 'gift',
    bg_card: '#FAE5EF',
  },
  {
    type: 8,
    title: ['How to find a good trader', 'अच्छा व्यापारी कैसे ढूँढें'],
    body: ['A short film.', 'एक छोटी फ़िल्म।'],
    picture: 'film',
    link: '/pages/pictures/videos/calling.webm',
  },
  {
    type: 1,
    title: ['Questions?', 'कोई सवाल?'],
    body: ['Here are the answers.', 'जवाब यहाँ हैं।'],
    picture: 'care',
    link: '/pages/faq/',
  },
  {
    type: 6,
    title: ['Talk to us', 'हमसे बात करें'],
    body: ['Customer care is there from 7 am to 9 pm.', 'कस्टमर केयर सुबह 7 से रात 9 बजे तक।'],
    picture: 'care',
    bg_card: '#E4F2FB',
    link: `tel:${helpNumber}`,
  },
  {
    type: 2,
    title: ['The rules of the rewards', 'इनाम के नियम'],
    body: ['When you get yours.', 'आपका इनाम कब मिलता है।'],
    picture: 'paper',
    link: '/pages/terms/',
  },
  {
    type: 3,
    title: ['Your records are yours', 'आपके रिकॉर्ड आपके हैं'],
    body: ['Read who sees them.', 'पढ़ें कि उन्हें कौन देखता है।'],
    picture: 'paper',
    link: '/pages/privacy/',
  },
  {
    type: 4,
    title: ['Zorvi on another phone', 'दूसरे फ़ोन पर ज़ोर्वी'],
    body: ['How to install it.', 'इंस्टॉल कैसे करें।'],
    picture: 'paper',
    link: '/pages/store/',
  },
  { type: 0, title: ['Have a good season', 'शुभ सीज़न'], picture: 'season' },
]

/**
 * `truck` becomes `/pages/pictures/banners/truck.svg`, a path that pages.ts answers from its
 * pictures folder.
 */
const addressOf = (picture: string) => `/pages/pictures/banners/${picture}.svg`

/**
 * A banner without a body gets `view_type` 1 and a second picture for Hindi, because its title is
 * part of the drawing: `onion` needs both `onion.svg` and `onion-hi.svg`. With a body, one picture
 * serves both languages. The remaining fields, `type` among them, are spread last, so a banner
 * that names a field such as `bg_button` itself overrides the value set here.
 */
function sentForm({ title, body, picture, ...rest }: Banner, index: number): JsonMap {
  return {
    id: String(index + 1),
    index,
    view_type: body ? 0 : 1,
    title: inLanguages(title),
    ...(body && { body: inLanguages(body), bg_button: '#198548' }),
    image: { default_lang: addressOf(picture), ...(!body && { hi: addressOf(`${picture}-hi`) }) },
    ...rest,
  }
}

/** What stands between the trader's own commodities and all others: one banner of every type, for either role. */
export const rateBanners = {
  ca_banners: [truck, buyersFeed, ...forEverybody].map(sentForm),
  la_banners: [truck, sellersFeed, ...forEverybody].map(sentForm),
}
