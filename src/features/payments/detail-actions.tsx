import type { LucideIcon } from 'lucide-preact'
import type { ComponentChildren } from 'preact'
import { toColor } from '../../core/colors'
import { getString, type TextKey } from '../../texts/localization'
import { Pressable } from '../../ui/buttons/pressable'
import { DividerDottedLine } from '../../ui/cards/divider'
import { NetworkImageView } from '../../ui/pictures/network-image-view'

interface Props {
  title: TextKey
  isUpperCase?: boolean
  icon: LucideIcon
  /** The operator's own picture and colour, where he has set them. */
  iconUrl?: string
  color: string
  id?: string
  onTap: () => unknown
}

/** One thing that can be done from a card of a payment. */
export const DetailAction = ({ title, isUpperCase, icon: Icon, iconUrl, color, id, onTap }: Props) => {
  const text = getString(title)
  return (
    <Pressable id={id} onTap={onTap} class="py-4">
      <span class="subTitle2_14ptBold flex items-center gap-2" style={{ color: toColor(color, 'var(--color-berry)') }}>
        {isUpperCase ? text.toUpperCase() : text}
        <NetworkImageView imageUrl={iconUrl} width={16} height={16} fit="contain" placeholder={<Icon size={16} />} />
      </span>
    </Pressable>
  )
}

/** The foot of a card: one action in the middle, two at the ends. */
export const DetailActions = ({ children }: { children: ComponentChildren }) => (
  <div>
    <DividerDottedLine />
    <div class="flex justify-between gap-2 [&>:only-child]:mx-auto">{children}</div>
  </div>
)

/** The strip above each part of a payment. */
export const SectionTitle = ({ title }: { title: TextKey }) => (
  <h2 class="subTitle1_16ptBold bg-ground px-4 py-3 text-ink">{getString(title)}</h2>
)
