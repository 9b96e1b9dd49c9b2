import type { EZorviDynamicDataModel } from '../backend/e-bill/e-zorvi-dynamic-data-model'
import type { CreatedOrder } from '../backend/orders/order-post-model'
import type { UserAgentModel } from '../backend/records/user-agent-model'
import type { KeptContent, KeptState } from '../core/forms/kept-forms'
import { openScreen } from './open-screen'

/**
 * A bill that isn't finished yet, as it lies on the phone: by this it opens again, and all else is the bill's own.
 * Whatever you add is optional, since earlier versions haven't kept it.
 */
export interface KeptBill extends KeptState, KeptContent {
  kind: 'commission' | 'bilti'
  config: EZorviDynamicDataModel
  party: UserAgentModel
}

export interface EZorviModuleProps {
  /** What he had written when the phone threw the page away. */
  kept?: KeptBill | undefined
}

export const loadEZorviModule = () =>
  import('../features/e-bill/zorvi-selection-screen').then(({ ZorviSelectionScreen }) => ZorviSelectionScreen)

const openEZorviModule = (props: EZorviModuleProps) =>
  openScreen<void, EZorviModuleProps>(loadEZorviModule, props, { link: ['ezorvi_create'] })

/** Writes a bill of sale, from which an order follows. */
export const eZorviModuleIntent = () => void openEZorviModule({})

export const reopenEZorvi = (kept: KeptBill) => openEZorviModule({ kept }).closed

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
