import { recordReader, text } from '../../../backend/records/fields'
import { openDeepLink } from '../../../navigation/linked-screens'
import { completeFlexibleUpdate } from '../../../platform/app-update'
import { ServerHtml } from '../../../ui/cards/server-html'
import { bandColor } from './card-elements'
import { action, type CardProps, type ServerAction } from './card-records'
import { online, sendActionEvent } from './run-action'

export const readHtml = recordReader({ html: text('html_content'), action })

type Props = CardProps<ReturnType<typeof readHtml>>

/** Leads to the screen that an address names, as a link from outside does. */
function followAddress(address: string) {
  const query = new URLSearchParams(/\?[^#]*/.exec(address)?.[0])
  openDeepLink(query.get('screenName') ?? '', query.get('id') ?? '')
}

const htmlCard =
  (onPicture: (action?: ServerAction) => unknown, onLink: (address: string) => unknown) =>
  ({ header: { background }, content: { html, action } }: Props) => {
    const tell = (act: () => unknown) =>
      online(() => {
        sendActionEvent(action)
        act()
      })
    return (
      html && (
        <section class="my-2" style={{ backgroundColor: background && bandColor(background) }}>
          <ServerHtml
            html={html}
            class="body2_14ptRegular text-ink"
            onPicture={() => tell(() => onPicture(action))}
            onLink={(address) => tell(() => onLink(address))}
          />
        </section>
      )
    )
  }

/** Whatever else the operator has to say. */
export const HtmlCard = htmlCard((action) => action && openDeepLink(action.route, action.value), followAddress)

/** Says that a newer version lies on the phone; its picture installs it. */
export const UpdateHtmlCard = htmlCard(completeFlexibleUpdate, () => {})
