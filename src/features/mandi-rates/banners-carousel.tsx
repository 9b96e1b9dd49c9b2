import type { BannerModel } from '../../backend/records/banner-model'
import { getDisplayName } from '../../backend/records/localized-string'
import { getString } from '../../texts/localization'
import { Pressable } from '../../ui/buttons/pressable'
import { Carousel } from '../../ui/cards/carousel'
import { NetworkImageView } from '../../ui/pictures/network-image-view'

interface Props {
  banners: readonly BannerModel[]
  onTap: (banner: BannerModel, index: number) => unknown
}

const Content = ({ banner }: { banner: BannerModel }) => (
  <span class="flex size-full gap-3 p-4 text-left" style={{ backgroundColor: banner.cardColor }}>
    <NetworkImageView
      imageUrl={getDisplayName(banner.image)}
      width={104}
      height={104}
      class="self-center rounded bg-white/60"
    />
    <span class="flex min-w-0 flex-1 flex-col">
      <span class="body2_14ptMedium wrap-anywhere" style={{ color: banner.titleColor }}>
        {getDisplayName(banner.title)}
      </span>
      <span class="caption12ptRegular line-clamp-3 mt-1" style={{ color: banner.bodyColor }}>
        {getDisplayName(banner.body)}
      </span>
      <span
        class="caption12ptMedium mt-auto self-end rounded px-3 py-1.5"
        style={{ backgroundColor: banner.buttonColor, color: banner.buttonTextColor }}
      >
        {getString('getNow')}
      </span>
    </span>
  </span>
)

const BannerPage = ({ banner, onTap }: { banner: BannerModel; onTap: () => unknown }) => (
  <div class="min-h-40 px-4 pt-4 pb-2">
    {banner.viewType !== 'NONE' && (
      <Pressable
        id="rate_banner"
        onTap={onTap}
        label={banner.viewType === 'IMAGE' ? getDisplayName(banner.title) : undefined}
        class="block h-40 w-full overflow-hidden rounded-lg shadow-md shadow-shadow"
      >
        {banner.viewType === 'IMAGE' ? (
          <NetworkImageView imageUrl={getDisplayName(banner.image)} class="size-full bg-white" />
        ) : (
          <Content banner={banner} />
        )}
      </Pressable>
    )}
  </div>
)

/** What the operator has to say to those who look at the rates. */
export const BannersCarousel = ({ banners, onTap }: Props) =>
  banners.length > 0 && (
    <Carousel
      secondsPerPage={5}
      pages={banners.map((banner, index) => (
        <BannerPage key={banner.id} banner={banner} onTap={() => onTap(banner, index)} />
      ))}
    />
  )
