import { effect } from '@preact/signals'
import { CircleX } from 'lucide-preact'
import { Component, createRef } from 'preact'
import { whenInForeground } from '../../core/foreground'
import { type Message, shownMessage } from '../../core/messages'
import { getString } from '../../texts/localization'
import { Pressable } from '../buttons/pressable'
import { findFieldInFocus } from '../fields/field-in-focus'
import './progress-bar.css'

const close = () => {
  shownMessage.value = undefined
}

/** The app's own snack bar: its line is full when its time is over. */
const CustomSnackBar = ({ text, seconds }: Message) => (
  <div class="pointer-events-auto w-full bg-ink pb-[env(safe-area-inset-bottom)] text-white">
    <div class="h-1 overflow-hidden bg-green-soft">
      <div class="fills h-full bg-green-line" style={{ animationDuration: `${seconds}s` }} />
    </div>
    <div class="flex items-start gap-4 p-4">
      <p class="h4_20ptRegular min-w-0 flex-1 wrap-anywhere">{text}</p>
      <Pressable id="toast_cancel" label={getString('close')} onTap={close} class="shrink-0">
        <CircleX size={24} strokeWidth={1.5} />
      </Pressable>
    </div>
  </div>
)

const looks: Record<Message['kind'], string> = {
  toast: 'max-w-[80%] rounded-3xl bg-black px-5 py-3 text-center',
  snackBar: 'mx-4 w-full rounded bg-ink px-4 py-3.5',
}

/** Whatever can be tapped at the foot of a screen stays free: the tabs, and the button that floats over them. */
const aboveFloatingButton = 'mb-[calc(144px+env(safe-area-inset-bottom))]'

/** While the trader types, a message lies right above the keyboard, or at the head of the page where his field is there. */
const whileTyping = 'group-data-[place=foot]:mb-4 group-data-[place=head]:mt-4 group-data-[place=head]:mb-0'

const changesOfField = ['focusin', 'focusout', 'resize']

/** Lies above all pages and shows the latest message for its time. */
export class MessageBar extends Component {
  private readonly place = createRef<HTMLDivElement>()
  private stopWatching?: () => void

  override componentDidMount() {
    this.stopWatching = effect(() => {
      const message = shownMessage.value
      if (!message) return
      let end: ReturnType<typeof setTimeout> | undefined
      // What has come while he was in another app waits for him.
      whenInForeground(() => {
        if (shownMessage.peek() === message) end = setTimeout(close, message.seconds * 1000)
      })
      return () => clearTimeout(end)
    })
    for (const change of changesOfField) addEventListener(change, this.makeWaySoon)
  }

  override componentDidUpdate() {
    this.makeWay()
  }

  override componentWillUnmount() {
    this.stopWatching?.()
    for (const change of changesOfField) removeEventListener(change, this.makeWaySoon)
  }

  /** The field itself is brought into sight first. */
  private readonly makeWaySoon = () => requestAnimationFrame(this.makeWay)

  private readonly makeWay = () => {
    const place = this.place.current
    const bar = place?.firstElementChild
    if (!place || !bar) return
    const field = findFieldInFocus()
    place.dataset.place = field ? 'foot' : ''
    if (shownMessage.peek()?.isAtHead || (field && bar.getBoundingClientRect().top < field.bottom))
      place.dataset.place = 'head'
  }

  override render() {
    const message = shownMessage.value
    return (
      <div
        ref={this.place}
        class="group pointer-events-none absolute inset-0 flex items-end justify-center empty:bottom-auto data-[place=head]:items-start"
        role="status"
      >
        {message &&
          (message.hasProgress ? (
            <CustomSnackBar {...message} />
          ) : (
            <p
              class={`body2_14ptRegular wrap-anywhere text-white ${aboveFloatingButton} ${whileTyping} ${looks[message.kind]}`}
            >
              {message.text}
            </p>
          ))}
      </div>
    )
  }
}
