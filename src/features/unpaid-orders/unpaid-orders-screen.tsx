/*
 * Lists unpaid orders and leads from them to a payment. The controller holds the list on show; the
 * screen starts its first load, draws it and listens for the two cases in which nothing is unpaid.
 * A filter loads another list beside the current one and swaps it in only once it has arrived.
 * Paying for a listed or a new order closes the screen with `true` if it succeeds, and otherwise
 * leaves the trader at the list.
 */
import type { Order } from '../../backend/orders/order'
import { getCounterPartyUser } from '../../backend/orders/order-sides'
import {
  addNewOrderEvent,
  selectOtherAgentEvent,
  unpaidOrderFilterEvent,
  unpaidOrderSelectEvent,
} from '../../backend/payments/payment-events'
import type { UserAgentModel } from '../../backend/records/user-agent-model'
import { pickLoaderIntent } from '../../navigation/party-intents'
import { payForNewOrder, payForOrder, type UnpaidOrdersProps } from '../../navigation/payment-intents'
import { tellFailure } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { FloatingButton } from '../../ui/buttons/floating-button'
import { Pressable } from '../../ui/buttons/pressable'
import { OrderCard } from '../../ui/cards/order-card'
import { NothingFound } from '../../ui/lists/notice-view'
import { PagedListView } from '../../ui/lists/paged-list-view'
import { openManagedClientCallSheet } from '../../ui/overlays/call-sheets/managed-client-call-sheet'
import { readWithLoader } from '../../ui/overlays/loader'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { EmptyPayments } from '../../ui/pictures/empty-payments'
import { OrderRowShimmer } from '../../ui/skeletons/order-row-shimmer'
import { CounterpartyFilter } from './counterparty-filter'
import { openNoUnpaidOrdersSheet } from './no-unpaid-orders-sheet'
import { getWording } from './payment-wording'
import { UnpaidOrdersController } from './unpaid-orders-controller'

/** Lets a trader pick the order for which he pays, or say that it is a new one. */
export class UnpaidOrdersScreen extends BaseScreen<UnpaidOrdersProps> {
  /**
   * The props are read once, here. A counterparty given at opening only sets the first list; later
   * filters live in the controller.
   */
  private readonly controller = new UnpaidOrdersController(this.props.counterparty, this.props.sourcePage ?? null)

  override componentDidMount() {
    super.componentDidMount()
    const { nothingUnpaid, noneAtAll, follow } = this.controller
    // Arguments are evaluated from left to right, so both listeners are in place before `follow`
    // runs its effects for the first time. All three ways to stop go to `untilGone`.
    this.untilGone(nothingUnpaid.listen(this.tellNothingUnpaid), noneAtAll.listen(this.payForFirst), follow())
  }

  override onScreenReady() {
    // Nobody awaits this load: its result reaches the screen through the signals that `follow`
    // watches.
    void this.controller.shown.peek().orders.reload()
  }

  override getScreenColor() {
    return 'bg-ground'
  }

  private readonly show = async (counterparty?: UserAgentModel) => {
    // Called without a counterparty, as when the filter is cleared, this loads the list of all.
    // After a failure the old list and its filter stay.
    const outcome = await readWithLoader(this.controller.load(counterparty))
    if (outcome.status === 'done') this.controller.show(outcome.value)
    else tellFailure(outcome)
  }

  private readonly pickCounterparty = async () => {
    const counterparty = await pickLoaderIntent('unsettled_order', {
      sourcePage: 'unsettled_order_list',
      landingPage: 'agent_list_picker',
    })
    if (counterparty) await this.show(counterparty)
  }

  private readonly filter = () => {
    unpaidOrderFilterEvent()
    return this.pickCounterparty()
  }

  /** Unless he has gone on already. */
  private readonly tellNothingUnpaid = async (counterparty: UserAgentModel) => {
    if (!this.context?.isInFront) return
    const choice = await openNoUnpaidOrdersSheet(counterparty)
    // The counterparty is passed on explicitly, because the list on show is by now another one:
    // that of all, or the one from before the filter.
    if (choice === 'new') {
      addNewOrderEvent('agent_no_unsettled_order_popup', 'on_page')
      await this.payForNewOrder('agent_no_unsettled_order_popup', counterparty)
    }
    if (choice === 'other') {
      selectOtherAgentEvent()
      // If the next counterparty has nothing unpaid either, `show` leads back to this sheet, until
      // he chooses otherwise or leaves.
      await this.pickCounterparty()
    }
  }

  /** There is nothing to pick from: he describes the order at once, and leaves this page with it. */
  private readonly payForFirst = async () => {
    if (!this.context?.isInFront) return
    const { sourcePage } = this.props
    // Closes with whatever the new order gives, even if he backs out of it, whereas the method
    // `payForNewOrder` stays open then.
    this.context.close(await payForNewOrder({ sourcePage }))
  }

  /**
   * Without a second argument the new order takes the counterparty by whom the list is filtered at
   * that moment, or none for the list of all.
   */
  private readonly payForNewOrder = async (
    sourcePage: string,
    counterparty = this.controller.shown.peek().counterparty,
  ) => {
    if (await payForNewOrder({ counterparty, sourcePage, isFromUnpaidOrders: true })) this.context?.close(true)
  }

  private readonly addNewOrder = () => {
    addNewOrderEvent('unsettled_order_list', 'floater_button')
    return this.payForNewOrder('unsettled_order_list')
  }

  private readonly pay = async (order: Order) => {
    // For a managed client the call sheet takes the place of the payment, and no selection event
    // is sent.
    if (getCounterPartyUser(order)?.isManagedClient) return openManagedClientCallSheet()
    // The second argument tells whether the order was picked from a filtered list.
    unpaidOrderSelectEvent(order.orderId, this.controller.shown.peek().counterparty !== undefined)
    const { source } = this.props
    if (await payForOrder({ source, order, sourcePage: 'unsettled_order_list' })) this.context?.close(true)
  }

  private readonly drawRow = (order: Order) => {
    // Under a filter each card would name the same counterparty, so the cards leave it out.
    const { counterparty, orders } = this.controller.shown.peek()
    return (
      <Pressable class="mb-2 block w-full" id={`order_${order.orderNumber}`} onTap={() => this.pay(order)}>
        <OrderCard order={order} index={orders.rows.peek().indexOf(order)} showsCounterparty={!counterparty} />
      </Pressable>
    )
  }

  override getToolBar() {
    return (
      <>
        <ToolBar title={getWording('selectOrder')} onBack={this.performBack} />
        <CounterpartyFilter
          party={this.controller.shown.value.counterparty}
          onSelect={this.filter}
          onClear={() => this.show()}
        />
      </>
    )
  }

  override getBody() {
    // The key changes with the counterparty, so the view of the list is built anew for a new
    // filter and keeps nothing, such as its scroll position, from the former one.
    const { counterparty, orders } = this.controller.shown.value
    return (
      <PagedListView
        key={counterparty?.userId}
        list={orders}
        skeleton={<OrderRowShimmer />}
        class="pt-2 pb-20"
        empty={<NothingFound picture={<EmptyPayments />} message={getString('103_MP_CA_no_pending_payment')} />}
      >
        {this.drawRow}
      </PagedListView>
    )
  }

  override getFloatingActionButton() {
    return <FloatingButton title={getWording('newOrder')} onTap={this.addNewOrder} />
  }
}
