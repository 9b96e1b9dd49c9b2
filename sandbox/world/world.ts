import { randomUUID } from 'node:crypto'
import type { JsonMap } from '../../src/core/json-readers'
import { fillWithDemo } from './demo'
import type { TruckBooking } from './trucks'

export type Role = 'ca' | 'la'

export interface Trader {
  readonly id: string
  mobile: string
  /** Nothing until he has chosen it. */
  role: Role | ''
  isFarmer: boolean
  name: string
  businessName: string
  picture: string
  /** The place as his phone showed it when he chose it. */
  location: string
  placeId: string
  commodityIds: number[]
  isRegistered: boolean
  /** The operator's customer care acts for him. */
  isManagedClient: boolean
  isWhatsAppAllowed: boolean
  isAppLockOn: boolean
  rating: string
  referralCode: string
  joinedAt: number
  /** What a test wants changed in the documents that his requests answer with. */
  changes: Record<DocumentName, JsonMap>
}

export const documentNames = ['user', 'profile', 'configuration', 'home'] as const
export type DocumentName = (typeof documentNames)[number]

/** A buyer and a supplier who are each other's counterparty. */
interface Partnership {
  caId: string
  laId: string
  since: number
}

export interface Order {
  id: number
  displayId: string
  caId: string
  laId: string
  creatorRole: Role
  commodityId: number
  /** Whole rupees, as in every record. */
  amount: number
  quantity: number
  unit: string
  /** From where to where, as it was then; nothing where a trader had no place. */
  sourceId: string
  targetId: string
  /** yyyy-MM-dd */
  date: string
  createdAt: number
  status: 'pending' | 'approved' | 'rejected' | 'cancelled'
  photos: { id: string; url: string; creatorId: string; createdAt: number }[]
  /** The bill from which it was made. */
  billUrl?: string
}

export interface PaidAccount {
  holderName: string
  number: string
  ifscCode: string
}

export interface BankAccount extends PaidAccount {
  id: string
  ownerId: string
  isPrimary: boolean
  creatorRole: Role
}

export interface Payment {
  id: string
  displayId: string
  /** Nothing for money paid in advance. */
  orderId?: number
  caId: string
  /** Nobody where a buyer pays used credit back to the operator. */
  laId: string
  amount: number
  date: string
  createdAt: number
  type: 'record' | 'live' | 'zorvi_credit'
  mode: 'cash' | 'bank' | 'upi' | 'cheque' | 'zorvi'
  state: 'successful' | 'in_progress' | 'failed' | 'refunded'
  /** The bank account into which a buyer has paid, as it was then. */
  account?: PaidAccount
  /** Photos that the trader has added. */
  receipts: string[]
}

/** Everything the sandbox knows of the traders. A reset makes a new one. */
export class World {
  readonly traders: Trader[] = []
  readonly partnerships: Partnership[] = []
  readonly orders: Order[] = []
  readonly payments: Payment[] = []
  readonly bankAccounts: BankAccount[] = []
  readonly truckBookings: TruckBooking[] = []

  private readonly tokens = new Map<string, string>()
  private readonly life = new AbortController()
  private lastId = 1000

  /** Aborted when a new world takes this one's place. */
  readonly ending = this.life.signal

  constructor(readonly print: (line: string) => void = () => {}) {
    fillWithDemo(this)
  }

  end() {
    this.life.abort()
  }

  nextId() {
    this.lastId += 1
    return this.lastId
  }

  /** Opens an account: what isn't told stays empty until he fills it in. */
  addTrader(mobile: string, details: Partial<Trader> = {}): Trader {
    const id = String(this.nextId())
    const trader: Trader = {
      id,
      mobile,
      role: '',
      isFarmer: false,
      name: '',
      businessName: '',
      picture: '',
      location: '',
      placeId: '',
      commodityIds: [],
      isRegistered: false,
      isManagedClient: false,
      isWhatsAppAllowed: false,
      isAppLockOn: false,
      rating: '0.0',
      referralCode: `ZRV${id.padStart(5, '0')}`,
      joinedAt: Date.now(),
      changes: { user: {}, profile: {}, configuration: {}, home: {} },
      ...details,
    }
    this.traders.push(trader)
    return trader
  }

  signIn(trader: Trader): string {
    const token = randomUUID().replaceAll('-', '')
    this.tokens.set(token, trader.id)
    return token
  }

  traderWithToken(token: string) {
    return this.traderWithId(this.tokens.get(token) ?? '')
  }

  traderWithId(id: string) {
    return this.traders.find((trader) => trader.id === id)
  }

  traderWithMobile(mobile: string) {
    return this.traders.find((trader) => trader.mobile === mobile)
  }

  partiesOf(trader: Trader): Trader[] {
    const own = this.partnerships.filter((partnership) => isOnSide(trader, partnership))
    const ids = new Set(own.map(({ caId, laId }) => (caId === trader.id ? laId : caId)))
    return this.traders.filter(({ id }) => ids.has(id))
  }

  /** Whoever has been added as the other side is that, whatever he calls himself. */
  canTrade(trader: Trader, party: Trader) {
    return party.role !== trader.role || this.partiesOf(trader).includes(party)
  }

  ordersOf(trader: Trader) {
    return this.orders.filter((order) => isOnSide(trader, order))
  }

  paymentsOf(trader: Trader) {
    return this.payments.filter((payment) => isOnSide(trader, payment))
  }

  unsettledAmount(order: Order) {
    if (isWithdrawn(order)) return 0
    const paid = this.payments.filter(
      ({ orderId, state }) => orderId === order.id && state !== 'failed' && state !== 'refunded',
    )
    return paid.reduce((rest, { amount }) => rest - amount, order.amount)
  }

  /** Takes a trader away with all that he has a part in. */
  remove(trader: Trader) {
    const keep = <Row>(rows: Row[], isKept: (row: Row) => boolean) =>
      rows.splice(0, rows.length, ...rows.filter(isKept))
    for (const rows of [this.partnerships, this.orders, this.payments, this.truckBookings])
      keep<{ caId: string; laId: string }>(rows, (row) => !hasPartIn(trader, row))
    keep(this.bankAccounts, ({ ownerId }) => ownerId !== trader.id)
    this.traders.splice(this.traders.indexOf(trader), 1)
  }
}

/** As lists show orders and payments: by their day, then by the moment of recording. */
export const latestFirst = (one: Order | Payment, other: Order | Payment) =>
  other.date.localeCompare(one.date) || other.createdAt - one.createdAt

/** One of the two has called it off: nobody pays for it. */
export const isWithdrawn = ({ status }: Order) => status === 'rejected' || status === 'cancelled'

/** A buyer gives back to the operator what he has used of his credit. */
export const isPayback = ({ type, mode }: Pick<Payment, 'type' | 'mode'>) => type === 'live' && mode === 'zorvi'

/** Whether he is the buyer or the supplier of an order, a payment or the like. */
export const hasPartIn = ({ id }: Trader, { caId, laId }: { caId: string; laId: string }) => id === caId || id === laId

/** A trader and one of his counterparties. */
export const sidesOf = (trader: Trader, party: Trader) =>
  trader.role === 'ca' ? { caId: trader.id, laId: party.id } : { caId: party.id, laId: trader.id }

/** Whoever has changed his role sees what he does on his new side alone. */
const isOnSide = (trader: Trader, sides: { caId: string; laId: string }) =>
  hasPartIn(trader, sides) && (trader.role === '' || trader.id === sides[`${trader.role}Id`])

/** What a service remembers, made anew for each world: `const posts = kept(() => [] as Post[])`, then `posts(world)`. */
export function kept<State>(make: (world: World) => State) {
  const states = new WeakMap<World, State>()
  return (world: World): State => {
    const state = states.get(world) ?? make(world)
    states.set(world, state)
    return state
  }
}
