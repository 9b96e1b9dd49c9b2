import type { BannerEnum } from '../../backend/records/banner-model'
import { Pressable } from '../buttons/pressable'
import { NetworkImageView } from '../pictures/network-image-view'

type Color = string | undefined

/** What the operator promotes, in the trader's language. */
export interface Banner {
  viewType: BannerEnum
  image: string
  title: string
  body: string
  /** Only a label: the whole banner takes the tap. */
  button: string
  cardColor: Color
  titleColor: Color
  bodyColor: Color
  buttonColor: Color
  buttonTextColor: Color
}

const Content = ({ banner }: { banner: Banner }) => (
  <span class="flex w-full gap-3 bg-white p-4 text-left text-ink" style={{ backgroundColor: banner.cardColor }}>
    <NetworkImageView imageUrl={banner.image} width={104} height={104} class="self-center rounded bg-white/60" />
    <span class="flex min-w-0 flex-1 flex-col">
      <span class="body2_14ptMedium wrap-anywhere" style={{ color: banner.titleColor }}>
        {banner.title}
      </span>
      <span class="caption12ptRegular line-clamp-3 mt-1" style={{ color: banner.bodyColor }}>
        {banner.body}
      </span>
      {banner.button && (
        <span
          class="caption12ptMedium mt-auto self-end rounded bg-white px-3 py-1.5"
          style={{ backgroundColor: banner.buttonColor, color: banner.buttonTextColor }}
        >
          {banner.button}
        </span>
      )}
    </span>
  </span>
)

interface Props {
  banner: Banner
  id: string
  onTap: (() => unknown) | undefined
}

/** A page of a carousel with one banner; one that only a newer app can draw leaves it empty. */
export const BannerPage = ({ banner, id, onTap }: Props) => (
  <div class="flex h-full min-h-44 px-4 pt-4 pb-2">
    {banner.viewType !== 'NONE' && (
      <Pressable
        id={id}
        onTap={onTap}
        label={banner.viewType === 'IMAGE' ? banner.title : undefined}
        class="flex min-h-40 w-full overflow-hidden rounded-lg shadow-md shadow-shadow"
      >
        {banner.viewType === 'IMAGE' ? (
          <NetworkImageView imageUrl={banner.image} class="w-full self-stretch bg-white" />
        ) : (
          <Content banner={banner} />
        )}
      </Pressable>
    )}
  </div>
)
