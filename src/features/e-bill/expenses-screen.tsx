import { getExpenseToSend, getFormattedAmountWithRupeeSymbol } from '../../core/money'
import { fill } from '../../texts/fill'
import { getString } from '../../texts/localization'
import { BottomButton } from '../../ui/buttons/button'
import { wholeAmount } from '../../ui/fields/number-formatters'
import { TextFieldError } from '../../ui/fields/text-field-error'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import type { EZorviDraft } from './e-zorvi-draft'
import { sendBackEvent, sendEZorviEvent } from './events'
import { PercentField } from './percent-field'
import { StepsInModule } from './steps-in-module'

interface Props {
  draft: EZorviDraft
  /** What follows the step. From the review he comes to correct it: then nothing counts until he is done. */
  onContinue?: () => unknown
}

/** What is taken off the price of the goods. */
export class ExpensesScreen extends BaseScreen<Props> {
  private readonly deductions = this.props.onContinue ? this.props.draft.deductions : this.props.draft.deductions.copy()

  override onScreenReady() {
    sendEZorviEvent('app_ezorvi_lot_add_misc_expenses_screen', 'PAGE_LOAD')
  }

  override backPressedForTracking() {
    sendBackEvent(this.props.onContinue ? 'expense' : 'edit expense')
  }

  private readonly done = async () => {
    const { draft, onContinue } = this.props
    if (!(await this.endTyping())) return
    const amounts = this.deductions.expenses.peek().map(({ apiKey, amount }) => [apiKey, amount])
    sendEZorviEvent('app_ezorvi_lot_add_misc_expenses_submit', 'CLICK', {
      expenses: getExpenseToSend(Object.fromEntries(amounts)),
    })
    if (onContinue) return onContinue()
    draft.deductions.takeOver(this.deductions)
    this.context?.close()
  }

  override getToolBar() {
    const { draft } = this.props
    return (
      <>
        <ToolBar title={draft.title} onBack={this.performBack} />
        <StepsInModule title="expenses_details_optional" completedSteps={6} isExpenseAllowed />
        <div class="bg-ground px-4 py-3">
          <p class="caption12ptRegular text-ink-soft">{getString('expenses_details')}</p>
          <p class="subTitle1_16ptMedium text-ink" data-testid="total">
            {getString('total_amount')}:{' '}
            {getFormattedAmountWithRupeeSymbol(draft.getTotals(this.deductions).deductions)}
          </p>
        </div>
      </>
    )
  }

  private commission() {
    const { draft } = this.props
    return (
      <>
        <PercentField controller={this.deductions.percentText} config={draft.setup.config} enterKeyHint="next" />
        <div>
          <p class="body2_14ptRegular text-ink-soft">{getString('total_commission_amount')}</p>
          <p class="h3_24ptBold text-ink" data-testid="commission">
            {getFormattedAmountWithRupeeSymbol(draft.getTotals(this.deductions).commission)}
          </p>
        </div>
      </>
    )
  }

  override getBody() {
    return (
      <div class="flex flex-col gap-5 p-4">
        <h2 class="subTitle1_16ptMedium text-ink">{getString('please_enter_your_expenses')}</h2>
        {this.props.draft.hasCommission && this.commission()}
        {this.deductions.fields.map(({ expense, text }, index) => (
          <TextFieldError
            key={index}
            id={`expense_${expense.apiKey}`}
            controller={text}
            labelText={expense.title}
            prefix="₹"
            inputMode="numeric"
            enterKeyHint="next"
            inputFormatters={wholeAmount}
            maxValue={expense.maxValueAllowed}
            maxError={
              expense.fieldError ||
              fill(getString('toast_max_order_amount'), getFormattedAmountWithRupeeSymbol(expense.maxValueAllowed))
            }
            isCheckedAtOnce
          />
        ))}
      </div>
    )
  }

  override getBottomBar() {
    return (
      <BottomButton id="done" title={getString('done')} isEnabled={this.deductions.isValid.value} onTap={this.done} />
    )
  }
}
