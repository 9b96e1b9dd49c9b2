import { type Commodity, commodities, commodityWithId } from './commodities'
import { demoTraders, registeredTrader } from './demo'
import { kept, type Trader, type World } from './world'

/** What is paid for one unit, as the codes name it. */
export interface Rate {
  minPrice: number
  maxPrice: number
  unit: string
}

/** What a trader wants to buy or sell. */
export interface Post {
  id: number
  uId: string
  kind: 'DEMAND' | 'SUPPLY'
  ownerId: string
  /** Nothing where he has typed the name. */
  commodityId?: number
  commodityName: string
  variety: string
  quantity: string
  quantityUnit: string
  /** As the feed shows it. */
  rate?: Rate
  /** What it has become since. */
  rateToday?: Rate
  isExpired?: boolean
  organisation: string
  contactName: string
  contactNumber: string
  placeId: string
  images: readonly string[]
  html: string
  /** In kilograms. */
  quantityLimit?: number
  isGuaranteed: boolean
  isGlobal: boolean
  orderAllowed: boolean
  updatedAt: number
}

const traderCount = 40
const postsEach = 5
const hour = 3_600_000

const varieties: Readonly<Record<string, readonly string[]>> = {
  Onion: ['Nashik Red', 'Garwa'],
  Potato: ['Jyoti', 'Chipsona'],
  Tomato: ['Hybrid', 'Desi'],
  Mango: ['Kesar', 'Alphonso'],
  Grapes: ['Thompson'],
  Wheat: ['Lokwan', 'Sharbati'],
  Rice: ['Basmati 1121', 'Sona Masuri'],
  Apple: ['Royal Delicious'],
}

/** Rates are known per quintal. */
const perUnit = { '1': 10, '2': 1, '3': 0.01, '4': 0.5 } as const

const rateUnits = ['2', '2', '3', '2', '4', '1'] as const

function rateOf({ rate }: Commodity, n: number): Rate {
  const unit = rateUnits[n % rateUnits.length]!
  const today = rate + ((n * 37) % 9) * 10
  const step = unit === '3' ? 0.5 : 10
  const price = (share: number) => Math.round((today * share * perUnit[unit]) / step) * step
  return { minPrice: price(0.97), maxPrice: n % 4 ? price(1.05) : 0, unit }
}

/** Two of three offers show the goods. */
const photosOf = ({ picture }: Commodity, n: number) =>
  [1, 2, 3].slice(0, (n * 2) % 4).map((scene) => `/pages/goods/${picture}-${((n + scene) % 3) + 1}.svg`)

const qualityOf = (commodity: Commodity, { role }: Trader) =>
  `<p><b>${role === 'ca' ? 'Quality we take' : 'Quality we deliver'}</b></p><ul><li>Fresh ${commodity.en}, sorted by size</li><li>Dry, without cuts or sprouts</li><li>Packed in clean 50 kg bags</li></ul><p>Payment within two working days of delivery.</p>`

/** What a managed client's post costs now: for some of them more than the feed still says, for another unit, or nothing. */
function changeOf(rate: Rate, n: number): Pick<Post, 'rateToday' | 'isExpired'> {
  if (n % 7 === 3) return { isExpired: true }
  if (n % 3 === 1) return { rateToday: { ...rate, minPrice: rate.minPrice + 2 } }
  return {}
}

/** Four of the buyers stand in the feed for what they always buy. */
const alwaysBuys = ({ mobile }: Trader) => /^92000000.5$/.test(mobile)

function postOf(world: World, owner: Trader, n: number): Post {
  const id = world.nextId()
  const isGlobal = alwaysBuys(owner)
  const own = commodityWithId(owner.commodityIds[n % owner.commodityIds.length]!)
  const commodity = (isGlobal ? undefined : own) ?? commodities[n % commodities.length]!
  const kind = owner.role === 'ca' ? 'DEMAND' : 'SUPPLY'
  const isManaged = owner.isManagedClient
  const rate = rateOf(commodity, n)
  return {
    id,
    uId: `p${id}`,
    kind,
    ownerId: owner.id,
    commodityId: commodity.id,
    commodityName: commodity.en,
    variety: varieties[commodity.en]?.[n % 2] ?? '',
    quantity: String(5 + ((n * 13) % 45)),
    quantityUnit: n % 3 ? '2' : '1',
    ...(n % 8 === 5 && !isManaged ? {} : { rate }),
    ...(isManaged && changeOf(rate, n)),
    organisation: owner.businessName,
    contactName: owner.name,
    contactNumber: owner.mobile,
    placeId: owner.placeId,
    images: kind === 'SUPPLY' ? photosOf(commodity, n) : [],
    html: isManaged ? qualityOf(commodity, owner) : '',
    ...(isManaged && { quantityLimit: 25_000 }),
    isGuaranteed: kind === 'DEMAND' && n % 5 === 2,
    isGlobal,
    orderAllowed: isManaged || n % 4 !== 3,
    updatedAt: Date.now() - (n * 7 + 2) * hour,
  }
}

/** Traders of both sides with something to buy or sell; customer care acts for every fifth. */
const addOwners = (world: World) =>
  Array.from({ length: traderCount }, (_, n) =>
    world.addTrader(String(9_200_000_001 + n), {
      role: n % 2 ? 'la' : 'ca',
      ...registeredTrader(n + 200),
      isManagedClient: n % 5 === 3,
    }),
  )

interface Market {
  posts: Post[]
  /** Whom each trader has called about a post, the latest first. */
  contacted: Map<string, readonly string[]>
}

const openMarket = (world: World): Market => {
  const owners = addOwners(world)
  const posts = Array.from({ length: traderCount * postsEach }, (_, n) =>
    // Not all posts of a trader follow one another.
    postOf(world, owners[(n * 7) % traderCount]!, n),
  )
  return { posts, contacted: new Map() }
}

const markets = kept((world) => {
  const market = openMarket(world)
  for (const { mobile } of demoTraders.slice(0, 2)) {
    const trader = world.traderWithMobile(mobile)
    if (trader) furnish(world, market, trader, { posts: 3, contacted: 4 })
  }
  return market
})

/** Gives a trader posts of his own, and others that he has called about. */
function furnish(
  world: World,
  { posts, contacted }: Market,
  trader: Trader,
  wanted: { posts: number; contacted: number },
) {
  const others = posts.filter(({ kind }) => (kind === 'DEMAND') === (trader.role === 'la'))
  contacted.set(
    trader.id,
    others.slice(0, wanted.contacted).map(({ uId }) => uId),
  )
  for (let n = 0; n < wanted.posts; n++) posts.push(postOf(world, trader, n * 2 + 1))
}

/** The latest first. Those of a trader who is gone are gone with him. */
export const postsOf = (world: World) =>
  markets(world)
    .posts.filter(({ ownerId }) => world.traderWithId(ownerId))
    .sort((one, other) => other.updatedAt - one.updatedAt)

export const postWithId = (world: World, uId: string) => postsOf(world).find((post) => post.uId === uId)

export function publish(world: World, details: Omit<Post, 'id' | 'uId' | 'updatedAt'>) {
  const id = world.nextId()
  markets(world).posts.push({ ...details, id, uId: `p${id}`, updatedAt: Date.now() })
}

export function contactedBy(world: World, { id }: Trader): Post[] {
  const uIds = markets(world).contacted.get(id) ?? []
  return uIds.flatMap((uId) => postWithId(world, uId) ?? [])
}

export function markContacted(world: World, { id }: Trader, { uId }: Post) {
  const { contacted } = markets(world)
  contacted.set(id, [uId, ...(contacted.get(id) ?? []).filter((other) => other !== uId)])
}

export const currentRate = (post: Post) => post.rateToday ?? post.rate
