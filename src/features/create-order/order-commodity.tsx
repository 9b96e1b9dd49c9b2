import { CirclePlus, Pencil } from 'lucide-preact'
import { type CommodityPickerModel, getCommodityName } from '../../backend/records/commodity-picker-model'
import { commodityPickerScreenIntent } from '../../navigation/commodity-intents'
import { getString } from '../../texts/localization'
import { NetworkImageView } from '../../ui/network-image-view'
import { CommodityPlaceholder } from '../../ui/pictures/commodity-placeholder'
import { TextViewWithIcon } from '../../ui/text-with-icon'
import type { CreateOrderBloc } from './create-order-bloc'

/** Lets the trader choose another commodity. `screen` is the step's name in the events. */
export async function selectCommodity(bloc: CreateOrderBloc, screen: 'new_order' | 'edit_order') {
  const [chosen] = (await commodityPickerScreenIntent(true, screen, { preSelectedItem: bloc.commodity.peek() })) ?? []
  if (chosen) bloc.chooseCommodity(chosen)
}

export const ChangeCommodity = ({ isChosen = true }) => {
  const Icon = isChosen ? Pencil : CirclePlus
  return (
    <TextViewWithIcon
      title={getString(isChosen ? 'txtChangeCommodity' : 'labelAddCommodity')}
      icon={<Icon size={16} strokeWidth={1.5} class="shrink-0" />}
      class="subTitle2_14ptMedium gap-2 text-right text-berry"
    />
  )
}

export const CommodityPicture = ({ commodity, size }: { commodity: CommodityPickerModel; size: number }) => (
  <NetworkImageView
    imageUrl={commodity.imageUrl}
    width={size}
    height={size}
    fit="contain"
    isCircular
    label={getCommodityName(commodity)}
    placeholder={<CommodityPlaceholder size={size} />}
  />
)
