import type { CreatedOrder } from '../backend/orders/order-post-model'
import { openScreen } from './open-screen'

/** Writes a bill of sale, from which an order follows. */
export const eZorviModuleIntent = () =>
  void openScreen(
    () => import('../features/e-bill/zorvi-selection-screen').then(({ ZorviSelectionScreen }) => ZorviSelectionScreen),
    {},
    { link: ['ezorvi_create'] },
  )

export interface EZorviViewProps {
  address: string
  /** The order that has just been made of it. */
  order?: CreatedOrder | undefined
  /** No order has been made of it yet: it is only to be read. */
  isDraft?: boolean
}

/** Shows a bill in full. */
export const eZorviViewIntent = (props: EZorviViewProps) =>
  openScreen<void, EZorviViewProps>(
    () => import('../features/e-bill/e-zorvi-view').then(({ EZorviView }) => EZorviView),
    props,
  )
