import { signal } from '@preact/signals'
import { CirclePlus } from 'lucide-preact'
import { showToast } from '../../core/messages'
import { pageStack } from '../../navigation/page-stack'
import { fill } from '../../texts/fill'
import { getString } from '../../texts/localization'
import { BottomButton, RoundButton } from '../../ui/buttons/button'
import { DividerLine } from '../../ui/cards/divider'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { AddLotsScreen } from './add-lots-screen'
import { EditAllFieldsScreen } from './all-fields-screens'
import type { EZorviDraft } from './e-zorvi-draft'
import { sendBackEvent, sendEZorviEvent } from './events'
import { ExpensesScreen } from './expenses-screen'
import { LotCard } from './lot-card'
import { EditLotsLink, getLotsTitle } from './lot-list-screens'
import { Breakup, DetailsSummary, Empty, ExpensesSummary } from './review-sections'
import { getTotalSteps, StepsInModule } from './steps-in-module'

interface Props {
  draft: EZorviDraft
  onConfirm: () => unknown
}

/** The whole bill once more. All of it can still be changed from here. */
export class FinalViewScreen extends BaseScreen<Props> {
  private readonly isExpanded = signal(false)

  override onScreenReady() {
    sendEZorviEvent('app_ezorvi_lot_screen', 'PAGE_LOAD')
  }

  override backPressedForTracking() {
    sendBackEvent('final detail screen')
  }

  private readonly toggleDetails = () => {
    const { isExpanded } = this
    sendEZorviEvent('app_ezorvi_lot_details_dropdown', 'CLICK', { action: isExpanded.peek() ? 'collapse' : 'expand' })
    isExpanded.value = !isExpanded.peek()
  }

  private readonly changeDetails = () => {
    sendEZorviEvent('app_ezorvi_lot_change_details', 'CLICK')
    pageStack.open(<EditAllFieldsScreen draft={this.props.draft} />)
  }

  private readonly addLot = () => {
    const { draft } = this.props
    const { maxLots } = draft.setup.config
    const count = draft.lots.peek().length
    if (count >= maxLots) return showToast(fill(getString('ezorvi_lot_exceeds'), maxLots))
    sendEZorviEvent('app_ezorvi_lot_add_lot', 'CLICK', { prev_lot_count: String(count) })
    pageStack.open(<AddLotsScreen draft={draft} />)
  }

  private readonly editExpenses = () => {
    pageStack.open(<ExpensesScreen draft={this.props.draft} />)
  }

  private readonly confirm = () => {
    const { draft, onConfirm } = this.props
    sendEZorviEvent('app_ezorvi_submit', 'CLICK')
    if (draft.totals.peek().payable < 1) return showToast(getString('amount_zero_toast'))
    onConfirm()
  }

  override getToolBar() {
    const { draft } = this.props
    return (
      <>
        <ToolBar title={draft.title} onBack={this.performBack} />
        <StepsInModule
          title="confirmEZorvi"
          completedSteps={getTotalSteps(draft.isExpenseAllowed)}
          isExpenseAllowed={draft.isExpenseAllowed}
        />
      </>
    )
  }

  private lots() {
    const { draft } = this.props
    const lots = draft.lots.value
    const addLot = (
      <RoundButton
        id="empty_lots_cta"
        size="medium"
        title={getString('empty_lots_cta')}
        icon={<CirclePlus size={20} strokeWidth={1.5} />}
        onTap={this.addLot}
      />
    )
    return (
      <section class="flex flex-col gap-4 p-4">
        <div class="flex items-center justify-between gap-4">
          <h2 class="subTitle1_16ptBold min-w-0 wrap-anywhere text-ink">{getLotsTitle(draft)}</h2>
          {lots.length > 0 && <EditLotsLink draft={draft} />}
        </div>
        {lots.length === 0 && <Empty text={getString('empty_lots_description').trim()} />}
        {lots.map((lot, index) => (
          <LotCard key={index} lot={lot} commodityName={draft.commodityName.value} />
        ))}
        <div class="flex justify-center">{addLot}</div>
      </section>
    )
  }

  override getBody() {
    const { draft } = this.props
    return (
      <div class="pb-5">
        <DetailsSummary
          draft={draft}
          isExpanded={this.isExpanded.value}
          onToggle={this.toggleDetails}
          onChange={this.changeDetails}
        />
        <DividerLine thickness={8} />
        {this.lots()}
        {draft.isExpenseAllowed && (
          <>
            <DividerLine thickness={8} />
            <ExpensesSummary draft={draft} onEdit={this.editExpenses} />
          </>
        )}
        {draft.lots.value.length > 0 && (
          <>
            <DividerLine thickness={8} />
            <Breakup draft={draft} />
          </>
        )}
      </div>
    )
  }

  override getBottomBar() {
    return (
      <BottomButton
        id="confirm"
        title={getString('confirm')}
        isEnabled={this.props.draft.lots.value.length > 0}
        onTap={this.confirm}
      />
    )
  }
}
