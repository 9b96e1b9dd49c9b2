/*
 * Holds the table of roles a trader can choose from, and draws one of them as a card with a radio
 * mark, a picture and a name. The card knows nothing of the others: whoever shows the list says
 * which one is selected and handles the tap.
 */
import type { ComponentType } from 'preact'
import type { RoleEnum } from '../../core/app-preferences'
import { getString, type TextKey } from '../../texts/localization'
import { Pressable } from '../buttons/pressable'
import { RadioMark } from '../fields/check-box'
import type { PictureProps } from '../pictures/drawing'
import { CommissionAgentPicture, FarmerPicture, LoaderPicture } from '../pictures/trader-pictures'

/** What somebody does in the market. A farmer supplies what he grows himself. */
export interface ZorviAppRole {
  type: RoleEnum
  /**
   * Tells the farmer from the supplier, since both have the type `la`; comparing `type` alone
   * would take them for the same role.
   */
  isFarmer: boolean
  label: TextKey
  /**
   * Written with a capital because JSX takes a lower-case name for an HTML element.
   */
  Picture: ComponentType<PictureProps>
}

const role = (type: RoleEnum, isFarmer: boolean, label: TextKey, Picture: ZorviAppRole['Picture']): ZorviAppRole => ({
  type,
  isFarmer,
  label,
  Picture,
})

/**
 * Holds text keys and not the texts, so a name is looked up when a card is drawn and not when this
 * table is built.
 */
export const zorviAppRoles = {
  agent: role('ca', false, 'labelUserTypeSelectionCA', CommissionAgentPicture),
  supplier: role('la', false, 'labelUserTypeSelectionLA', LoaderPicture),
  farmer: role('la', true, 'labelUserTypeSelectionFarmer', FarmerPicture),
}

interface Props {
  role: ZorviAppRole
  /**
   * Also decides whether the card can look faded: the `disabled:` styles stand only in the
   * unselected look, so the chosen role keeps its colours where it can't be changed.
   */
  isSelected: boolean
  /** False where the role can't be changed. */
  isEnabled?: boolean
  id: string
  onTap: () => unknown
}

/** One of the roles among which a trader chooses. */
export const RoleCard = ({ role: { label, Picture }, isSelected, isEnabled = true, id, onTap }: Props) => (
  <Pressable
    id={id}
    onTap={onTap}
    isSelected={isSelected}
    isEnabled={isEnabled}
    class={`flex min-h-24 w-full items-center gap-4 tight:flex-wrap rounded-lg border p-4 text-left ${isSelected ? 'border-green bg-green-soft shadow-md shadow-shadow' : 'border-line-strong bg-white disabled:opacity-50 disabled:grayscale'}`}
  >
    <RadioMark isSelected={isSelected} />
    <Picture size={64} />
    <span class={`min-w-0 flex-1 tight:basis-full text-ink ${isSelected ? 'h4_20ptMedium' : 'h4_20ptRegular'}`}>
      {getString(label)}
    </span>
  </Pressable>
)
