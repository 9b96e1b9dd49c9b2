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
  /** Without it the banner is only there to be read. */
  onTap: (() => unknown) | undefined
}

const frame = 'flex min-h-40 w-full overflow-hidden rounded-lg shadow-md shadow-shadow'

/** A page of a carousel with one banner; one that only a newer app can draw leaves it empty. */
export const BannerPage = ({ banner, id, onTap }: Props) => {
  const isImage = banner.viewType === 'IMAGE'
  const name = isImage ? banner.title : undefined
  const view = isImage ? (
    <NetworkImageView imageUrl={banner.image} label={onTap ? '' : name} class="w-full self-stretch bg-white" />
  ) : (
    <Content banner={banner} />
  )
  return (
    <div class="flex h-full min-h-44 px-4 pt-4 pb-2">
      {banner.viewType !== 'NONE' &&
        (onTap ? (
          <Pressable id={id} onTap={onTap} label={name} class={frame}>
            {view}
          </Pressable>
        ) : (
          <div class={frame}>{view}</div>
        ))}
    </div>
  )
}
