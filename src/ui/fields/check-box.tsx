import { Check } from 'lucide-preact'

interface Props {
  isSelected: boolean
  onChanged: (isSelected: boolean) => void
  title: string
  isEnabled?: boolean
  id?: string | undefined
  class?: string
}

/** The mark in a row that is tapped as a whole. */
export const CheckMark = ({ isSelected }: { isSelected: boolean }) => (
  <span
    class={`flex size-5 shrink-0 items-center justify-center rounded-sm border-2 ${isSelected ? 'border-green bg-green text-white' : 'border-ink-soft'}`}
  >
    {isSelected && <Check size={16} strokeWidth={3} />}
  </span>
)

/** The mark in a row of which only one can be chosen. */
export const RadioMark = ({ isSelected }: { isSelected: boolean }) => (
  <span
    class={`flex size-5 shrink-0 items-center justify-center rounded-full border-2 ${isSelected ? 'border-green' : 'border-ink-soft'}`}
  >
    {isSelected && <span class="size-2.5 rounded-full bg-green" />}
  </span>
)

/** The switch in a row that is tapped as a whole. */
export const ToggleMark = ({ isSelected }: { isSelected: boolean }) => (
  <span class={`flex h-3.5 w-9 shrink-0 items-center rounded-full ${isSelected ? 'bg-green-soft' : 'bg-line'}`}>
    <span
      class={`size-5 rounded-full shadow-sm shadow-shadow transition-transform ${isSelected ? 'translate-x-4 bg-green' : 'bg-line-strong'}`}
    />
  </span>
)

/** The browser's own box does the work unseen. It shows what the screen says, also when the screen refuses a change. */
const Choice = ({ isSelected, onChanged, isEnabled = true, title, id, role }: Props & { role?: 'switch' }) => (
  <input
    type="checkbox"
    role={role}
    class="absolute inset-0 size-full opacity-0"
    checked={isSelected}
    disabled={!isEnabled}
    aria-label={title}
    data-testid={id}
    onChange={(event) => {
      event.currentTarget.checked = isSelected
      onChanged(!isSelected)
    }}
  />
)

const row = 'relative flex min-h-11 items-center gap-3 rounded has-focus-visible:ring-2 has-focus-visible:ring-green'

export const CheckBox = ({ class: look = 'body2_14ptRegular text-ink', ...props }: Props) => (
  <span class={`${row} ${look}`}>
    <CheckMark isSelected={props.isSelected} />
    <span class="min-w-0 flex-1">{props.title}</span>
    <Choice {...props} />
  </span>
)

/** Switches something on and off at once; its text stands before it. */
export const Toggle = ({ class: look = 'body2_14ptRegular text-ink', ...props }: Props) => (
  <span class={`${row} ${look}`}>
    <span class="min-w-0 flex-1">{props.title}</span>
    <ToggleMark isSelected={props.isSelected} />
    <Choice {...props} role="switch" />
  </span>
)
