import { effect } from '@preact/signals'
import { CircleX } from 'lucide-preact'
import { Component } from 'preact'
import { type Message, shownMessage } from '../../core/messages'
import { getString } from '../../texts/localization'
import { Pressable } from '../buttons/pressable'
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

/** Lies above all pages and shows the latest message for its time. */
export class MessageBar extends Component {
  private stopWatching?: () => void

  override componentDidMount() {
    this.stopWatching = effect(() => {
      const message = shownMessage.value
      if (!message) return
      const end = setTimeout(close, message.seconds * 1000)
      return () => clearTimeout(end)
    })
  }

  override componentWillUnmount() {
    this.stopWatching?.()
  }

  override render() {
    const message = shownMessage.value
    return (
      <div class="pointer-events-none absolute inset-x-0 bottom-0 flex justify-center" role="status">
        {message &&
          (message.hasProgress ? (
            <CustomSnackBar {...message} />
          ) : (
            <p class={`body2_14ptRegular wrap-anywhere text-white ${aboveFloatingButton} ${looks[message.kind]}`}>
              {message.text}
            </p>
          ))}
      </div>
    )
  }
}
