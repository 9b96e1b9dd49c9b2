/*
 * Reads a card of testimonials from the back end's map and draws them as a row that scrolls
 * sideways. `readFeedback` builds the content from a scroll event and the rows of `items`, and the
 * components take their props from the readers' return types, so a new field starts in a reader.
 * `FeedbackCard` draws one `Testimonial` for each row and holds a flag, so that scrolling sends
 * the event once for as long as the card stays mounted.
 */
import { Component } from 'preact'
import { inside, recordReader, rows, text, unlessEmpty } from '../../../backend/records/fields'
import { getMapCheckedMap } from '../../../core/json-readers'
import { sendGlobalEvent } from '../../../platform/analytics'
import { DividerDottedLine } from '../../../ui/cards/divider'
import { CardPicture, Words } from './card-elements'
import { type CardProps, picture, wording } from './card-records'

/**
 * The keys are the names that the components use, the strings those in the back end's map. A field
 * renamed by the back end is changed here alone.
 */
const readTestimonial = recordReader({
  quoteMark: picture('quote_image'),
  review: wording('review'),
  image: picture('image'),
  star: picture('star_image'),
  rating: wording('rating'),
  locationMark: picture('location_image'),
  location: wording('location'),
  name: wording('name'),
  roleMark: picture('role_image'),
  role: wording('role'),
})

const readScrollEvent = unlessEmpty(
  recordReader({ event: text('event'), eventMap: (map) => getMapCheckedMap(map, 'event_value_map') }),
)

/**
 * The result can be undefined, which `Props` rules out with `NonNullable`: `drawCards` draws the
 * card only when there is content.
 */
export const readFeedback = unlessEmpty(
  recordReader({ scrollEvent: inside('scroll_event', readScrollEvent), testimonials: rows('items', readTestimonial) }),
)

/**
 * The badge with the star hangs on the rating's text. Without that text the star is left out too,
 * so that it doesn't stand alone below the picture.
 */
const Testimonial = (said: ReturnType<typeof readTestimonial>) => (
  <figure class="flex h-full flex-col rounded-lg bg-white p-4 shadow-md shadow-shadow">
    <CardPicture of={said.quoteMark} />
    <blockquote class="my-4 flex-1">
      <Words of={said.review} as="p" class="body1_16ptRegular text-ink" />
    </blockquote>
    <DividerDottedLine kind="dashes" class="text-black/56" />
    <figcaption class="mt-4 flex items-center gap-4">
      <span class="relative flex shrink-0 flex-col items-center pb-3">
        <CardPicture of={said.image} class="overflow-hidden rounded-full" />
        {said.rating.text && (
          <span class="absolute bottom-0 flex items-center gap-1 rounded-xl border border-amber-dark bg-white px-2 whitespace-nowrap">
            <CardPicture of={said.star} />
            <Words of={said.rating} class="caption12ptBold text-ink" />
          </span>
        )}
      </span>
      <span class="flex min-w-0 flex-col">
        <span class="flex items-center gap-1">
          <CardPicture of={said.locationMark} />
          <Words of={said.location} class="caption12ptRegular text-ink-soft" />
        </span>
        <Words of={said.name} class="subTitle1_16ptMedium mt-1 mb-2 text-ink" />
        <span class="flex items-center gap-2">
          <CardPicture of={said.roleMark} />
          <Words of={said.role} class="subTitle2_14ptMedium text-berry" />
        </span>
      </span>
    </figcaption>
  </figure>
)

type Props = CardProps<NonNullable<ReturnType<typeof readFeedback>>>

/** What other traders say of the app. That somebody looks further than the first is told once. */
export class FeedbackCard extends Component<Props> {
  /**
   * A plain field and no state, since nothing drawn depends on it and a change needs no new
   * render. It goes with the component, so a card that is mounted anew can tell again.
   */
  private isScrollTold = false

  /**
   * An arrow function, so that `this` is still the card when the list calls it as a bare handler.
   */
  private readonly tellScroll = () => {
    const { scrollEvent } = this.props.content
    // One swipe fires many scroll events, and without the flag each would be sent. Where no event
    // is named the flag stays down, so one that comes with later props can still be told.
    if (this.isScrollTold || !scrollEvent?.event) return
    this.isScrollTold = true
    sendGlobalEvent(scrollEvent.event, 'SCROLL', { ...scrollEvent.eventMap })
  }

  override render({ header: { title }, content: { testimonials } }: Props) {
    // Without this the heading would stand over an empty row.
    if (testimonials.length === 0) return null
    return (
      <section class="py-4">
        <Words of={title} as="h2" class="subTitle1_16ptBold px-4 text-ink" />
        {/* biome-ignore lint/a11y/noNoninteractiveTabindex: without it a keyboard can't scroll what holds no button. */}
        <ul class="flex gap-4 overflow-x-auto px-4 py-4 [scrollbar-width:none]" tabIndex={0} onScroll={this.tellScroll}>
          {testimonials.map((testimonial, index) => (
            <li key={index} class="w-4/5 shrink-0">
              <Testimonial {...testimonial} />
            </li>
          ))}
        </ul>
      </section>
    )
  }
}
