import Big from 'big.js'
import { getCreatedDateDifference } from '../../core/dates'
import { getMapCheckedString, type JsonMap, parseJsonMap } from '../../core/json-readers'
import { isPayable, toAmount } from '../../core/money'
import { getString } from '../../texts/localization'
import { day } from '../records/day-field'
import { readDistrict } from '../records/district'
import {
  code,
  type Field,
  flag,
  inside,
  recordReader,
  rowReader,
  rows,
  text,
  unlessEmpty,
  whole,
} from '../records/fields'
import { getDisplayName, readLocalizedString } from '../records/localized-string'
import { mergeDocuments, mergingReader } from '../records/merging'
import { pageReader } from '../records/pages'
import { readUserAgentModel, restoreUserAgentModel } from '../records/user-agent-model'
import { readLogisticBookings } from './logistic-bookings'
import { getPaidAmount, getPendingAmount, isWithdrawn } from './order-standing'
import { getPaymentStatus, readPaymentModel, tellApart } from './payment-model'

/** The GraphQL service sends a district as a text with plain names in it, all others send the object itself. */
function readPartyDistrict(map: JsonMap) {
  const sent = parseJsonMap(getMapCheckedString(map, 'district')) ?? {}
  const { name, state_name: state } = sent
  const names = { city_name: { default_lang: name }, state_name: { default_lang: state } }
  return typeof name === 'string' ? readDistrict({ ...sent, ...names }) : unlessEmpty(readDistrict)(sent)
}

/** The buyer or the supplier. The key says which he is, whatever role his record names. */
const party = (role: string) =>
  inside(
    role,
    unlessEmpty((map) => ({ ...readUserAgentModel(map), role, district: readPartyDistrict(map) })),
  )

const readCommodityItems = recordReader({
  id: whole('id'),
  name: text('name'),
  url: text('url'),
  commodityName: inside('commodity_name', readLocalizedString),
})

export type OrderImageUrl = ReturnType<typeof readOrderImageUrl>

/** A photo or document that the buyer or the supplier has attached. */
const readOrderImageUrl = recordReader({
  url: text('url'),
  /** UTC */
  createdOn: text('created_on'),
  creatorId: text('creator_id'),
  creatorName: text('creator_name'),
})

const readFileModel = recordReader({ fileId: text('file_id'), url: text('url') })

/** A list that some services send as a text. */
const rowsOrText =
  <Row>(key: string, read: Field<Row>): Field<Row[]> =>
  (map) =>
    rows(key, read)(typeof map[key] === 'string' ? (parseJsonMap(`{"${key}":${map[key]}}`) ?? {}) : map)

const readUnsettled = text('unsettled_amount')

const readDeal = recordReader({
  status: code('status'),
  total: text('total_amount'),
  /** Of an order that is paid nothing is due, whatever amount is known from before. */
  unsettled: (map) => (flag('is_paid')(map) && !toAmount(readUnsettled(map))?.lt(0) ? '0' : readUnsettled(map)),
})

const readPayments = rows('related_payments', readPaymentModel)

const readImages = rows('images', readOrderImageUrl)

export type Order = ReturnType<typeof readWhole>

const readWhole = recordReader({
  /** Names the order in every request. */
  orderId: text('order_id'),
  /** What a trader calls it by: "#1024". */
  orderNumber: whole('id'),
  /** The buyer. */
  ca: party('ca'),
  /** The supplier. */
  la: party('la'),
  /** "ca" or "la": who has recorded it. */
  creatorRole: code('creator_role'),
  /** "pending", "approved", "rejected", "cancelled", or "" where nobody has to agree. */
  status: code('status'),
  rejectReason: text('reject_reason'),
  isDraft: flag('isDraft'),
  isNew: flag('is_new'),
  /** It belongs to a managed client. */
  isMQOrder: flag('is_mq'),
  isViaMarket: flag('is_via_market'),
  postId: text('post_id'),
  /** Whether the trader may take it back, and whether that is "rejected" or a cancellation. */
  rejectionAllowed: (map) => flag('rejection_allowed')(map) && !isWithdrawn(readDeal(map)),
  rejectionType: code('rejection_type'),

  orderDate: day('order_date'),
  receivedDate: day('received_date'),
  dispatchDate: day('dispatch_date'),
  /** The moment at which it was recorded, in UTC. */
  orderCreationDate: text('created_on'),

  totalAmount: text('total_amount'),
  paidAmount: (map) => getPaidAmount(readDeal(map)),
  /** What is still to be paid. */
  balanceAmount: (map) => getPendingAmount(readDeal(map)),
  isPaid: flag('is_paid'),
  miscellaneousCharges: text('miscellaneous_charges', '0'),
  relatedPayments: (map) => tellApart(readPayments(map)),
  /** Lists name no payments: that doesn't mean that there are none. */
  namesPayments: (map) => Array.isArray(map.related_payments),

  commodity: inside('commodity', unlessEmpty(readCommodityItems)),
  variety: text('variety'),
  /** HTML from the post on which it was ordered. */
  commodityDetails: text('feed_html_data'),
  quantity: text('quantity', '0'),
  /** Ids of the units in the configuration. */
  quantityUnit: text('quantity_unit'),
  buyingRate: text('buying_rate'),
  buyingRateUnit: text('buying_rate_unit'),

  images: readImages,
  /** Some answers name the number alone, others the photos alone. */
  imageCount: (map) => Math.max(whole('image_count')(map), readImages(map).length),
  files: rowsOrText('files', readFileModel),

  sourceDistrict: inside('source_district', unlessEmpty(readDistrict)),
  targetDistrict: inside('target_district', unlessEmpty(readDistrict)),
  logisticBookings: (map) => rows('logistic_bookings', readLogisticBookings)(map)[0],
})

/** Where only an earlier answer names what is due, the payments that the later one lists may leave less of it. */
function findBelied(earlier: JsonMap, later: JsonMap) {
  if (readUnsettled(later)) return ['is_paid']
  const paid = readPayments(later)
    .filter((payment) => getPaymentStatus(payment)?.kind !== 'bad')
    .reduce((sum, { amount }) => sum.plus(toAmount(amount) ?? 0), new Big(0))
  const paidBefore = toAmount(getPaidAmount(readDeal(mergeDocuments(earlier, later))))
  return paidBefore?.lt(paid) ? ['unsettled_amount'] : []
}

/** What one trader has bought from another. Lists and the order's own answer each name something that the other lacks. */
export const {
  read: readOrder,
  merge: mergeOrders,
  change: changeOrder,
} = mergingReader(
  readWhole,
  ['status', 'unsettled_amount', 'is_paid', 'related_payments', 'rejection_allowed'],
  findBelied,
)

export const readOrderRow = rowReader(readOrder, 'orderId')

export const readOrderPage = pageReader(readOrderRow)

/**
 * Completes an order that the phone has kept: some fields are never kept, others an earlier version didn't know. What it
 * costs stays known where a later answer leaves that out; what is due may have changed since.
 */
export const restoreOrder = ({ ca, la, ...kept }: Order): Order =>
  Object.assign(readOrder({ total_amount: kept.totalAmount }), kept, {
    ca: ca && restoreUserAgentModel(ca),
    la: la && restoreUserAgentModel(la),
  })

/** The order that was asked for; a reply without one has failed. */
export function readOrderDetail(map: JsonMap): Order {
  const order = readOrderRow(map)
  if (!order) throw new TypeError('The reply holds no order')
  return order
}

/** Something is still to be paid for it. */
export const isBalancePending = ({ balanceAmount }: Order) => isPayable(balanceAmount)

/** Nobody has told what is still to be paid, which doesn't mean that it is nothing. */
export const isBalanceUnknown = ({ balanceAmount }: Order) => !toAmount(balanceAmount)

/** The address of the bill from which the order was made; none for most. */
export const getBillUrl = ({ files: [first] }: Order) => (first?.fileId && first.url) || undefined

/** "#1024"; "" for one whose number isn't known. */
export const getOrderNumber = ({ orderNumber }: Pick<Order, 'orderNumber'>) =>
  orderNumber > 0 ? `#${orderNumber}` : ''

/** "#1024"; "New Order" in its first minutes, and "Loading..." for what is still a draft. */
export function getOrderId({ isDraft, orderNumber, orderCreationDate }: Order) {
  if (isDraft || orderNumber === -1) return getString('loading')
  const age = getCreatedDateDifference(orderCreationDate)
  return age !== undefined && age <= 5 ? getString('newOrder') : getOrderNumber({ orderNumber })
}

export const getOrderCommodityName = ({ commodity }: Order) =>
  commodity ? getDisplayName(commodity.commodityName) || commodity.name : ''
