import { House, Share2 } from 'lucide-preact'
import { getOrderNumber } from '../../backend/orders/order'
import { isOnline } from '../../core/connection'
import type { EZorviViewProps } from '../../navigation/e-bill-intents'
import { showFeedbackDialog } from '../../navigation/feedback-intents'
import { LazyScreen } from '../../navigation/lazy-screen'
import { createdOrderIntent } from '../../navigation/order-intents'
import { loadPdfDocument } from '../../navigation/pdf-intents'
import { tellIfOffline } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { BottomButton, RoundButton } from '../../ui/buttons/button'
import { shareEZorvi } from '../../ui/cards/finish-sharing'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { ToolBarAction } from '../../ui/pages/tool-bar-action'
import { sendEZorviEvent } from './events'

/** A bill in full: before its order is made, right after that, or from the order later on. */
export class EZorviView extends BaseScreen<EZorviViewProps> {
  private get orderEvent() {
    return { order_id: String(this.props.order?.orderNumber ?? 0) }
  }

  override onScreenReady() {
    const { order, isDraft } = this.props
    if (isDraft) sendEZorviEvent('app_ezorvi_view_screen', 'PAGE_LOAD', this.orderEvent)
    if (!order) return
    sendEZorviEvent('app_ezorvi_final_screen', 'PAGE_LOAD', this.orderEvent)
    showFeedbackDialog('ORDER_CREATED', 'e-zorvi')
  }

  private readonly share = () => {
    const { address, order } = this.props
    if (order && isOnline.peek()) sendEZorviEvent('app_ezorvi_share', 'CLICK', this.orderEvent)
    return shareEZorvi(address)
  }

  private readonly viewOrder = () => {
    const { orderId, orderNumber } = this.props.order!
    sendEZorviEvent('app_ezorvi_view_order', 'CLICK', this.orderEvent)
    if (!tellIfOffline()) createdOrderIntent(orderId, orderNumber)
  }

  override getToolBar() {
    const { order } = this.props
    return (
      <>
        <ToolBar
          color="white"
          title={getString('ezorvi_details')}
          onBack={this.performBack}
          leading={
            order && (
              <ToolBarAction
                id="home"
                icon={<House size={24} strokeWidth={1.5} />}
                label={getString('home')}
                onTap={this.performBack}
              />
            )
          }
        />
        {order && (
          <div class="body2_14ptRegular bg-green-soft px-4 py-3 text-center text-ink" role="status">
            <p class="text-balance">{getString('createOrderMessage')}</p>
            {order.orderNumber > 0 && (
              <p>
                {getString('orderId')}: <b>{getOrderNumber(order)}</b>
              </p>
            )}
          </div>
        )}
      </>
    )
  }

  override getBody() {
    return <LazyScreen load={loadPdfDocument} props={{ address: this.props.address }} />
  }

  override getFloatingActionButton() {
    if (this.props.isDraft) return null
    return (
      <div class="relative h-0">
        <div class="pointer-events-none absolute inset-x-0 bottom-4 flex justify-center *:pointer-events-auto">
          <RoundButton
            id="share_ezorvi"
            size="medium"
            title={getString('share_this_ezorvi')}
            icon={<Share2 size={20} strokeWidth={1.5} />}
            onTap={this.share}
            class="bg-berry text-white"
          />
        </div>
      </div>
    )
  }

  override getBottomBar() {
    return this.props.order && <BottomButton id="view_order" title={getString('view_order')} onTap={this.viewOrder} />
  }
}
