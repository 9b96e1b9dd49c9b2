import { getMapCheckedDouble, getMapCheckedString, getMapCheckedTexts, type JsonMap } from '../../src/core/json-readers'
import { pageOf } from '../list-pages'
import { type Ask, done, forbidden, refused, type SandboxService } from '../service'
import { commodityWithId } from '../world/commodities'
import { nameMap } from '../world/name-map'
import { placeWithId } from '../world/places'
import { contactedBy, currentRate, markContacted, type Post, postsOf, postWithId, publish } from '../world/posts'
import { isUnit } from '../world/units'
import { commodityNameOf, feedConfiguration, postDocument } from './feed-documents'

/** Each path begins with a trader's id, which must be that of the one who asks. */
const own = (work: (ask: Ask) => JsonMap) => (ask: Ask) => {
  if (ask.params.user !== ask.trader.id) throw forbidden()
  return work(ask)
}

/** "[12, 15]" */
const idsIn = (text = '') => text.match(/\d+/g)?.map(Number) ?? []

function isFound({ world }: Ask, post: Post, text: string) {
  const place = placeWithId(post.placeId)
  const commodity = post.commodityId ? commodityWithId(post.commodityId) : undefined
  const names = [post.commodityName, post.variety, post.organisation, post.contactName]
  const goods = commodity ? Object.values(nameMap(commodity)) : []
  const places = [place?.city, place?.district, place?.state].flatMap((names) => [names?.en, names?.hi])
  const owner = world.traderWithId(post.ownerId)?.name
  return [...names, ...goods, ...places, owner].some((name) => name?.toLowerCase().includes(text))
}

function postPage(ask: Ask, posts: readonly Post[]) {
  const { query, world } = ask
  const wanted = (query.search_value ?? '').trim().toLowerCase()
  const found = posts.filter((post) => isFound(ask, post, wanted))
  const page = pageOf(found, Number(query.page) || 1, Number(query.limit) || 20)
  return done({ count: found.length, results: page.map((post) => postDocument(world, post, query.lang)) })
}

/** A buyer who always buys something stands in the feed, and among his own wishes only when they are asked for. */
const isWanted = ({ isGlobal }: Post, { user, global }: Ask['query']) => !user || isGlobal === (global === '1')

const feedOf = (kind: Post['kind']) =>
  own((ask) => {
    const { world, trader, query } = ask
    const commodityIds = idsIn(query.commodity_id)
    const district = placeWithId(query.district_id ?? '')?.district.en
    const posts = postsOf(world).filter(
      (post) =>
        post.kind === kind &&
        post.ownerId !== trader.id &&
        isWanted(post, query) &&
        (!query.user || post.ownerId === query.user) &&
        (!query.exclude || commodityNameOf(post, query.lang) !== query.exclude) &&
        (commodityIds.length === 0 || commodityIds.includes(post.commodityId ?? 0)) &&
        (!district || placeWithId(post.placeId)?.district.en === district) &&
        (query.images !== '1' || post.images.length > 0) &&
        (query.guarantee !== '1' || post.isGuaranteed),
    )
    return postPage(ask, posts)
  })

/** Answers about one post. */
const withPost = (idOf: (ask: Ask) => string | undefined, work: (ask: Ask, post: Post) => JsonMap) =>
  own((ask) => {
    const post = postWithId(ask.world, idOf(ask) ?? '')
    return post ? work(ask, post) : refused('This post is not there any more')
  })

const showRate = withPost(
  ({ query }) => query.post_id,
  (_, post) => {
    const rate = currentRate(post)
    return done({
      min_price: rate?.minPrice ?? 0,
      max_price: rate?.maxPrice ?? 0,
      rate_range_id: rate?.unit ?? '',
      is_expired: post.isExpired === true,
    })
  },
)

/** Why a new post can't be published; nothing when it can. */
function refusalOf(text: (key: string) => string, rate: { minPrice: number; maxPrice: number }) {
  if (!text('commodity_name')) return 'Please enter a commodity'
  if (!text('contact_name') || !text('contact_organisation')) return 'Please enter your name and your business'
  if (!/^\d{10}$/.test(text('contact_phonenumber'))) return 'Please check the phone number'
  if (!placeWithId(text('district_id'))) return 'Please choose a location'
  if (text('commodity_quantity_value') && !isUnit(text('commodity_quantity_id'))) return 'Please choose a unit'
  if (rate.minPrice > 0 && !isUnit(text('rate_range_id'))) return 'Please choose a unit for the rate'
  if (rate.maxPrice > 0 && rate.maxPrice < rate.minPrice) return 'Please check the rate'
  return undefined
}

const publishing = (kind: Post['kind']) =>
  own(({ world, trader, body }) => {
    if (trader.role !== (kind === 'SUPPLY' ? 'la' : 'ca')) return refused('You trade on the other side')
    const text = (key: string) => getMapCheckedString(body, key).trim()
    const rate = {
      minPrice: getMapCheckedDouble(body, 'min_price'),
      maxPrice: getMapCheckedDouble(body, 'max_price'),
      unit: text('rate_range_id'),
    }
    const refusal = refusalOf(text, rate)
    if (refusal) return refused(refusal)
    const commodity = commodityWithId(Number(text('commodity_id')))
    publish(world, {
      kind,
      ownerId: trader.id,
      ...(commodity && { commodityId: commodity.id }),
      commodityName: text('commodity_name'),
      variety: text('variety'),
      quantity: text('commodity_quantity_value'),
      quantityUnit: text('commodity_quantity_id'),
      ...(rate.minPrice > 0 && { rate }),
      organisation: text('contact_organisation'),
      contactName: text('contact_name'),
      contactNumber: text('contact_phonenumber'),
      placeId: text('district_id'),
      images: kind === 'SUPPLY' ? getMapCheckedTexts(body, 'images') : [],
      html: '',
      isGuaranteed: false,
      isGlobal: false,
      orderAllowed: true,
    })
    return done({}, 'Your post is published')
  })

/** Which posts a trader has seen. */
function keepSeenPosts({ trader, query }: Ask) {
  if (query.user_id !== trader.id) throw forbidden()
  return done()
}

export const feed: SandboxService = {
  signedIn: {
    'GET DS_FEED /:user/config': own(({ world, trader, query }) => done(feedConfiguration(world, trader, query.lang))),
    'GET DS_FEED /:user/supply': feedOf('SUPPLY'),
    'GET DS_FEED /:user/demand/merged': feedOf('DEMAND'),
    'GET DS_FEED /:user/post': withPost(
      ({ query }) => query.post_id,
      // Which post was asked for isn't repeated.
      ({ world, query }, post) => done({ ...postDocument(world, post, query.lang), u_id: undefined }),
    ),
    'GET DS_FEED /:user/post/all': own((ask) =>
      postPage(
        ask,
        postsOf(ask.world).filter(({ ownerId }) => ownerId === ask.trader.id),
      ),
    ),
    'GET DS_FEED /:user/contacted/merged': own((ask) => postPage(ask, contactedBy(ask.world, ask.trader))),
    'GET DS_FEED /:user/range': showRate,
    'POST DS_FEED /:user/supply': publishing('SUPPLY'),
    'POST DS_FEED /:user/demand': publishing('DEMAND'),
    'POST DS_FEED /:user/contacted': withPost(
      ({ body }) => getMapCheckedString(body, 'post_id'),
      ({ world, trader }, post) => {
        markContacted(world, trader, post)
        return done()
      },
    ),
    'POST BIZ_BASE_URL /logmanager/audit/ds-feed': keepSeenPosts,
  },
}
