import type { ReadonlySignal } from '@preact/signals'
import type { Order } from '../backend/orders/order'
import type { UserAgentModel } from '../backend/records/user-agent-model'
import type { OrderSource } from '../backend/rest-client/orders'
import type { KeptContent, KeptState } from '../core/forms/kept-forms'
import { showToast } from '../core/messages'
import type { UploadFileModel } from '../core/upload-list'
import { getString } from '../texts/localization'
import { showFeedbackDialog } from './feedback-intents'
import { openScreen } from './open-screen'
import { pageStack } from './page-stack'

/** The tab of the home screen that lists all orders. */
export const loadOrderTab = () => import('../features/orders/orders-tab').then(({ OrdersTab }) => OrdersTab)

export interface CreateOrderProps {
  source: OrderSource
  /** Without a counterparty the trader picks one first. */
  userAgentModel?: UserAgentModel | undefined
  /** The commodity and the id of the post on which he orders. */
  commodityId?: string | undefined
  postId?: string | undefined
  /** What he had filled in when the phone threw the page away. */
  kept?: KeptOrder | undefined
}

/**
 * An order that isn't sent yet, as it lies on the phone: by this it opens again, and all else is the form's own. Whatever
 * you add is optional, since earlier versions haven't kept it.
 */
export interface KeptOrder extends KeptState, KeptContent {
  opener: Pick<CreateOrderProps, 'source' | 'commodityId' | 'postId'>
  party: UserAgentModel
  /** He didn't have to pick the counterparty. */
  isPartyGiven: boolean
}

export const loadCreateOrder = () =>
  import('../features/create-order/create-order-screen').then(({ CreateOrder }) => CreateOrder)

/** Records an order; true once there is one. */
export const createOrderIntent = (source: OrderSource, given: Omit<CreateOrderProps, 'source'> = {}) =>
  openScreen<true, CreateOrderProps>(
    loadCreateOrder,
    { source, ...given },
    { name: '/create_order', link: ['create_order'] },
  ).closed

export interface OrderDetailsProps {
  orderId: string
  /** Stands in the title until the order is there. */
  orderNumber?: number | undefined
  /** The order as a list has it. */
  order?: Order | undefined
  /** He has just made the order: if the back end won't show it to him, it still exists, and stays in his lists. */
  isNew?: boolean | undefined
  /** Goes on to its payment as soon as it is there, if anything is due. */
  startsPayment?: boolean | undefined
}

export const loadOrderDetails = () =>
  import('../features/order-details/order-details-screen').then(({ OrderDetailsScreen }) => OrderDetailsScreen)

/** Tells the trader that there is an order now, and asks how he likes the app. */
export function tellOrderCreated() {
  showToast(getString('OrderAdded'))
  showFeedbackDialog('ORDER_CREATED', 'orders')
}

/** Shows an order that has just been created, in place of the topmost page; only says so where nobody knows its id. */
export function createdOrderIntent(orderId: string, orderNumber: number) {
  if (orderId)
    openScreen<void, OrderDetailsProps>(
      loadOrderDetails,
      { orderId, orderNumber, isNew: true },
      { way: 'replaceTop', link: ['order_details', orderId] },
    )
  else {
    showToast(getString('OrderAdded'))
    pageStack.top?.close()
  }
}

/** Shows an order on top of the caller's page. */
export const orderDetailsIntent = (orderId: string, known: Omit<OrderDetailsProps, 'orderId'> = {}) =>
  void openScreen<void, OrderDetailsProps>(
    loadOrderDetails,
    { orderId, ...known },
    { link: ['order_details', orderId] },
  )

export interface AddPhotoProps {
  /** For what the files are: texts and events follow from it. */
  screen: 'order_zorvi' | 'edit_order' | 'order_detail' | 'payments_receipt' | 'truck_booking_details'
  /** What is attached already. The screen edits a draft of it. */
  images?: ReadonlySignal<readonly UploadFileModel[]> | undefined
  maximum: number
  /** Shown above the files. */
  pickedUser?: UserAgentModel | undefined
  /** Takes the files instead of the result; the screen stays open below what the opener opens next. */
  onImageAdded?: ((images: readonly UploadFileModel[]) => unknown) | undefined
}

/** Also for a flow that shows the screen as its own body. */
export const loadAddPhotoScreen = () =>
  import('../features/add-photos/add-photo-screen').then(({ AddPhotoScreen }) => AddPhotoScreen)

/** Lets the trader attach photos and documents, and gives them once all are stored; nothing when he goes back. */
export const addPhotoPickerIntent = (props: AddPhotoProps) =>
  openScreen<readonly UploadFileModel[], AddPhotoProps>(loadAddPhotoScreen, props).closed
