/*
 * Draws a switch for WhatsApp messages with a picture and a line of explanation. The words come
 * from the back end, while the state of the switch and its changes belong to a
 * `WhatsAppController`, which the card creates and otherwise only reads.
 */
import { Component } from 'preact'
import { recordReader, text } from '../../../backend/records/fields'
import { Toggle } from '../../../ui/fields/check-box'
import { CardPicture } from './card-elements'
import { type CardProps, picture } from './card-records'
import { WhatsAppController } from './whatsapp-controller'

export const readWhatsAppConsent = recordReader({
  title: text('title'),
  subtitle: text('sub_title'),
  image: picture('image'),
})

type Props = CardProps<ReturnType<typeof readWhatsAppConsent>>

/** Asks the trader whether he wants messages on WhatsApp. */
export class WhatsAppConsentCard extends Component<Props> {
  /**
   * Made once with the component and kept through its renders; a new one in each render would
   * forget a change that is still being saved.
   */
  private readonly controller = new WhatsAppController()

  override render({ content: { title, subtitle, image } }: Props) {
    // `changeState` is handed on without its controller, so it must work when called as a bare
    // function.
    const { isOn, changeState } = this.controller
    return (
      <section class="mx-4 my-2 flex items-start gap-3 rounded-lg border-[1.5px] border-green bg-white px-4 py-2 shadow-sm shadow-shadow">
        <CardPicture of={image} class="mt-2" />
        <div class="min-w-0 flex-1 pb-2">
          <Toggle
            id="whatsapp_consent"
            title={title}
            isSelected={isOn.value}
            onChanged={changeState}
            class="subTitle2_14ptMedium text-ink"
          />
          <p class="caption12ptMedium text-ink-soft">{subtitle}</p>
        </div>
      </section>
    )
  }
}
