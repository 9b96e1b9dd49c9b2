/*
 * Draws one row of the credit history. `CreditEntryRow` puts the date and, if there is one, the
 * serial number on top, then lets `isPayback` choose between two bodies: a payback, which names no
 * party, or a payment to one, with person, business and commodity. Both bodies share `Name` and
 * `Amount`, so that the rows line up whichever kind they are.
 */
import { Building2 } from 'lucide-preact'
import type { ComponentChildren } from 'preact'
import { type CreditEntry, isPayback } from '../../backend/credit/credit-history'
import { getOrderCommodityName } from '../../backend/orders/order'
import { displayDateOrder } from '../../core/dates'
import { getToldAmount } from '../../core/money'
import { getString, type TextKey } from '../../texts/localization'
import { TextWithIcon } from '../../ui/cards/text-with-icon'
import { CreditPicture } from '../../ui/pictures/credit-picture'
import { PersonPicture } from '../../ui/pictures/person-picture'

/**
 * One size for both kinds of picture, so that the text beside them starts at the same distance
 * from the edge.
 */
const size = 48

interface Props {
  entry: CreditEntry
}

interface AmountProps extends Props {
  label: TextKey
  class: string
}

/**
 * The colon is added here, so the text behind `label` must come without one. `ml-auto` keeps the
 * amount on the right even when a long one wraps below its label. `class` is a reserved word and
 * needs another name as a variable.
 */
const Amount = ({ entry, label, class: look }: AmountProps) => (
  <p class="mt-1 flex flex-wrap items-baseline justify-between gap-x-2">
    <span class="caption12ptRegular text-ink-soft">{getString(label)}:</span>
    <span class={`subTitle1_16ptBold ml-auto ${look}`}>{getToldAmount(entry.amount)}</span>
  </p>
)

const Name = ({ children }: { children: ComponentChildren }) => (
  <p class="subTitle1_16ptMedium wrap-anywhere text-ink">{children}</p>
)

const Payback = ({ entry }: Props) => (
  <>
    <CreditPicture size={size} />
    <div class="min-w-0 flex-1">
      <Name>{getString('paybackToZorvi')}</Name>
      <Amount entry={entry} label="paymentMade" class="text-green-dark" />
    </div>
  </>
)

const CreditPayment = ({ entry }: Props) => {
  const { party, order } = entry
  // An entry may have no order, and then `commodity` is undefined too. The line below is left out
  // in that case, as is the business name when the party has none.
  const commodity = order && getOrderCommodityName(order)
  return (
    <>
      <PersonPicture imageUrl={party.profileImage} size={size} />
      <div class="min-w-0 flex-1">
        <Name>{party.firstName}</Name>
        {party.businessName && (
          <TextWithIcon title={party.businessName} icon={<Building2 size={14} class="shrink-0 text-ink-faint" />} />
        )}
        <Amount entry={entry} label="orderItemAmountLabel" class="text-ink" />
        {commodity && (
          <p class="caption12ptRegular mt-1 truncate text-ink-soft">
            {getString('commodityColon').trim()} {commodity}
          </p>
        )}
      </div>
    </>
  )
}

/** One payment from the credit line, or back to it. */
export const CreditEntryRow = ({ entry }: Props) => (
  <article class="border-ground border-b bg-white p-4" data-testid={`credit_${entry.id}`}>
    <p class="caption12ptRegular flex justify-between gap-2 text-ink-soft">
      {displayDateOrder(entry.date)}
      {entry.serialNumber && <span class="caption12ptMedium text-ink">#{entry.serialNumber}</span>}
    </p>
    <div class="mt-3 flex gap-4">{isPayback(entry) ? <Payback entry={entry} /> : <CreditPayment entry={entry} />}</div>
  </article>
)
