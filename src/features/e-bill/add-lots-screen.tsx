import { CirclePlus } from 'lucide-preact'
import { AppPreferences } from '../../core/app-preferences'
import { showToast } from '../../core/messages'
import { getFormattedAmountWithRupeeSymbol } from '../../core/money'
import { pageStack } from '../../navigation/page-stack'
import { getString } from '../../texts/localization'
import { BottomButton, SecondaryButton, TextButton } from '../../ui/buttons/button'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import type { EZorviDraft } from './e-zorvi-draft'
import { sendBackEvent, sendEZorviEvent } from './events'
import { sendLotEvent } from './lot-event'
import { LotFields } from './lot-fields'
import { LotListScreen } from './lot-list-screens'
import { LotTour } from './lot-tour'
import { askAboutHalfLot } from './questions'
import { StepsInModule } from './steps-in-module'

interface Props {
  draft: EZorviDraft
  /** Where he goes from the step of the lots. From the review he comes for a further lot, and goes back there. */
  step?: { goOn: () => unknown; goBack: () => unknown }
}

/** Takes one lot after another. */
export class AddLotsScreen extends BaseScreen<Props> {
  private readonly form = this.props.draft.newLot
  private readonly tour = new LotTour()

  override onScreenReady() {
    this.untilGone(this.form.follow())
    this.tour.closeFirst(this.context)
    sendEZorviEvent('app_ezorvi_lot_add_lot_screen', 'PAGE_LOAD')
    const { setup, lots } = this.props.draft
    const { isTutorialAllowed, tutorialTime } = setup.config
    const isFirst = this.props.step && lots.peek().length === 0
    if (isFirst && isTutorialAllowed && tutorialTime > 0 && !AppPreferences.addLotTutorialStatus)
      this.tour.wait(tutorialTime)
  }

  override componentWillUnmount() {
    super.componentWillUnmount()
    this.tour.giveUp()
  }

  override backPressedForTracking() {
    this.tour.giveUp()
    sendBackEvent(this.props.step ? 'lot' : 'edit lot')
  }

  override onBackPressed() {
    if (this.props.step) return this.props.step.goBack()
    this.form.clear()
    super.onBackPressed()
  }

  private addLot() {
    const lot = this.form.lot.peek()
    sendLotEvent(lot, this.props.draft)
    this.props.draft.addLot(lot)
  }

  private goOn() {
    this.form.clear()
    if (this.props.step) this.props.step.goOn()
    else this.performBack()
  }

  private readonly confirm = async () => {
    this.tour.giveUp()
    if (!(await this.endTyping())) return
    const { isComplete, isEmpty, showFaults } = this.form
    if (isComplete.peek()) this.addLot()
    else if (!isEmpty.peek()) {
      sendEZorviEvent('app_ezorvi_lot_error_popup', 'PAGE_LOAD')
      const isToComplete = await askAboutHalfLot()
      if (isToComplete === undefined) return
      sendEZorviEvent('app_ezorvi_lot_error_action', 'CLICK', { action: isToComplete ? 'add' : 'discard' })
      if (isToComplete) return showFaults()
    }
    this.goOn()
  }

  private readonly addAnother = async () => {
    if (!(await this.endTyping())) return
    if (!this.form.isComplete.peek()) return this.form.showFaults({ onlyFirst: true })
    this.addLot()
    this.form.clear()
    this.scrollToTop()
    showToast(getString('lot_added_toast'), { showAsSnackBar: false })
  }

  private readonly seeDetails = () => {
    this.tour.giveUp()
    const { draft } = this.props
    if (draft.lots.peek().length === 0) return showToast(getString('no_lot_created'))
    sendEZorviEvent('app_ezorvi_lot_see_details', 'CLICK')
    pageStack.open(<LotListScreen draft={draft} />)
  }

  /** With the lot that he is typing: in the wrong unit it costs a hundred times as much, and he sees that at once. */
  private get total() {
    const { total, isComplete } = this.form
    return this.props.draft.totals.value.commodities + (isComplete.value ? total.value : 0)
  }

  override getToolBar() {
    const { draft, step } = this.props
    return (
      <>
        <ToolBar title={draft.title} onBack={this.performBack} />
        <StepsInModule
          title="ezorvi_step_three"
          completedSteps={step && draft.lots.value.length === 0 ? 4 : 5}
          isExpenseAllowed={draft.isExpenseAllowed}
        />
        <div class="flex items-center justify-between gap-4 bg-ground py-2 pr-2 pl-4">
          <p class="subTitle2_14ptMedium text-ink" data-testid="total">
            {getString('total_amount')}: {getFormattedAmountWithRupeeSymbol(this.total)}
          </p>
          <TextButton
            id="see_details"
            size="medium"
            class="text-berry"
            title={getString('see_details')}
            onTap={this.seeDetails}
          />
        </div>
      </>
    )
  }

  override getBody() {
    return (
      <div class="flex flex-col gap-4 p-4" onPointerDown={this.tour.giveUp} onFocusIn={this.tour.giveUp}>
        <LotFields form={this.form} isTentative={this.props.draft.isTentative} frame={this.tour.frame} />
        <SecondaryButton
          id="confirm_lot_and_add_new"
          title={getString('confirm_lot_and_add_new')}
          icon={<CirclePlus size={20} strokeWidth={1.5} class="shrink-0" />}
          class="border border-berry text-berry"
          onTap={this.addAnother}
        />
      </div>
    )
  }

  override getBottomBar() {
    return (
      <BottomButton
        id="confirm"
        title={getString('confirm')}
        isEnabled={this.props.draft.lots.value.length > 0 || this.form.isComplete.value}
        onTap={this.confirm}
      />
    )
  }
}
