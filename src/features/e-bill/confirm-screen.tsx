import { Eye } from 'lucide-preact'
import type { CreatedOrder } from '../../backend/orders/order-post-model'
import type { KeptForm } from '../../core/forms/kept-forms'
import { showToast } from '../../core/messages'
import { getFormattedAmountWithRupeeSymbol } from '../../core/money'
import { eZorviViewIntent } from '../../navigation/e-bill-intents'
import { LazyScreen } from '../../navigation/lazy-screen'
import { loadPdfDocument } from '../../navigation/pdf-intents'
import { tellFailure, tellIfOffline, tellRefusal } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { BottomButton, SecondaryButton } from '../../ui/buttons/button'
import { Pressable } from '../../ui/buttons/pressable'
import { CreationStrip } from '../../ui/cards/creation-strip'
import { TextWithIcon } from '../../ui/cards/text-with-icon'
import { changeWithLoader } from '../../ui/overlays/loader'
import { PageProgress } from '../../ui/overlays/progress-bar'
import { BaseScreen } from '../../ui/pages/base-screen'
import { beginForm } from '../../ui/pages/begin-form'
import { ToolBar } from '../../ui/pages/tool-bar'
import { ConfirmController } from './confirm-controller'
import type { EZorviDraft } from './e-zorvi-draft'
import { sendEZorviEvent } from './events'
import { askAboutDoubt } from './questions'

interface Props {
  draft: EZorviDraft
  kept: KeptForm
  onCreated: (order: CreatedOrder, address: string) => unknown
  /** The trader leaves although the order may exist. */
  onLeave: () => unknown
}

const notices = { failed: 'orderNotSaved', unsure: 'orderMayBeSaved', created: 'orderSavedWithoutFiles' } as const

/** The last step: the bill as it will be, and the one tap that makes an order of it. */
export class ConfirmScreen extends BaseScreen<Props> {
  protected override readonly skipsFirstConnectionReport = true
  private readonly controller = beginForm(
    this,
    () => new ConfirmController(this.props.draft, this.props.kept),
    'OrderAdded',
  )

  override onScreenReady() {
    sendEZorviEvent('app_ezorvi_confirmation_screen', 'PAGE_LOAD')
    void this.drawBill()
    this.untilGone(this.controller.watchEqual())
  }

  override onInternetConnected() {
    void this.drawBill()
  }

  override onForeground() {
    if (this.controller.renewDay()) void this.drawBill()
  }

  /** Changed now, the bill would become a second order. */
  override async onBackPressed() {
    if (this.controller.state.peek() === 'new') {
      this.props.kept.putBack()
      return super.onBackPressed()
    }
    const isToTry = await askAboutDoubt()
    if (isToTry) await this.confirm()
    else if (isToTry === false) this.props.onLeave()
  }

  /** True once the bill is there, and he still has its page before him. */
  private async drawBill() {
    const outcome = await this.controller.drawBill()
    if (!this.context?.isInFront || outcome.status === 'ended') return false
    tellFailure(outcome)
    return outcome.status === 'done'
  }

  /** Back is free meanwhile: nothing binds him yet. */
  private async waitForBill() {
    if (tellIfOffline()) return false
    this.isWaiting.value = true
    const isThere = await this.drawBill()
    this.isWaiting.value = false
    return isThere
  }

  private readonly view = async () => {
    sendEZorviEvent('app_ezorvi_confirmation_view_zorvi', 'CLICK')
    if (await this.waitForBill()) eZorviViewIntent({ address: this.controller.pdfUrl.peek(), isDraft: true })
  }

  private readonly confirm = async () => {
    const { createOrder, pdfUrl, renewDay, state } = this.controller
    renewDay()
    const isUnseen = state.peek() === 'new' && pdfUrl.peek() === ''
    if (!(await this.waitForBill())) return
    // He confirms only what he has seen: the next tap does it.
    if (isUnseen) return this.scrollToTop()
    const outcome = await changeWithLoader(createOrder())
    if (!outcome || outcome.status === 'ended') return
    if (outcome.status !== 'done') return tellRefusal(outcome)
    showToast(getString('ezorvi_success_toast'), { showAsSnackBar: false })
    this.props.onCreated(outcome.value, pdfUrl.peek())
    sendEZorviEvent('app_ezorvi_confirmation_submit', 'CLICK', { order_id: String(outcome.value.orderNumber) })
  }

  override getToolBar() {
    return (
      <>
        <ToolBar title={this.props.draft.title} onBack={this.performBack} />
        <CreationStrip notice={this.controller.notice.value} texts={notices} id="order_state" />
      </>
    )
  }

  private preview() {
    const { pdfUrl, isDrawing } = this.controller
    const address = pdfUrl.value
    if (!address && !isDrawing.value) return null
    return (
      <div class="h-49 overflow-hidden rounded-lg border border-ink-faint">
        {address ? (
          <LazyScreen
            load={loadPdfDocument}
            props={{
              address,
              preview: { label: getString('view_ezorvi'), onTap: this.view },
              onTried: this.controller.onTried,
            }}
          />
        ) : (
          <PageProgress />
        )}
      </div>
    )
  }

  override getBody() {
    return (
      <div class="flex flex-col gap-4 p-4">
        {this.preview()}
        <Pressable id="view_ezorvi" onTap={this.view} class="self-center py-1">
          <TextWithIcon
            title={getString('view_ezorvi')}
            icon={<Eye size={18} strokeWidth={1.5} class="shrink-0" />}
            iconSide="right"
            class="body2_14ptMedium gap-2 text-berry"
          />
        </Pressable>
        {this.controller.isUnread.value && (
          <SecondaryButton
            id="download_ezorvi"
            size="medium"
            title={getString('paymentDetailsTxtDownload')}
            onTap={this.controller.download}
          />
        )}
        <h2 class="h4_20ptMedium text-ink">{getString('ezorvi_verify_header')}</h2>
        <p class="body2_14ptRegular text-ink-soft">{getString('ezorvi_verify_description')}</p>
        <div>
          <p class="body2_14ptRegular text-ink-soft">{getString('ezorvi_verify_total_amount')}</p>
          <p class="h2_32ptBold text-ink" data-testid="payable">
            {getFormattedAmountWithRupeeSymbol(this.controller.payable)}
          </p>
        </div>
      </div>
    )
  }

  override getBottomBar() {
    const isNew = this.controller.state.value === 'new'
    return (
      <BottomButton
        id="btnConfirm"
        title={getString(isNew ? 'confirmEZorvi' : 'try_again')}
        isBinding
        isEnabled={!isNew || !this.controller.isUnread.value}
        onTap={this.confirm}
      />
    )
  }
}
