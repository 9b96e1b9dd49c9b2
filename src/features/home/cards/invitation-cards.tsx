/*
 * Draws two cards that ask the trader to bring others to the app, one with a link that leads on,
 * the other with a picture to send along. Both get their common fields from `texts` and their
 * button from `ShareButton`, which checks the connection, sends the button's event and then runs
 * the share it was given. `withSharing` stands between the tap and the sharing code, which it
 * loads on demand.
 */
import { recordReader, text } from '../../../backend/records/fields'
import { fetchCode } from '../../../navigation/fetch-code'
import { openDeepLink } from '../../../navigation/linked-screens'
import { PrimaryButton } from '../../../ui/buttons/button'
import { bandColor, CardHead, CardLink, CardPicture, Words } from './card-elements'
import { button, type CardProps, linkRow, picture, type ServerAction, type ServerButton, wording } from './card-records'
import { online, sendActionEvent } from './run-action'

/**
 * Spread into both readers, so a field added here reaches both cards.
 */
const texts = {
  title: wording('title'),
  subtitle: wording('sub_title'),
  image: picture('image'),
  shareMessage: text('share_message'),
  button,
}

export const readReferral = recordReader({ ...texts, other: linkRow })
/**
 * Read as text and not as a picture, because it is handed on to be shared and isn't drawn on the
 * card.
 */
export const readInvitation = recordReader({ ...texts, shareImage: text('share_image') })

/** What shares is fetched with the first tap. */
const withSharing = async (share: (sharing: typeof import('./sharing')) => unknown) => {
  // The dynamic import keeps the sharing code out of what the home tab loads at first; the `typeof
  // import` above is a type and loads nothing. When the fetch brings nothing, the share is
  // skipped.
  const sharing = await fetchCode(() => import('./sharing'))
  if (sharing) await share(sharing)
}

/**
 * Without a button from the back end nothing is drawn, and the card can't be shared.
 */
const ShareButton = ({ button, share }: { button: ServerButton | undefined; share: () => unknown }) =>
  button && (
    <PrimaryButton
      id="share"
      title={button.title.text}
      titleColor={button.title.color}
      onTap={() =>
        online(() => {
          // Sent before the share starts, so the tap counts even if the sharing is broken off. The
          // share's result is returned so that the button's `onTap` receives it.
          sendActionEvent(button.action)
          return share()
        })
      }
    />
  )

/** That somebody wants to know more is told without a connection too. */
const followLink = (action: ServerAction) => {
  // Has to stay outside `online`. `runAction` makes the same two calls within it, and so sends no
  // event while offline.
  sendActionEvent(action)
  return online(() => openDeepLink(action.route, action.value))
}

/** What it brings to invite others. */
export const ReferFriendCard = ({ header, content }: CardProps<ReturnType<typeof readReferral>>) => {
  const { title, subtitle, image, shareMessage, button, other } = content
  return (
    <section class="mt-2 px-4 pt-6 pb-4 text-ink" style={{ backgroundColor: bandColor(header.background) }}>
      <Words of={title} as="p" class="subTitle2_14ptRegular" />
      <div class="mt-4 mb-6 flex items-center gap-7">
        <Words of={subtitle} as="h2" class="h4_20ptBold min-w-0 flex-1" />
        <CardPicture of={image} />
      </div>
      <ShareButton button={button} share={() => withSharing(({ shareReferral }) => shareReferral(shareMessage))} />
      {other && <CardLink of={other} run={followLink} />}
    </section>
  )
}

/** Tells those with whom he trades of the app. */
export const InviteFriendCard = ({ header, content }: CardProps<ReturnType<typeof readInvitation>>) => {
  const { title, subtitle, image, shareImage, shareMessage, button } = content
  const share = () => withSharing(({ shareInvitation }) => shareInvitation(shareMessage, shareImage))
  return (
    <section class="mt-2 px-4 pt-6 pb-4 text-ink" style={{ backgroundColor: bandColor(header.background) }}>
      <CardHead title={title} subtitle={subtitle} image={image} />
      <ShareButton button={button} share={share} />
    </section>
  )
}
