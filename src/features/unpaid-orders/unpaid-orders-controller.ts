import { effect, type Signal, signal, untracked } from '@preact/signals'
import { isBalancePending, isBalanceUnknown, type Order } from '../../backend/orders/order'
import { tellSeenOrders } from '../../backend/orders/order-creation'
import { followNews } from '../../backend/orders/order-news'
import { unpaidOrdersLoadEvent } from '../../backend/payments/payment-events'
import { getUnpaidOrders } from '../../backend/payments/payment-graph-repo'
import type { UserAgentModel } from '../../backend/records/user-agent-model'
import { Happening } from '../../core/happening'
import { PagedList } from '../../core/loading/paged-list'
import { whenSeen } from '../../core/loading/when-seen'
import { done, type Outcome } from '../../core/outcome'

/** The orders of all counterparties, or of one. */
class UnpaidOrders {
  readonly orders = new PagedList((page, rowsBefore) => getUnpaidOrders(page, rowsBefore, this.counterparty), {
    firstPage: 1,
    keyOf: ({ orderId }: Order) => orderId,
    isListed: (order) => isBalancePending(order) || isBalanceUnknown(order),
    holds: 'order',
  })

  constructor(
    readonly counterparty: UserAgentModel | undefined,
    readonly sourcePage: string | null,
  ) {}
}

/** The orders for which something is still to be paid. Those of one counterparty are a list of their own. */
export class UnpaidOrdersController {
  readonly shown: Signal<UnpaidOrders>
  /** With this counterparty nothing is unpaid. */
  readonly nothingUnpaid = new Happening<UserAgentModel>()
  /** The list of all has never held any. */
  readonly noneAtAll = new Happening<void>()
  private readonly first: UnpaidOrders
  private told?: UnpaidOrders

  constructor(
    counterparty: UserAgentModel | undefined,
    private readonly sourcePage: string | null,
  ) {
    this.first = new UnpaidOrders(counterparty, sourcePage)
    this.shown = signal(this.first)
  }

  /** From then on the list is told what becomes of its orders elsewhere. Returns the way to stop. */
  readonly follow = () => {
    const stops = [
      effect(() => followNews(this.shown.value.orders)),
      effect(() => whenSeen(this.shown.value.orders, tellSeenOrders)),
      effect(() => {
        const list = this.shown.value
        const { state, rows } = list.orders
        const isEmpty = state.value === 'empty'
        const hasRows = rows.value.length > 0
        untracked(() => {
          if (hasRows) this.tellOpening(list)
          if (isEmpty && list.counterparty) this.widen(list.counterparty)
          else if (isEmpty && list === this.first && this.told !== list) this.noneAtAll.emit()
        })
      }),
    ]
    return () => {
      for (const stop of stops) stop()
    }
  }

  private tellOpening(list: UnpaidOrders) {
    if (this.told === list) return
    this.told = list
    unpaidOrdersLoadEvent(list.sourcePage, list.orders.total.peek(), list.counterparty?.userId)
  }

  private widen(counterparty: UserAgentModel) {
    this.shown.value = new UnpaidOrders(undefined, this.sourcePage)
    void this.shown.value.orders.reload()
    this.nothingUnpaid.emit(counterparty)
  }

  /** The list of one counterparty, or of all, for `show`. What is shown stays until then. */
  readonly load = async (counterparty?: UserAgentModel): Promise<Outcome<UnpaidOrders>> => {
    const list = new UnpaidOrders(counterparty, counterparty ? 'agent_list_picker' : 'unsettled_order_list')
    await list.orders.reload()
    if (list.orders.isLoading.peek()) return { status: 'ended' }
    const failure = list.orders.failure.peek()
    if (failure?.message) return { status: 'refused', message: failure.message, code: 0 }
    return failure ? { status: failure.reason } : done(list)
  }

  /** What was shown before stays where nothing is unpaid with the counterparty. */
  readonly show = (list: UnpaidOrders) => {
    if (list.counterparty && list.orders.state.peek() === 'empty') this.nothingUnpaid.emit(list.counterparty)
    else this.shown.value = list
  }
}
