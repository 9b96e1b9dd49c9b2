/*
 * Draws the parts of a bill's summary from its draft: the details of the trade, the expenses and
 * the way to the final sum. The figures come ready from draft.totals and are only formatted here,
 * so expenses and breakup cannot disagree. Nothing here changes the draft: taps go out through the
 * callbacks, and whoever renders the sections decides what follows.
 */
import { Building2, ChevronDown, ChevronUp, CirclePlus, Pencil } from 'lucide-preact'
import type { ComponentChildren } from 'preact'
import { getFormattedAmount, getFormattedAmountWithRupeeSymbol } from '../../core/money'
import { getString } from '../../texts/localization'
import { RoundButton, SecondaryButton } from '../../ui/buttons/button'
import { Pressable } from '../../ui/buttons/pressable'
import { DividerDottedLine } from '../../ui/cards/divider'
import { TextWithIcon } from '../../ui/cards/text-with-icon'
import { CommodityPicture } from '../../ui/pictures/commodity-picture'
import type { EZorviDraft } from './e-zorvi-draft'
import { sendEZorviEvent } from './events'

interface Props {
  draft: EZorviDraft
}

/** Stands where something can still be added. */
export const Empty = ({ text }: { text: string }) => <p class="body2_14ptRegular text-center text-ink-soft">{text}</p>

/**
 * Sets the label above its value, for values that may be long or hold a picture; Row sets the two
 * side by side for figures.
 */
const Fact = ({ label, children }: { label: string; children: ComponentChildren }) => (
  <div>
    <dt class="body2_14ptRegular text-ink-soft">{label}</dt>
    <dd class="subTitle1_16ptMedium mt-1 wrap-anywhere text-ink">{children}</dd>
  </div>
)

/**
 * The section does not keep whether it is open: onToggle only asks for it, and the parent has to
 * pass the new isExpanded back.
 */
interface DetailsProps extends Props {
  isExpanded: boolean
  onToggle: () => unknown
  onChange: () => unknown
}

/** With whom the trade is, and behind a tap of what, when and by which truck. */
export const DetailsSummary = ({ draft, isExpanded, onToggle, onChange }: DetailsProps) => {
  // Either may be undefined. Without a party the name stays blank, and without a commodity only
  // its picture is left out.
  const [party, commodity] = [draft.party.value, draft.commodity.value]
  const Arrow = isExpanded ? ChevronUp : ChevronDown
  // The folded part is not rendered at all, so the button to change the details exists only while
  // the section is open. The truck has a row only when its text is not empty.
  return (
    <section>
      <Pressable
        id="details_dropdown"
        onTap={onToggle}
        isExpanded={isExpanded}
        class="flex w-full items-center justify-between gap-4 p-4 text-left"
      >
        <span class="flex min-w-0 flex-col gap-1">
          <span class="subTitle1_16ptMedium wrap-anywhere text-ink">{party?.firstName}</span>
          {party?.businessName && (
            <TextWithIcon title={party.businessName} icon={<Building2 size={12} class="shrink-0 text-berry" />} />
          )}
        </span>
        <span class="flex size-10 shrink-0 items-center justify-center rounded-full bg-white text-ink-soft shadow-md shadow-shadow">
          <Arrow size={20} strokeWidth={1.5} />
        </span>
      </Pressable>
      {isExpanded && (
        <div class="flex flex-col gap-4 px-4 pb-4">
          <dl class="flex flex-col gap-4">
            <Fact label={getString('commodity')}>
              <span class="flex items-center gap-4">
                {commodity && <CommodityPicture imageUrl={commodity.imageUrl} isCircular size={64} />}
                <span class="min-w-0">{draft.commodityName.value}</span>
              </span>
            </Fact>
            <Fact label={getString('zorvi_date')}>{draft.displayDate.value}</Fact>
            {draft.truckDetail.value && <Fact label={getString('truck_details')}>{draft.truckDetail.value}</Fact>}
          </dl>
          <SecondaryButton id="changeDetails" title={getString('changeDetails')} onTap={onChange} />
        </div>
      )}
    </section>
  )
}

/**
 * Returns a fragment on purpose: the dotted line becomes a direct child of the list, and
 * last:hidden removes it only below the final row. In a wrapper of its own each line would be a
 * last child, and all of them would vanish.
 */
const Row = ({ label, children }: { label: string; children: ComponentChildren }) => (
  <>
    <div class="flex items-baseline justify-between gap-4 py-2.5">
      <dt class="body2_14ptRegular min-w-0 wrap-anywhere text-ink-soft">{label}</dt>
      <dd class="subTitle2_14ptMedium shrink-0 text-ink">{children}</dd>
    </div>
    <DividerDottedLine class="text-ink-faint last:hidden" />
  </>
)

/** What is taken off, one by one. */
export const ExpensesSummary = ({ draft, onEdit }: Props & { onEdit: () => unknown }) => {
  const { commission, deductions } = draft.totals.value
  // Less than one rupee counts as nothing taken off and brings the invitation to add expenses in
  // place of the table. Breakup uses the same bound for its minus sign.
  if (deductions < 1)
    return (
      <section class="flex flex-col items-center gap-2 p-4">
        <h2 class="subTitle1_16ptBold self-start text-ink">{getString('expenses')}</h2>
        <Empty text={getString('empty_expenses_description')} />
        <p class="body2_14ptRegular mb-2 text-ink-faint">({getString('thisIsOptionalWithBras')})</p>
        <RoundButton
          id="expense_cta"
          size="medium"
          title={getString('expense_cta')}
          icon={<CirclePlus size={20} strokeWidth={1.5} />}
          onTap={onEdit}
        />
      </section>
    )
  // Only a change to existing expenses is reported here; the button of the empty section calls
  // onEdit directly.
  const edit = () => {
    sendEZorviEvent('app_ezorvi_lot_modify_misc_expenses', 'CLICK')
    onEdit()
  }
  // Titles come from the config and amounts from the deductions, matched by index alone, so both
  // lists must keep the same order. An expense with no entry yet still has its row and passes
  // undefined to the formatter. The two commission rows come first, and only for a bill that has a
  // commission.
  return (
    <section class="p-4">
      <div class="flex items-center justify-between gap-4">
        <h2 class="subTitle1_16ptBold text-ink">{getString('expenses')}</h2>
        <Pressable id="edit_expenses" onTap={edit} class="shrink-0 py-1">
          <TextWithIcon
            title={getString('edit1')}
            icon={<Pencil size={16} strokeWidth={1.5} />}
            iconSide="right"
            class="subTitle2_14ptMedium gap-2 text-berry"
          />
        </Pressable>
      </div>
      <p class="caption12ptMedium mt-3 flex justify-between border-line border-b pb-2 text-ink-soft">
        <span>{getString('item').toUpperCase()}</span>
        <span>{getString('total').toUpperCase()}</span>
      </p>
      <dl>
        {draft.hasCommission && (
          <>
            <Row label={getString('your_commission_percentage_%')}>
              {getFormattedAmount(draft.deductions.commissionPercent.value)}%
            </Row>
            <Row label={getString('commission_amount')}>{getFormattedAmountWithRupeeSymbol(commission)}</Row>
          </>
        )}
        {draft.setup.config.expenses.map(({ title }, index) => (
          <Row key={index} label={title}>
            {getFormattedAmountWithRupeeSymbol(draft.deductions.expenses.value[index]?.amount)}
          </Row>
        ))}
      </dl>
    </section>
  )
}

/** How the sum comes about for which the bill stands. */
export const Breakup = ({ draft }: Props) => {
  // All four figures are taken from one reading of the totals, so they belong to the same state of
  // the draft. With goods of 1,000 and deductions of 25 the rows read ₹1,000, -₹25 and ₹975.
  const { packets, commodities, deductions, payable } = draft.totals.value
  // The row for expenses stands even at zero if the bill has a step for them, and otherwise only
  // if something is taken off. Its minus is written separately, as the deductions are a positive
  // number: 25 gives a red -₹25, while 0 gives a plain ₹0.
  return (
    <section class="p-4">
      <h2 class="subTitle1_16ptBold text-ink">{getString('zorvi_breakup')}</h2>
      <dl class="mt-1">
        <Row label={getString('total_packets')}>{getFormattedAmount(packets)}</Row>
        <Row label={getString(draft.isTentative ? 'tentative_commodities_value' : 'total_commodities_value')}>
          {getFormattedAmountWithRupeeSymbol(commodities)}
        </Row>
        {(draft.isExpenseAllowed || deductions > 0) && (
          <Row label={getString('total_expenses_value')}>
            <span class={deductions < 1 ? '' : 'text-red'}>
              {deductions < 1 ? '' : '-'}
              {getFormattedAmountWithRupeeSymbol(deductions)}
            </span>
          </Row>
        )}
        <Row label={getString(draft.isTentative ? 'tentative_payable_amount' : 'total_payable_amount_in_number')}>
          <span class="subTitle1_16ptBold" data-testid="payable">
            {getFormattedAmountWithRupeeSymbol(payable)}
          </span>
        </Row>
      </dl>
    </section>
  )
}
