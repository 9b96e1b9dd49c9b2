import { Pencil } from 'lucide-preact'
import type { ComponentChildren } from 'preact'
import { getString, type TextKey } from '../../texts/localization'
import { RoundButton } from '../../ui/buttons/button'

interface Props {
  label: TextKey
  children: ComponentChildren
  /** With it the fact can be changed. */
  onChange?: (() => unknown) | undefined
  changeId?: string
  changeTitle?: 'change' | 'edit'
}

/** One fact of a payment before it is sent. */
export const FactRow = ({ label, children, onChange, changeId, changeTitle = 'change' }: Props) => (
  <div class="flex items-center justify-between gap-4 px-4 py-2.5">
    <div class="min-w-0">
      <p class="caption12ptRegular text-ink-soft">{getString(label)}</p>
      <div class="subTitle1_16ptMedium mt-1 wrap-anywhere text-ink">{children}</div>
    </div>
    {onChange && (
      <RoundButton
        id={changeId}
        size="medium"
        title={getString(changeTitle)}
        icon={<Pencil size={16} strokeWidth={1.5} />}
        onTap={onChange}
        class="shrink-0 bg-white text-berry"
      />
    )}
  </div>
)
