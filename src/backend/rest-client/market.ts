import { AppPreferences } from '../../core/app-preferences'
import { bare, consent, data } from '../envelopes'
import { readDSListDataModel, readPostDetail } from '../market/ds-list-item-model'
import { readRateChangesModel } from '../market/rate-changes-model'
import { readDSMasterDataModel } from '../records/ds-master-data-model'
import { get, type Id, path, post, postNote } from '../rest'

interface FeedPage {
  page: number
  limit?: number
  searchValue?: string
}

interface FeedFilter extends FeedPage {
  districtId?: Id
  commodityId?: Id
  /** For the other posts of a post's owner: the commodity to leave out, and who he is. */
  exclude?: string
  user?: Id
}

type Flag = '0' | '1'

const pageQuery = ({ page, limit = 20, searchValue = '' }: FeedPage) => ({ page, limit, search_value: searchValue })

const filterQuery = ({ districtId = '', commodityId = '', exclude = '', user = '', ...rest }: FeedFilter) => ({
  ...pageQuery(rest),
  district_id: districtId,
  commodity_id: commodityId,
  exclude,
  user,
})

/** The units, limits and videos of the feed. */
export const getMarketConfig = get(
  'DS_FEED',
  () => ({ path: path`/${AppPreferences.userId}/config` }),
  data(readDSMasterDataModel),
)

export const getSupplies = get(
  'DS_FEED',
  ({ images, ...which }: FeedFilter & { images: Flag }) => ({
    path: path`/${AppPreferences.userId}/supply`,
    query: { ...filterQuery(which), images },
  }),
  data(readDSListDataModel),
)
export const getDemands = get(
  'DS_FEED',
  ({ guarantee, global = '0', ...which }: FeedFilter & { guarantee: Flag; global?: Flag }) => ({
    path: path`/${AppPreferences.userId}/demand/merged`,
    query: { ...filterQuery(which), guarantee, global },
  }),
  data(readDSListDataModel),
)
export const getMyPosts = get(
  'DS_FEED',
  (which: FeedPage) => ({ path: path`/${AppPreferences.userId}/post/all`, query: pageQuery(which) }),
  data(readDSListDataModel),
)
export const getContactedPosts = get(
  'DS_FEED',
  (which: FeedPage) => ({ path: path`/${AppPreferences.userId}/contacted/merged`, query: pageQuery(which) }),
  data(readDSListDataModel),
)
export const getPost = get(
  'DS_FEED',
  (postId: Id) => ({
    path: path`/${AppPreferences.userId}/post`,
    query: { post_id: postId },
    asked: { u_id: postId },
  }),
  data(readPostDetail),
)
/** What a managed client's post costs now, and whether it still stands. */
export const getRateChanges = get(
  'DS_FEED',
  (postId: Id) => ({ path: path`/${AppPreferences.userId}/range`, query: { post_id: postId } }),
  data(readRateChangesModel),
)

/** A new post, as the feed service takes it. */
export interface FeedPost {
  commodity_name: string
  commodity_id: Id
  contact_name: string
  contact_email: string
  commodity_quantity_id: Id
  commodity_quantity_value: string
  contact_organisation: string
  contact_phonenumber: string
  district_id: Id
  min_price: string
  variety: string
  rate_range_id: Id
  max_price: string
}

const entry = { message: '', entry_from: 'user' }

/** An offer to sell. */
export const publishSupply = post(
  'DS_FEED',
  (supply: FeedPost & { images: readonly string[] }, changeKey?: string) => ({
    path: path`/${AppPreferences.userId}/supply`,
    body: { ...supply, expected_dispatch: '', ...entry },
    changeKey,
  }),
  consent,
)

/** A wish to buy. */
export const publishDemand = post(
  'DS_FEED',
  (demand: FeedPost, changeKey?: string) => ({
    path: path`/${AppPreferences.userId}/demand`,
    body: { ...demand, expected_delivery: '', ...entry },
    changeKey,
  }),
  consent,
)

export const markAsContacted = post(
  'DS_FEED',
  (postId: Id) => ({ path: path`/${AppPreferences.userId}/contacted`, body: { post_id: postId } }),
  bare(),
)

/** Uploads which posts the trader has seen: the log travels as one text. */
export const sendSeenPosts = postNote(
  'BIZ_BASE_URL',
  (posts: string) => ({
    path: 'logmanager/audit/ds-feed',
    query: { user_id: AppPreferences.userId },
    body: { posts, session_id: AppPreferences.sessionId },
  }),
  bare(),
)
