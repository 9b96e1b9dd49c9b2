import { getDateFromString } from '../../core/dates'
import { getMapCheckedString, type JsonMap } from '../../core/json-readers'
import { decimal, flag, inside, recordReader, text, texts, unlessEmpty } from '../records/fields'
import { mergingReader } from '../records/merging'
import { pageReader } from '../records/pages'
import { readUserAgentModel } from '../records/user-agent-model'

/** The day and time as they are written, whatever zone is named behind them. */
const readMoment = (map: JsonMap) => getDateFromString(getMapCheckedString(map, 'updated_on').slice(0, 19))

const readWhole = recordReader({
  /** Names the post in every request. */
  postId: text('u_id'),
  /** What a trader calls it by: "#1024". */
  postNumber: text('id'),
  updatedOn: readMoment,

  /** Who has published it: his business, whom to ask for, and where that is. */
  organisation: text('contact_organisation'),
  contactName: text('contact_name'),
  contactNumber: text('contact_phonenumber'),
  district: text('district'),
  state: text('state'),
  userProfileImage: text('user_profile_image'),
  caRating: text('ca_rating'),
  laRating: text('la_rating'),
  owner: inside('user_data', unlessEmpty(readUserAgentModel)),

  commodityName: text('commodity_name'),
  /** "" where he has typed the name instead of choosing it. */
  commodityId: text('commodity_id'),
  commodityImage: text('commodity_image'),
  variety: text('variety'),
  images: texts('images'),
  /** Commodity details as HTML. */
  htmlData: text('html_data'),

  quantity: text('commodity_quantity_value'),
  /** The units of quantity and rate, by the codes of the configuration. */
  quantityUnit: text('commodity_quantity_id'),
  quantityUnitName: text('quantity_unit'),
  rateUnit: text('rate_range_id'),
  /** 0 where no price is named. */
  minPrice: decimal('min_price'),
  maxPrice: decimal('max_price'),
  currencySymbol: text('currency_symbol', '₹'),
  /** The most that one order may take, in kilograms; "" for no bound. */
  quantityLimit: text('quantity_limit_kg'),

  isGuaranteed: flag('is_guaranteed'),
  /** Customer care acts for whoever has published it. */
  isManagedClient: flag('is_mq'),
  /** Not a post of the day, but a buyer who always buys this. */
  isGlobal: flag('is_global'),
  orderAllowed: flag('order_allowed'),
})

/** What a trader wants to buy or sell. */
export type DSListItemModel = ReturnType<typeof readWhole>

/** Lists and the post's own answer each name something that the other lacks. */
const { read: readPost, merge: mergePosts } = mergingReader(readWhole)

export { mergePosts }

/** What tells posts apart. A buyer who always buys something may stand in a list without a post. */
export const getPostKey = ({ postId, owner, commodityName }: DSListItemModel) =>
  postId || `${owner?.userId} ${commodityName}`

/** None where there is nothing to show. */
export function readDSListItemModel(map: JsonMap): DSListItemModel | undefined {
  const post = readPost(map)
  return post.postId || post.commodityName ? post : undefined
}

/** The post that was asked for; a reply without one has failed. */
export function readPostDetail(map: JsonMap): DSListItemModel {
  const post = readDSListItemModel(map)
  if (!post) throw new TypeError('The reply holds no post')
  return post
}

export type DSListDataModel = ReturnType<typeof readDSListDataModel>

export const readDSListDataModel = pageReader(readDSListItemModel)
