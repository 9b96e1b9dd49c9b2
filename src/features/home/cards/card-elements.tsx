import type { ComponentChildren } from 'preact'
import { toColor } from '../../../core/colors'
import { Pressable } from '../../../ui/buttons/pressable'
import { getMediaType } from '../../../ui/pictures/media-type'
import { getSize } from '../../../ui/pictures/size'
import { UniversalMediaView } from '../../../ui/pictures/universal-media-view'
import type { LinkRow, Picture, ServerAction, Wording } from './card-records'
import { runAction } from './run-action'

interface WordsProps {
  of: Wording
  /** With the colour that stands where the back end names none. */
  class: string
  as?: 'span' | 'p' | 'h2'
}

export const Words = ({ of: { text, color }, class: look, as: Tag = 'span' }: WordsProps) =>
  text && (
    <Tag class={`wrap-anywhere ${look}`} style={{ color }}>
      {text}
    </Tag>
  )

interface PictureProps {
  of: Picture
  class?: string
  label?: string | undefined
}

/** Its place is kept free from the start where the back end has said how large it is. */
export const CardPicture = ({ of: { address, type, width, height }, class: look = '', label = '' }: PictureProps) => {
  const media = getMediaType(address, type)
  if (media === 'ERROR') return null
  const isStill = media === 'NETWORK_IMAGE' || media === 'NETWORK_SVG'
  if (isStill && !(width && height))
    return <img src={address} alt={label} class={`max-w-full shrink-0 ${look}`} style={getSize(width, height)} />
  return (
    <span
      class={`block max-w-full shrink-0 ${look}`}
      style={{ width: `${width ?? 480}px`, aspectRatio: `${width ?? 16} / ${height ?? 9}` }}
    >
      <UniversalMediaView
        imagePath={address}
        mediaTypeEnum={type}
        label={label}
        class="size-full"
        errorView={<span class="bg-ground" />}
      />
    </span>
  )
}

interface HeadProps {
  title: Wording
  subtitle: Wording
  image: Picture
}

/** What a card is about, beside its picture. */
export const CardHead = ({ title, subtitle, image }: HeadProps) => (
  <div class="mb-6 flex items-center gap-4">
    <div class="min-w-0 flex-1">
      <Words of={title} as="h2" class="h4_20ptBold" />
      <Words of={subtitle} as="p" class="subTitle2_14ptRegular mt-2" />
    </div>
    <CardPicture of={image} />
  </div>
)

interface TappableProps {
  action: ServerAction | undefined
  run?: typeof runAction
  /** What a screen reader says where the content holds no text. */
  label?: string | undefined
  class?: string
  children: ComponentChildren
}

/** A card, or a part of one, that leads where the back end says. Without that it is only there to be read. */
export const Tappable = ({ action, run = runAction, label, class: look = '', children }: TappableProps) =>
  action ? (
    <Pressable id={action.route} label={label} onTap={() => run(action)} class={look}>
      {children}
    </Pressable>
  ) : (
    <div class={look}>{children}</div>
  )

interface LinkProps {
  of: LinkRow
  /** Instead of the one that the back end names. */
  color?: string | undefined
  run?: typeof runAction
}

/** The line at the foot of a card that leads on. */
export const CardLink = ({ of: { title, icon, action }, color = title.color, run }: LinkProps) => (
  <Tappable action={action} run={run} class="-mx-2 mt-2 flex items-center gap-2 p-2 text-left text-green-dark">
    <Words of={{ ...title, color }} class="body2_14ptMedium" />
    <CardPicture of={icon} />
  </Tappable>
)

/** The ground of a card that is as wide as the page. */
export const bandColor = (background: string) => toColor(background, '#e7f6eccc')
