import { Creation } from '../../core/creation'
import { getDateFromString } from '../../core/dates'
import { readDocument, writeDocument } from '../../core/document-store'
import { getMapCheckedInt } from '../../core/json-readers'
import { toAmount } from '../../core/money'
import { done, type Outcome } from '../../core/outcome'
import { createOrder, type OrderSource } from '../rest-client/orders'
import type { Order } from './order'
import { OrderImageAppender } from './order-detail-repository'
import { getOrdersWithCounterparty } from './order-graph-repo'
import { type CreatedOrder, type OrderPostModel, orderPostBody } from './order-post-model'
import { getOwnDate } from './order-sides'

/** Cheap phones show the wrong time; by so much it may differ from the back end's. */
const clockDifference = 10 * 60_000

/** Orders whose creation was answered: one that looks the same isn't the one whose answer was lost. */
const answered = new Set<string>()

/** Orders that were sent, and of which nobody knows whether they exist: also after the app was closed meanwhile. */
const inDoubt = {
  get(order: string) {
    const since = getMapCheckedInt(readDocument('ordersInDoubt'), order)
    return since ? new Date(since) : undefined
  },
  set: (order: string, since: Date) =>
    writeDocument('ordersInDoubt', { ...readDocument('ordersInDoubt'), [order]: since.getTime() }),
  delete(order: string) {
    const { [order]: _, ...others } = readDocument('ordersInDoubt')
    writeDocument('ordersInDoubt', others)
  },
}

const dayOf = (order: Order) => getOwnDate(order) || order.orderDate

const isSent = (sent: OrderPostModel, since: Date) => (order: Order) => {
  const createdOn = getDateFromString(order.orderCreationDate)?.getTime() ?? 0
  return (
    order.creatorRole === sent.creatorRole &&
    dayOf(order) === sent.date &&
    String(order.commodity?.id) === sent.commodityId &&
    toAmount(order.totalAmount)?.eq(sent.totalAmount) === true &&
    createdOn >= since.getTime() - clockDifference &&
    !answered.has(order.orderId)
  )
}

/** Looks among the orders with the counterparty, the latest day first, until they are older than the one sent. */
async function findOrder(sent: OrderPostModel, since: Date): Promise<Outcome<CreatedOrder | undefined>> {
  const counterpartyId = sent.creatorRole === 'ca' ? sent.laId : sent.caId
  let rowsHeld = 0
  for (let page = 1; ; page++) {
    const outcome = await getOrdersWithCounterparty(
      { counterpartyId, role: sent.creatorRole, page, sortType: 'descending' },
      rowsHeld,
    )
    if (outcome.status !== 'done') return outcome
    const { rows, isLast } = outcome.value
    const found = rows.find(isSent(sent, since))
    if (found) return done(found)
    // One page too many costs less than a second order.
    if (isLast || rows.every((order) => dayOf(order) < sent.date)) return done(undefined)
    rowsHeld += rows.length
  }
}

/** Creates one order and attaches its files, each once. `getImageUrls` gives the addresses of those that are stored. */
export function createOrderCreation(source: OrderSource, getImageUrls: () => readonly string[] = () => []) {
  let appender: OrderImageAppender | undefined
  const steps = {
    create: (order: OrderPostModel) => createOrder(orderPostBody(order), source),
    find: findOrder,
    complete: async ({ orderId }: CreatedOrder) => {
      answered.add(orderId)
      const urls = getImageUrls()
      appender ??= new OrderImageAppender(orderId)
      return urls.length > 0 ? appender.updateImages(urls) : done(undefined)
    },
  }
  return new Creation(steps, inDoubt)
}
