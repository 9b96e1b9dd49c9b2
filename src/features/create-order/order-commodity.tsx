/*
 * Opens the commodity picker for an order and draws the label that invites the trader to use it,
 * with a pencil once something is chosen and a plus before.
 */
import { CirclePlus, Pencil } from 'lucide-preact'
import { commodityPickerScreenIntent } from '../../navigation/commodity-intents'
import { getString } from '../../texts/localization'
import { TextWithIcon } from '../../ui/cards/text-with-icon'
import type { CreateOrderController } from './create-order-controller'

/** Lets the trader choose another commodity. `screen` is the step's name in the events. */
export async function selectCommodity(controller: CreateOrderController, screen: 'new_order' | 'edit_order') {
  // The picker answers with a list, of which only the first entry counts. Without an answer, or
  // with an empty list, `chosen` is undefined and the controller keeps the commodity it had.
  const [chosen] =
    (await commodityPickerScreenIntent(true, screen, { preSelectedItem: controller.commodity.peek() })) ?? []
  if (chosen) controller.chooseCommodity(chosen)
}

export const ChangeCommodity = ({ isChosen = true }) => {
  const Icon = isChosen ? Pencil : CirclePlus
  return (
    <TextWithIcon
      title={getString(isChosen ? 'txtChangeCommodity' : 'labelAddCommodity')}
      icon={<Icon size={16} strokeWidth={1.5} class="shrink-0" />}
      class="subTitle2_14ptMedium gap-2 text-right text-berry"
    />
  )
}
