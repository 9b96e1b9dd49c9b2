import { RadioMark } from '../../ui/check-box'
import { CustomInkWell } from '../../ui/custom-ink-well'

interface Props {
  title: string
  isSelected: boolean
  onTap: () => void
  id: string
}

/** One of two answers, of which a second tap takes back the chosen one. */
export const PaymentDueCardWidget = ({ title, isSelected, onTap, id }: Props) => (
  <CustomInkWell
    id={id}
    onTap={onTap}
    class={`flex min-w-0 flex-1 items-center gap-2 rounded px-3 py-3 text-left text-ink ${
      isSelected ? 'subTitle2_14ptMedium ring-2 ring-green' : 'subTitle2_14ptRegular ring-1 ring-line-strong'
    }`}
  >
    <RadioMark isSelected={isSelected} />
    <span class="min-w-0">{title}</span>
  </CustomInkWell>
)
