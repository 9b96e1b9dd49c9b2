import type { CommodityPickerModel } from '../../backend/records/commodity-picker-model'
import { CommodityPlaceholder } from './commodity-placeholder'
import { NetworkImageView } from './network-image-view'

/** It always stands beside the commodity's name. */
export const CommodityPicture = ({ commodity, size }: { commodity: CommodityPickerModel; size: number }) => (
  <NetworkImageView
    imageUrl={commodity.imageUrl}
    width={size}
    height={size}
    fit="contain"
    isCircular
    placeholder={<CommodityPlaceholder size={size} />}
  />
)
