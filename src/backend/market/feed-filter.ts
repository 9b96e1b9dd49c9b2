import { getUserRoleEnum } from '../../core/app-preferences'
import type { CommodityPickerModel } from '../records/commodity-picker-model'
import type { LocationModel } from '../records/location-model'
import { getDemands, getSupplies } from '../rest-client/market'

/** What posts are about: something that is wanted, or something that is offered. */
export type FeedKind = 'DEMAND' | 'SUPPLY'

/** A trader is shown the posts of the other side. */
export const getFeedKind = (): FeedKind => (getUserRoleEnum() === 'la' ? 'DEMAND' : 'SUPPLY')

/** What narrows the feed. What is absent narrows nothing. */
export interface FeedFilter {
  readonly commodities?: readonly CommodityPickerModel[]
  /** A commodity of which only the name is known: its posts are searched for. */
  readonly commodityName?: string | undefined
  readonly location?: LocationModel | undefined
  /** Only offers that can be seen. */
  readonly withPhotos?: boolean
  /** Only buyers whose payment is guaranteed. */
  readonly withGuarantee?: boolean
}

/** The one switch that each kind of feed has. */
export const switches = { SUPPLY: 'withPhotos', DEMAND: 'withGuarantee' } as const

/** How many of the three criteria are in force: commodities, place and switch. A place is asked for by its district. */
export const getFilterCount = (kind: FeedKind, { commodities, commodityName, location, ...filter }: FeedFilter) =>
  [commodities?.length || commodityName, location?.districtId, filter[switches[kind]]].filter(Boolean).length

const toFlag = (isOn = false) => (isOn ? ('1' as const) : ('0' as const))

/** What the feed is asked for. Ids are enough, whatever else is known of the commodities or the place. */
export const getFeedQuery = ({ commodities = [], commodityName = '', location, ...switches }: FeedFilter) => ({
  searchValue: commodityName,
  districtId: location?.districtId ?? '',
  commodityId: commodities.length > 0 ? `[${commodities.map(({ id }) => id).join(', ')}]` : '',
  guarantee: toFlag(switches.withGuarantee),
  images: toFlag(switches.withPhotos),
})

/** One page of the feed, as the filter narrows it. A search text counts before the name of a commodity. */
export function getFeedPage(kind: FeedKind, filter: FeedFilter, which: { page: number; searchValue?: string }) {
  const { guarantee, images, ...query } = getFeedQuery(filter)
  const narrowed = { ...query, ...which, searchValue: which.searchValue || query.searchValue }
  return kind === 'DEMAND' ? getDemands({ ...narrowed, guarantee }) : getSupplies({ ...narrowed, images })
}
