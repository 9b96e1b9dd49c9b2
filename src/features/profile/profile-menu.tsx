import type { LucideIcon } from 'lucide-preact'
import { getString, type TextKey } from '../../texts/localization'
import { OptionCard } from '../../ui/cards/option-card'

export interface Option {
  icon: LucideIcon
  title: TextKey
  subtitle?: TextKey
  id: string
  onTap: () => unknown
  /** The operator decides which rows there are, and which are marked as new. */
  isShown?: boolean
  isNew?: boolean
  /** For a switch: whether it is on. */
  isOn?: boolean
}

/** Rows with thin lines between their texts. */
export const ProfileMenu = ({ options }: { options: readonly Option[] }) => (
  <ul class="bg-white">
    {options
      .filter(({ isShown = true }) => isShown)
      .map(({ title, subtitle, isShown: _, ...option }) => (
        <li
          key={option.id}
          class={`relative not-first:before:absolute not-first:before:top-0 not-first:before:right-0 not-first:before:border-line not-first:before:border-t ${subtitle ? 'before:left-20' : 'before:left-14'}`}
        >
          <OptionCard {...option} title={getString(title)} subtitle={subtitle && getString(subtitle)} />
        </li>
      ))}
  </ul>
)
