import { ChevronRight, type LucideIcon } from 'lucide-preact'
import { getString } from '../../texts/localization'
import { Pressable } from '../buttons/pressable'
import { ToggleMark } from '../fields/check-box'

interface Props {
  icon: LucideIcon
  title: string
  /** What the trader gets by it. Without one the row is a plain line of a menu. */
  subtitle?: string | undefined
  id: string
  onTap: () => unknown
  isNew?: boolean | undefined
  /** Something is wrong behind it, and the subtitle says what. */
  isAlert?: boolean | undefined
  /** For a row that switches something: whether it is on. */
  isOn?: boolean | undefined
}

export const NewTag = () => (
  <span
    class="caption12ptBold ml-2 inline-block rounded-full bg-red px-2 align-middle text-white"
    data-testid="btnNewTag"
  >
    {getString('textNew')}
  </span>
)

/** A row of a menu, such as the profile: tapped as a whole, it opens or switches something. */
export const OptionCard = ({ icon: Icon, title, subtitle, id, onTap, isNew, isAlert, isOn }: Props) => (
  <Pressable id={id} onTap={onTap} isOn={isOn} class="flex w-full items-center gap-4 px-4 py-3 text-left">
    {subtitle ? (
      <span
        class={`flex size-12 shrink-0 items-center justify-center rounded-full ${isAlert ? 'bg-red-soft text-red' : 'bg-green-soft text-green-dark'}`}
      >
        <Icon size={24} strokeWidth={1.5} />
      </span>
    ) : (
      <Icon size={24} strokeWidth={1.5} class="my-1 shrink-0 text-green-dark" />
    )}
    <span class="min-w-0 flex-1">
      <span class={`block text-ink ${subtitle ? 'subTitle1_16ptMedium' : 'subTitle1_16ptRegular'}`}>
        {title}
        {isNew && <NewTag />}
      </span>
      {subtitle && (
        <span class={`caption12ptRegular mt-0.5 block ${isAlert ? 'text-red' : 'text-ink-soft'}`}>{subtitle}</span>
      )}
    </span>
    {isOn === undefined ? (
      <ChevronRight size={24} strokeWidth={1.5} class="shrink-0 text-ink-soft" />
    ) : (
      <ToggleMark isSelected={isOn} />
    )}
  </Pressable>
)
