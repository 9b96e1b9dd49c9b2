import { getFormattedAmountWithRupeeSymbol } from '../../src/core/money'
import { helpNumber } from '../settings'
import { commodityItem, commodityWithId } from '../world/commodities'
import { indianTimeOf } from '../world/days'
import { nameIn } from '../world/name-map'
import { placeNamed, placeWithId } from '../world/places'
import { contactedBy, type Post, postsOf } from '../world/posts'
import { commodityNamed, pricesOf } from '../world/prices'
import { unitNames } from '../world/units'
import type { Trader, World } from '../world/world'
import { traderItem } from './trader-documents'

/** The commodity as it reads in the trader's language; a typed name stays as it was typed. */
export function commodityNameOf({ commodityId, commodityName }: Post, language = '') {
  const commodity = commodityId && commodityWithId(commodityId)
  return commodity ? nameIn(commodity, language) : commodityName
}

/** A post as every list and the details bring it. */
export function postDocument(world: World, post: Post, language = '') {
  const owner = world.traderWithId(post.ownerId)!
  const place = placeWithId(post.placeId)
  const commodity = post.commodityId ? commodityWithId(post.commodityId) : undefined
  return {
    id: post.id,
    u_id: post.uId,
    updated_on: indianTimeOf(post.updatedAt),
    contact_organisation: post.organisation,
    contact_name: post.contactName,
    // Customer care answers for a managed client.
    contact_phonenumber: owner.isManagedClient ? helpNumber : post.contactNumber,
    district: nameIn(place?.city, language),
    state: nameIn(place?.state, language),
    user_profile_image: owner.picture,
    ca_rating: owner.rating,
    la_rating: owner.rating,
    user_data: traderItem(owner),
    commodity_name: commodityNameOf(post, language),
    commodity_id: post.commodityId ?? '',
    commodity_image: commodity ? commodityItem(commodity).url : '',
    variety: post.variety,
    images: post.images,
    html_data: post.html,
    commodity_quantity_value: post.quantity,
    commodity_quantity_id: post.quantityUnit,
    quantity_unit: unitNames(language).find(({ id }) => id === post.quantityUnit)?.value ?? '',
    min_price: post.rate?.minPrice ?? 0,
    max_price: post.rate?.maxPrice ?? 0,
    rate_range_id: post.rate?.unit ?? '',
    currency_symbol: '₹',
    quantity_limit_kg: post.quantityLimit?.toFixed(1) ?? '',
    is_guaranteed: post.isGuaranteed,
    is_mq: owner.isManagedClient,
    is_global: post.isGlobal,
    order_allowed: post.orderAllowed,
  }
}

const texts = {
  en: {
    videos: 'Learn how the market works',
    posting: 'How to post what you buy or sell',
    calling: 'How to find a good trader',
  },
  hi: {
    videos: 'बाज़ार कैसे काम करता है',
    posting: 'खरीद या बिक्री कैसे पोस्ट करें',
    calling: 'अच्छा व्यापारी कैसे ढूँढें',
  },
}

/** The price is the one that stands among the mandi rates. */
function tickerFor({ role }: Trader, language: string) {
  const place = placeNamed('Lasalgaon')
  const price = getFormattedAmountWithRupeeSymbol(pricesOf(commodityNamed('Onion')!, place, 2)[0]!.modal)
  const isBuyer = role === 'ca'
  return language === 'hi'
    ? `${place.city.hi} में प्याज़: ${price} प्रति क्विंटल। ${isBuyer ? 'अपनी ज़रूरत' : 'अपना माल'} पोस्ट करें, ज़्यादा कॉल पाएँ।`
    : `Onions in ${place.city.en}: ${price} a quintal. Post what you ${isBuyer ? 'buy' : 'sell'} and get more calls.`
}

/** How the feed is set up for a trader, and how much of his own is in it. */
export function feedConfiguration(world: World, trader: Trader, language = '') {
  const text = texts[language === 'hi' ? 'hi' : 'en']
  const video = (name: 'posting' | 'calling') => ({
    video_id: name,
    video_url: `/pages/pictures/videos/${name}.webm`,
    video_text: text[name],
    video_thumbnail_url: `/pages/pictures/videos/${name}.svg`,
  })
  const videos = { video_header_text: text.videos, video_data: [video('posting'), video('calling')] }
  return {
    quantity_units: unitNames(language),
    min_rate_range: 1,
    max_rate_range: 500_000,
    max_image_count: 8,
    contacted_count: contactedBy(world, trader).length,
    posts_count: postsOf(world).filter(({ ownerId }) => ownerId === trader.id).length,
    ops_contact: helpNumber,
    is_mq: trader.isManagedClient,
    ticker_flag: true,
    ticker_text: tickerFor(trader, language),
    video_flag: true,
    video_position: 4,
    video_config: videos,
    next_video_flag: true,
    next_video_config: videos,
  }
}
