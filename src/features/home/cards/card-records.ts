import { type Field, inside, recordReader, text, unlessEmpty } from '../../../backend/records/fields'
import { toColor } from '../../../core/colors'
import { getMapCheckedDouble, getMapCheckedMap } from '../../../core/json-readers'

/** A colour of the back end's; without a readable one the card's own stands. */
export const color =
  (key: string): Field<string | undefined> =>
  (map) =>
    toColor(text(key)(map), '') || undefined

export interface Wording {
  text: string
  color: string | undefined
}

/** A text, and beside it the colour in which it is written. */
export const wording = (key: string, absent = ''): Field<Wording> =>
  recordReader({ text: text(key, absent), color: color(`${key}_color`) })

/** In pixels; a picture of which nothing is said keeps its own size. */
const size =
  (key: string): Field<number | undefined> =>
  (map) => {
    const pixels = getMapCheckedDouble(map, key)
    return pixels > 0 ? pixels : undefined
  }

export type Picture = ReturnType<ReturnType<typeof picture>>

/** A picture, drawing, animation or film. */
export const picture = (key: string) =>
  recordReader({
    address: text(key),
    type: text(`${key}_type`),
    width: size(`${key}_width`),
    height: size(`${key}_height`),
  })

export type ServerAction = NonNullable<ReturnType<typeof readAction>>

const readAction = unlessEmpty(
  recordReader({
    event: text('event'),
    eventMap: (map) => getMapCheckedMap(map, 'event_value_map'),
    /** The name of a screen, as links have it, and the id that goes with it. */
    route: text('route'),
    value: text('value'),
  }),
)

/** What a tap does. */
export const action = inside('action', readAction)

export type ServerButton = NonNullable<ReturnType<typeof button>>

export const button = inside(
  'button',
  unlessEmpty(
    recordReader({
      title: wording('btn_text'),
      background: color('btn_bg_color'),
      icon: picture('btn_image'),
      action,
    }),
  ),
)

export type LinkRow = NonNullable<ReturnType<typeof linkRow>>

/** A line of text at the foot of a card that leads on. */
export const linkRow = inside(
  'other',
  unlessEmpty(recordReader({ title: wording('text'), icon: picture('image'), action })),
)

export type CardHeader = ReturnType<typeof readCardHeader>

/** What stands on a card itself, whatever its kind. */
export const readCardHeader = recordReader({
  title: wording('title'),
  subtitle: wording('sub_title'),
  /** As it was sent: one that can't be read isn't the same as none. */
  background: text('bg_color'),
})

export interface CardProps<Content> {
  header: CardHeader
  content: Content
}
