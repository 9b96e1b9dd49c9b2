/*
 * Draws a row with a title and an action, and below them whatever has been chosen, handed in as
 * children. The children decide both the icon and whether there is a lower part, so a caller
 * passes none until something is chosen. The two smaller components are meant as such children and
 * stretch to fill the row's flex container.
 */
import { CirclePlus, Pencil } from 'lucide-preact'
import type { ComponentChildren } from 'preact'
import { type CommodityPickerModel, getCommodityName } from '../../backend/records/commodity-picker-model'
import { getCityName, getStateName } from '../../backend/records/district'
import type { LocationModel } from '../../backend/records/location-model'
import { Pressable } from '../buttons/pressable'
import { CommodityPicture } from '../pictures/commodity-picture'
import { ClearButton } from './clear-button'

interface Props {
  title: string
  /** What a tap does now, such as "Change Location". */
  action: string
  onTap: () => unknown
  id: string
  /** What has been chosen. */
  children?: ComponentChildren
}

/** Something that is chosen on a screen of its own. */
export const ChoiceRow = ({ title, action, onTap, id, children }: Props) => {
  // An element counts as a choice even if it draws nothing, so a caller must pass `undefined`,
  // `null` or `false` to get the plus sign.
  const Icon = children ? Pencil : CirclePlus
  return (
    <section class="border-line border-b py-4">
      <Pressable id={id} onTap={onTap} class="flex w-full items-center justify-between gap-4 text-left">
        <span class="subTitle1_16ptMedium text-ink">{title}</span>
        <span class="subTitle2_14ptMedium flex items-center gap-1.5 text-green-dark">
          <Icon size={16} class="shrink-0" />
          {action}
        </span>
      </Pressable>
      {children && <div class="mt-4 flex items-center gap-4">{children}</div>}
    </section>
  )
}

interface CommodityProps {
  commodity: CommodityPickerModel
  onTap: () => unknown
  onRemove: () => void
}

/**
 * The two buttons are siblings in a fragment, not one inside the other, so a tap on the remove
 * button does not also run `onTap`.
 */
export const ChosenCommodity = ({ commodity, onTap, onRemove }: CommodityProps) => (
  <>
    <ClearButton id="remove_commodity" of={getCommodityName(commodity)} onTap={onRemove} />
    <Pressable onTap={onTap} class="flex min-w-0 flex-1 items-center gap-4 text-left">
      <CommodityPicture imageUrl={commodity.imageUrl} size={64} fit="cover" isCircular />
      <span class="subTitle1_16ptRegular wrap-anywhere text-ink">{getCommodityName(commodity)}</span>
    </Pressable>
  </>
)

export const ChosenPlace = ({ location }: { location: LocationModel }) => (
  <span class="min-w-0 flex-1" data-testid="chosen_location">
    <span class="subTitle1_16ptRegular block text-ink">{getCityName(location)}</span>
    <span class="caption12ptRegular block text-ink-soft">{getStateName(location).trim()}</span>
  </span>
)
