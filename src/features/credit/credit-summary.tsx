import type { UserProfileData } from '../../backend/records/user-profile-data'
import { getToldAmount } from '../../core/money'
import { getString, type TextKey } from '../../texts/localization'

interface FigureProps {
  label: TextKey
  amount: number | undefined
  id: string
  class?: string
}

const Figure = ({ label, amount, id, class: look = '' }: FigureProps) => (
  <div class={`min-w-0 ${look}`}>
    <dt class="body2_14ptRegular text-ink-soft">{getString(label)}</dt>
    <dd class="h4_20ptBold wrap-anywhere text-ink" data-testid={id}>
      {getToldAmount(amount)}
    </dd>
  </div>
)

/** How a credit line stands. What was paid back beyond the used credit takes the place of what is left of it. */
export const CreditSummary = ({ credit }: { credit: UserProfileData }) => {
  const { totalZorviCredit, zorviCreditLeft, zorviCreditUsed, zorviCreditAdvance } = credit
  return (
    <dl class="flex flex-wrap justify-between gap-x-6 gap-y-3 bg-green-soft px-4 py-6">
      <div class="w-full text-center">
        <dt class="body2_14ptRegular text-ink-soft">{getString('totalCredit')}</dt>
        <dd class="h2_32ptBold wrap-anywhere text-ink" data-testid="total_credit">
          {getToldAmount(totalZorviCredit || undefined)}
        </dd>
      </div>
      {zorviCreditAdvance > 0 ? (
        <Figure label="advanceCredit" amount={zorviCreditAdvance} id="credit_advance" />
      ) : (
        <Figure label="creditAvailable" amount={zorviCreditLeft} id="credit_left" />
      )}
      <Figure label="creditUsed" amount={zorviCreditUsed} id="credit_used" class="ml-auto text-right" />
    </dl>
  )
}
