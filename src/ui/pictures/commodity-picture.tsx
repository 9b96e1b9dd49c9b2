import { type CommodityPickerModel, getCommodityName } from '../../backend/records/commodity-picker-model'
import { CommodityPlaceholder } from './commodity-placeholder'
import { NetworkImageView } from './network-image-view'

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
