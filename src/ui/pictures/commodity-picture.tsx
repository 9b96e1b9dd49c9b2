/*
 * Shows a crop's picture as a square through NetworkImageView, with a drawn placeholder of the
 * same size while the address is missing, still loading or failed.
 */
import { CommodityPlaceholder } from './commodity-placeholder'
import { NetworkImageView, type PictureSettings } from './network-image-view'

interface Props extends Pick<PictureSettings, 'id' | 'fit' | 'isCircular' | 'class'> {
  imageUrl: string | null | undefined
  size: number
}

/** A crop. Its name always stands beside it. */
export const CommodityPicture = ({ size, fit = 'contain', ...picture }: Props) => (
  <NetworkImageView
    {...picture}
    width={size}
    height={size}
    fit={fit}
    placeholder={<CommodityPlaceholder size={size} />}
  />
)
