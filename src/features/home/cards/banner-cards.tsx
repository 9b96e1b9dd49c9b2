import { recordReader } from '../../../backend/records/fields'
import { CardPicture, Tappable, Words } from './card-elements'
import { action, button, type CardProps, color, picture, wording } from './card-records'

export const readImageCard = recordReader({ image: picture('image'), action })

/** One picture that says everything itself. */
export const ImageCard = ({
  header: { title },
  content: { image, action },
}: CardProps<ReturnType<typeof readImageCard>>) => (
  <Tappable
    action={action}
    label={title.text}
    class="mx-auto my-2 block w-fit max-w-[calc(100%-32px)] overflow-hidden rounded-lg shadow-md shadow-shadow"
  >
    <CardPicture of={image} label={action ? '' : title.text} />
  </Tappable>
)

export const readCustomBanner = recordReader({
  title: wording('title'),
  subtitle: wording('sub_title'),
  topColor: color('card_top_color'),
  bottomColor: color('card_bottom_color'),
  image: picture('image'),
  action,
  button,
})

/** An invitation to do something, in two bands of colour with a picture over both. */
export const CustomBannerCard = ({ content }: CardProps<ReturnType<typeof readCustomBanner>>) => {
  const { title, subtitle, topColor, bottomColor, image, action, button } = content
  return (
    <Tappable
      action={action}
      class="relative mx-4 my-2 block w-[calc(100%-32px)] overflow-hidden rounded-lg bg-green text-left text-white shadow-md shadow-shadow"
    >
      <span class="flex flex-col gap-1 py-4 pr-26 pl-4" style={{ backgroundColor: topColor }}>
        <Words of={title} class="h4_20ptBold" />
        <Words of={subtitle} class="caption12ptRegular" />
      </span>
      <span class="block bg-green-dark py-3 pr-26 pl-4" style={{ backgroundColor: bottomColor }}>
        {button && (
          <span
            class="inline-block rounded-full bg-white px-3 py-2 shadow-sm shadow-shadow"
            style={{ backgroundColor: button.background }}
          >
            <Words of={button.title} class="subTitle2_14ptMedium text-green-dark" />
          </span>
        )}
      </span>
      <CardPicture of={image} class="absolute right-0 bottom-0 overflow-hidden rounded-lg" />
    </Tappable>
  )
}
