import { CommodityPlaceholder } from '../../ui/pictures/commodity-placeholder'
import { NetworkImageView } from '../../ui/pictures/network-image-view'

/** The commodity beside its price; its name stands there. */
export const RatedPicture = ({ imageUrl, size }: { imageUrl: string; size: number }) => (
  <NetworkImageView
    imageUrl={imageUrl}
    width={size}
    height={size}
    fit="contain"
    isCircular
    placeholder={<CommodityPlaceholder size={size} />}
  />
)
