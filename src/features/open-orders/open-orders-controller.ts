import { effect, type Signal, signal, untracked } from '@preact/signals'
import { isBalancePending, type Order } from '../../backend/orders/order'
import { tellSeenOrders } from '../../backend/orders/order-creation'
import { followNews } from '../../backend/orders/order-news'
import { openOrdersLoadEvent } from '../../backend/payments/payment-events'
import { getOpenOrders } from '../../backend/payments/payment-graph-repo'
import type { UserAgentModel } from '../../backend/records/user-agent-model'
import { Happening } from '../../core/happening'
import type { LoadFailure } from '../../core/loading'
import { PagedList } from '../../core/paged-list'

/** The orders of all counterparties, or of one. */
class OpenOrders {
  readonly orders = new PagedList((page) => getOpenOrders(page, this.counterparty), {
    firstPage: 1,
    keyOf: ({ orderId }: Order) => orderId,
    isListed: isBalancePending,
  })

  constructor(
    readonly counterparty: UserAgentModel | undefined,
    readonly sourcePage: string | null,
  ) {}
}

/** The orders for which something is still to be paid. Those of one counterparty are a list of their own. */
export class OpenOrdersController {
  readonly shown: Signal<OpenOrders>
  /** With this counterparty nothing is open. */
  readonly nothingOpen = new Happening<UserAgentModel>()
  /** The list of all has never held any. */
  readonly noneAtAll = new Happening<void>()
  private readonly first: OpenOrders
  private told?: OpenOrders

  constructor(
    counterparty: UserAgentModel | undefined,
    private readonly sourcePage: string | null,
  ) {
    this.first = new OpenOrders(counterparty, sourcePage)
    this.shown = signal(this.first)
  }

  /** From then on the list is told what becomes of its orders elsewhere. Returns the way to stop. */
  readonly follow = () => {
    const stops = [
      effect(() => followNews(this.shown.value.orders)),
      effect(() => {
        const list = this.shown.value
        const { state, rows } = list.orders
        const isEmpty = state.value === 'empty'
        const seen = rows.value
        untracked(() => {
          tellSeenOrders(seen)
          if (seen.length > 0) this.tellOpening(list)
          if (isEmpty && list.counterparty) this.widen(list.counterparty)
          else if (isEmpty && list === this.first && this.told !== list) this.noneAtAll.emit()
        })
      }),
    ]
    return () => {
      for (const stop of stops) stop()
    }
  }

  private tellOpening(list: OpenOrders) {
    if (this.told === list) return
    this.told = list
    openOrdersLoadEvent(list.sourcePage, list.orders.total.peek(), list.counterparty?.userId)
  }

  private widen(counterparty: UserAgentModel) {
    this.shown.value = new OpenOrders(undefined, this.sourcePage)
    void this.shown.value.orders.reload()
    this.nothingOpen.emit(counterparty)
  }

  /**
   * Narrows the list to one counterparty, or widens it to all. What is shown stays until the other list is there, and
   * also when nothing is open with him.
   */
  readonly show = async (counterparty?: UserAgentModel): Promise<LoadFailure | undefined> => {
    const list = new OpenOrders(counterparty, counterparty ? 'agent_list_picker' : 'unsettled_order_list')
    await list.orders.reload()
    const isEmpty = list.orders.state.peek() === 'empty'
    if (isEmpty && counterparty) this.nothingOpen.emit(counterparty)
    else if (isEmpty || list.orders.state.peek() === 'ready') this.shown.value = list
    return list.orders.failure.peek()
  }
}
