/*
 * Lists the trader's payments under month headings and offers to add one. The controller owns the
 * paged list: it is loaded when the screen is ready and expired on each return to the tab, and the
 * title count and floating button follow its total. Rows are drawn by PaymentCard, which calls
 * back here for opening, downloading and sharing. The empty view and the floating button both lead
 * to addPayment, so the two ways in cannot drift apart.
 */
import { ReceiptIndianRupee } from 'lucide-preact'
import { getPaymentMonth, type PaymentItem } from '../../backend/payments/payment-item'
import { UserConfigSingleton } from '../../backend/records/user-config-singleton'
import { AppPreferences, getUserRoleEnum } from '../../core/app-preferences'
import { isOnline } from '../../core/connection'
import type { HomeTabProps } from '../../navigation/home-intents'
import { goToPayment, startPayment } from '../../navigation/payment-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { downloadFile } from '../../platform/download'
import { getString } from '../../texts/localization'
import { FloatingButton } from '../../ui/buttons/floating-button'
import { shareReceipt } from '../../ui/cards/finish-sharing'
import { EmptyView } from '../../ui/lists/empty-view'
import { PagedListView } from '../../ui/lists/paged-list-view'
import { openManagedClientCallSheet } from '../../ui/overlays/call-sheets/managed-client-call-sheet'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { EmptyPayments } from '../../ui/pictures/empty-payments'
import { PaymentRowShimmer } from '../../ui/skeletons/payment-row-shimmer'
import { PaymentCard } from './payment-card'
import { PaymentListController } from './payment-list-controller'

/**
 * Kept outside the class so that each render passes the same object.
 */
const videoEvents = { event: 'app_payments_tutorial_video_play', closeEvent: 'app_payments_tutorial_video_close' }

/** The tab with all payments of a trader, month by month. */
export class PaymentsTab extends BaseScreen<HomeTabProps> {
  protected override readonly ownsPage = false
  private readonly controller = new PaymentListController()

  override componentDidMount() {
    super.componentDidMount()
    // startAgain is a field holding an arrow function, so it can be passed bare and still reach
    // the controller.
    this.untilGone(this.props.shownAgain.listen(this.startAgain))
  }

  override onScreenReady() {
    void this.controller.payments.reload()
  }

  override getScreenColor() {
    return 'bg-ground'
  }

  /** Each visit brings what is new. The list stands until that is there. */
  private readonly startAgain = () => {
    this.controller.payments.expire()
    // Only then does the tab lie in front, where it can be scrolled.
    requestAnimationFrame(() => this.scrollToTop())
  }

  /**
   * Navigation goes by paymentId, which is not the id that the card shows to the user.
   */
  private readonly openPayment = ({ paymentId }: PaymentItem) => {
    sendGlobalEvent('app_payments_select', 'CLICK', { screen: 'payment', payment_id: paymentId })
    goToPayment(paymentId, { sourcePage: 'payment_listing' })
  }

  /**
   * Reads the receipt without a check, since drawRow offers this action only where there is one.
   */
  private readonly downloadReceipt = ({ receipt }: PaymentItem) => {
    sendGlobalEvent('app_payments_details_receipt_download', 'CLICK')
    return downloadFile(receipt)
  }

  private readonly shareReceipt = ({ receipt }: PaymentItem) => {
    sendGlobalEvent('app_payments_detail_share', 'CLICK', { screen: 'payments', ab_ver: 'A' })
    // The bare name is the imported function; the method of the same name is reached only through
    // "this", so this is no recursion.
    return shareReceipt(receipt)
  }

  private readonly addPayment = () => {
    // A managed client never reaches the payment form from here: he gets the call sheet, and the
    // event is recorded under its own name.
    if (AppPreferences.isManagedClient) {
      sendGlobalEvent('app_add_new_payment', 'CLICK', { screen: 'payment' })
      return openManagedClientCallSheet()
    }
    return startPayment({ source: 'payments', sourcePage: 'payment_listing', screen: 'payments' })
  }

  /**
   * The receipt buttons need both a receipt and the setting. That setting is compared as text, so
   * only the exact string 'true' turns them on; the boolean true would not. Otherwise undefined is
   * passed and PaymentCard leaves out the whole second row.
   */
  private readonly drawRow = (payment: PaymentItem) => (
    <PaymentCard
      payment={payment}
      onTap={() => this.openPayment(payment)}
      receiptActions={
        payment.receipt && AppPreferences.paymentsListWithShare === 'true'
          ? { onDownload: () => this.downloadReceipt(payment), onShare: () => this.shareReceipt(payment) }
          : undefined
      }
    />
  )

  /**
   * A total of 0 becomes undefined, so that the title stands without a count instead of showing a
   * zero.
   */
  override getToolBar() {
    return (
      <ToolBar
        leading={<ReceiptIndianRupee size={24} strokeWidth={1.5} class="mr-1 ml-3 shrink-0" />}
        title={getString('labelPayments')}
        titleCount={this.controller.payments.total.value || undefined}
      />
    )
  }

  override getBody() {
    // Every role other than 'ca' gets the texts for recording a payment. The video's config is
    // asked for only when the empty-state feature is on.
    const isBuyer = getUserRoleEnum() === 'ca'
    return (
      <PagedListView
        list={this.controller.payments}
        skeleton={<PaymentRowShimmer />}
        headingOf={getPaymentMonth}
        class="pb-20"
        empty={
          <EmptyView
            picture={<EmptyPayments />}
            message={getString(isBuyer ? 'noPaymentsEmptyMessageCA' : 'noPaymentsEmptyMessageLA')}
            text={getString(isBuyer ? 'makeNewPayment' : 'record_payment')}
            onTap={this.addPayment}
            video={AppPreferences.enableEmptyStateFeature ? UserConfigSingleton.getPaymentEmptyConfig() : undefined}
            videoEvents={videoEvents}
          />
        }
      >
        {this.drawRow}
      </PagedListView>
    )
  }

  override getFloatingActionButton() {
    // With a total of 0 the button stays away, as the empty view then carries the same action.
    // With payments in the list it still needs a connection, so a total of 12 while offline gives
    // false, which draws nothing.
    const hasPayments = this.controller.payments.total.value > 0
    const title = getString(getUserRoleEnum() === 'ca' ? 'fabAddPayment' : 'recordNewPayment')
    return hasPayments && isOnline.value && <FloatingButton title={title} onTap={this.addPayment} />
  }
}
