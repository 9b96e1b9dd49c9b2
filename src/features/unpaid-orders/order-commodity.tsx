/*
 * Shows the commodity of a new order as a row that can be changed, or, while none is chosen, the
 * controller's favourites with a button for any other. A tap on a favourite and a pick from the
 * search screen both end in `choose`, which stores the commodity in the controller's signal and
 * then tells the parent. Storing it is also what turns the list of favourites into the single row.
 */
import { ArrowRight, Circle, Pencil } from 'lucide-preact'
import { type CommodityPickerModel, getCommodityName } from '../../backend/records/commodity-picker-model'
import { commodityPickerScreenIntent } from '../../navigation/commodity-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { TextButton } from '../../ui/buttons/button'
import { Pressable } from '../../ui/buttons/pressable'
import { CommodityPicture } from '../../ui/pictures/commodity-picture'
import type { NewOrderPaymentController } from './new-order-payment-controller'

const pictureSize = 64

interface Props {
  controller: NewOrderPaymentController
  onChosen: () => unknown
}

/** Of what the new order is: one of those that he deals in, or any other. */
export const OrderCommodity = ({ controller, onChosen }: Props) => {
  // Reading `value` while drawing ties the component to the signal; with `peek` a choice would be
  // stored but the row would not appear.
  const commodity = controller.commodity.value

  const choose = (chosen: CommodityPickerModel) => {
    // Stored before the parent is told, so that `onChosen` already finds the new commodity in the
    // controller.
    controller.commodity.value = chosen
    onChosen()
  }

  const chooseFavourite = (favourite: CommodityPickerModel) => {
    // Only the shortcut sends this event; a commodity found through `search` reaches `choose`
    // without it.
    sendGlobalEvent('app_add_payment_commodities_shortcut', 'CLICK', { commodity: getCommodityName(favourite) })
    choose(favourite)
  }

  const search = async () => {
    // The picker answers with a list, of which only the first entry is used. No answer becomes an
    // empty list, and then `chosen` is undefined.
    const [chosen] = (await commodityPickerScreenIntent(true, 'payments', { preSelectedItem: commodity })) ?? []
    // Leaving the picker without a choice keeps the earlier commodity and does not move the parent
    // on.
    if (chosen) choose(chosen)
  }

  return commodity ? (
    <Pressable
      id="select_commodity"
      onTap={search}
      class="flex w-full items-center gap-4 tight:flex-wrap pr-4 text-left"
    >
      <CommodityPicture imageUrl={commodity.imageUrl} isCircular size={pictureSize} />
      <span class="subTitle1_16ptMedium min-w-0 flex-1 tight:order-last tight:basis-full wrap-anywhere text-ink">
        {getCommodityName(commodity)}
      </span>
      <span role="img" aria-label={getString('change')} class="ml-auto shrink-0 text-berry">
        <Pencil size={20} strokeWidth={1.5} />
      </span>
    </Pressable>
  ) : (
    <div class="mr-4 overflow-hidden rounded-lg border-2 border-green">
      {controller.favourites.map((favourite, index) => (
        <Pressable
          key={favourite.id}
          id={`commodity_${index}`}
          isSelected={false}
          onTap={() => chooseFavourite(favourite)}
          class="flex w-full items-center gap-4 tight:flex-wrap border-b border-line p-3 text-left"
        >
          <Circle size={24} strokeWidth={1.5} class="shrink-0 text-ink-faint" />
          <CommodityPicture imageUrl={favourite.imageUrl} isCircular size={pictureSize} />
          <span class="subTitle1_16ptRegular min-w-0 flex-1 tight:basis-full wrap-anywhere text-ink">
            {getCommodityName(favourite)}
          </span>
        </Pressable>
      ))}
      <p class="body2_14ptRegular px-4 pt-4 text-center whitespace-pre-line text-ink-soft">
        {getString('commodity_underline_text').trim()}
      </p>
      <div class="flex justify-center p-3">
        <TextButton
          id="select_commodity"
          size="large"
          title={getString('other_commodity').toUpperCase()}
          icon={<ArrowRight size={20} />}
          iconSide="right"
          onTap={search}
        />
      </div>
    </div>
  )
}
