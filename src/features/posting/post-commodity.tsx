import type { DSListItemModel } from '../../backend/market/ds-list-item-model'
import { getString } from '../../texts/localization'
import { CommodityPicture } from '../../ui/pictures/commodity-picture'

interface Props {
  post: DSListItemModel
}

/** What a post is about. */
export const PostCommodity = ({ post: { commodityImage, commodityName, variety } }: Props) => (
  <div class="flex items-center gap-4 p-4">
    <CommodityPicture id="iv_commodity" imageUrl={commodityImage} size={64} />
    <div class="min-w-0">
      <p class="caption12ptRegular text-ink-soft">{getString('commodity')}</p>
      <p class="subTitle1_16ptMedium wrap-anywhere text-ink" data-testid="tv_commodity">
        {commodityName}
      </p>
      {variety && (
        <p class="caption12ptMedium wrap-anywhere text-berry" data-testid="tv_variety">
          {variety}
        </p>
      )}
    </div>
  </div>
)
