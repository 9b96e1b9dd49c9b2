/*
 * Draws the offer to install an update, with words and picture from the back end. The button is
 * drawn even if the back end sends none, and then takes its title from the app's own strings.
 * Whether the card is seen at all isn't decided here but by `whileUpdateWaits`, which wraps it in
 * the list of cards.
 */
import { recordReader } from '../../../backend/records/fields'
import { completeFlexibleUpdate } from '../../../platform/app-update'
import { getString } from '../../../texts/localization'
import { PrimaryButton } from '../../../ui/buttons/button'
import { bandColor, CardHead, CardPicture } from './card-elements'
import { button, type CardProps, picture, wording } from './card-records'
import { online, sendActionEvent } from './run-action'

export const readInAppUpdate = recordReader({
  title: wording('title'),
  subtitle: wording('sub_title'),
  image: picture('image'),
  button,
})

type Props = CardProps<ReturnType<typeof readInAppUpdate>>

/** Says that a newer version lies on the phone, and installs it. */
export const InAppUpdateCard = ({ header: { background }, content: { title, subtitle, image, button } }: Props) => (
  <section class="my-2 px-4 pt-7 pb-4 text-ink" style={{ backgroundColor: background && bandColor(background) }}>
    <CardHead title={title} subtitle={subtitle} image={image} />
    <PrimaryButton
      id="install_update"
      title={button?.title.text || getString('in_app_update_button_text')}
      titleColor={button?.title.color}
      icon={button && <CardPicture of={button.icon} />}
      iconSide="right"
      onTap={() =>
        online(() => {
          // Told before the installation starts. The action's route isn't followed, as this button
          // does nothing but install.
          sendActionEvent(button?.action)
          completeFlexibleUpdate()
        })
      }
    />
  </section>
)
