import { Component, createRef } from 'preact'
import { getSafeAddress, isOwnAddress, launchURL } from '../../platform/launchers'

interface Props {
  html: string
  /** Another trader may have written it, who would learn from a picture at an address of his when it is read. */
  mayQuoteTrader?: boolean
  /** Takes the address of a tapped link, which isn't opened then: any may stand there. */
  onLink?: (address: string) => unknown
  onPicture?: () => unknown
  class?: string
}

const look = [
  'block wrap-anywhere whitespace-normal [contain:paint]',
  '[&_[href]]:text-blue-dark [&_[href]]:underline',
  '[&_:is(p,ul,ol,h1,h2,h3,h4)]:my-2 [&_ul]:list-disc [&_ol]:list-decimal [&_:is(ul,ol)]:pl-5',
  '[&_:is(h1,h2,h3,h4)]:font-bold [&_img]:inline [&_img]:h-auto [&_img]:max-w-full',
].join(' ')

/** Only its words: nothing in it runs or is fetched. */
function plainText(html: string) {
  const { body } = new DOMParser().parseFromString(html, 'text/html')
  for (const hidden of body.querySelectorAll('script, style')) hidden.remove()
  return body.textContent
}

/** What a style may say without fetching anything: words, sizes and colours. */
const plainValue = /^(?:[\w\s#%.,-]+|rgba?\([\d\s.,/%]+\))$/

function dropForeignPictures(content: DocumentFragment) {
  for (const picture of content.querySelectorAll('img')) {
    const address = picture.getAttribute('src') ?? ''
    if (!address.startsWith('data:') && !isOwnAddress(address)) picture.replaceWith(picture.alt)
  }
  for (const { style } of content.querySelectorAll<HTMLElement>('[style]'))
    for (const name of [...style]) if (!plainValue.test(style.getPropertyValue(name))) style.removeProperty(name)
}

function dropUnsafeLinks(content: DocumentFragment) {
  for (const link of content.querySelectorAll('[href]')) {
    const address = getSafeAddress(link.getAttribute('href') ?? '')
    if (address === undefined) link.removeAttribute('href')
    else link.setAttribute('href', address)
  }
}

async function clean({ html, mayQuoteTrader, onLink }: Props) {
  const { default: purifier } = await import('dompurify')
  const content = purifier.sanitize(html, {
    USE_PROFILES: { html: true },
    FORBID_ATTR: mayQuoteTrader ? ['srcset', 'background'] : [],
    FORBID_TAGS: ['style', 'form', 'input', 'button', 'select', 'textarea', 'audio', 'video'],
    ALLOW_UNKNOWN_PROTOCOLS: true,
    RETURN_DOM_FRAGMENT: true,
  })
  if (content && !onLink) dropUnsafeLinks(content)
  if (content && mayQuoteTrader) dropForeignPictures(content)
  return content
}

/**
 * HTML that the back end has written, without whatever could run, send or lie over the page. Its words are there at
 * once, their look follows. A link is opened like any other address that comes from outside.
 */
export class ServerHtml extends Component<Props> {
  private readonly place = createRef<HTMLDivElement>()

  override componentDidMount() {
    this.fill()
  }

  override shouldComponentUpdate({ html, class: extra }: Props) {
    return html !== this.props.html || extra !== this.props.class
  }

  override componentDidUpdate({ html }: Props) {
    if (html !== this.props.html) this.fill()
  }

  private async fill() {
    const { html } = this.props
    this.place.current?.replaceChildren(plainText(html))
    if (!/[<&]/.test(html)) return
    const content = await clean(this.props).catch(() => undefined)
    if (content && html === this.props.html) this.place.current?.replaceChildren(content)
  }

  private readonly onTap = (event: MouseEvent) => {
    const { onLink = launchURL, onPicture } = this.props
    const tapped = event.target as Element
    const link = tapped.closest('[href]')
    if (link) {
      event.preventDefault()
      onLink(link.getAttribute('href') ?? '')
    } else if (tapped.matches('img')) onPicture?.()
  }

  override render({ class: extra = '' }: Props) {
    return <div ref={this.place} class={`${look} ${extra}`} onClick={this.onTap} />
  }
}
