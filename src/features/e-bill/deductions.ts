import { batch, computed, signal } from '@preact/signals'
import type { ExpenseConfigModel, EZorviDynamicDataModel } from '../../backend/e-bill/e-zorvi-dynamic-data-model'
import type { Expense } from '../../backend/e-bill/e-zorvi-post-model'
import { toWholeRupees, withDecimal } from '../../core/money'
import { getNumber, isEmptyOrNumber } from '../../ui/fields/field-rules'

const isAllowed = (amount: number, { maxValueAllowed }: ExpenseConfigModel) =>
  maxValueAllowed <= 0 || amount <= maxValueAllowed

/** What is taken off a bill, as it stands in the fields: the trader's commission and the expenses. */
export class Deductions {
  /** Only on a buyer's commission bill is it more than 0. */
  readonly percentText = signal('0.0')
  readonly fields

  constructor(private readonly config: EZorviDynamicDataModel) {
    this.fields = config.expenses.map((expense) => ({ expense, text: signal('') }))
  }

  readonly commissionPercent = computed(() => getNumber(this.percentText.value))

  readonly expenses = computed((): readonly Expense[] =>
    this.fields.map(({ expense, text }) => ({ apiKey: expense.apiKey, amount: toWholeRupees(text.value) })),
  )

  readonly isValid = computed(
    () =>
      [this.percentText, ...this.fields.map(({ text }) => text)].every(({ value }) => isEmptyOrNumber(value)) &&
      this.commissionPercent.value <= this.config.maxCommissionPercent &&
      this.expenses.value.every(({ amount }, index) => isAllowed(amount, this.config.expenses[index]!)),
  )

  /** As they stand in the fields, the expenses in the order of the configuration. */
  readonly kept = {
    peek: () => [this.percentText, ...this.fields.map(({ text }) => text)].map((text) => text.peek()),
    take: ([percent = '', ...expenses]: readonly string[]) =>
      batch(() => {
        this.percentText.value = percent
        for (const [index, { text }] of this.fields.entries()) text.value = expenses[index] ?? ''
      }),
  }

  readonly setPercent = (percent: number) => {
    this.percentText.value = withDecimal(percent) ?? ''
  }

  /** For whoever may want to leave them as they were. */
  readonly copy = () => {
    const copy = new Deductions(this.config)
    copy.takeOver(this)
    return copy
  }

  readonly takeOver = (other: Deductions) => this.kept.take(other.kept.peek())
}
