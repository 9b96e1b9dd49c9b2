import { batch, computed, type ReadonlySignal, type Signal, signal } from '@preact/signals'
import { Component, createRef, type LabelHTMLAttributes } from 'preact'
import { findPlace, format, getDoubt, getKeyOfWord, type TextFormatter } from './edits'
import { showWholeField } from './field-in-focus'
import { followEdit, forgetRefusal, getRefusal, getRefused } from './refusals'

/** What every field can be told about its text and its keyboard. */
export interface InputSettings {
  /** Holds the text. The screen reads and writes it. */
  controller: Signal<string>
  inputMode?: 'text' | 'numeric' | 'decimal' | 'tel' | 'email' | 'search' | undefined
  /** The keyboard's action key: "next" goes on to the next field, all others put the keyboard away. */
  enterKeyHint?: 'done' | 'next' | 'search' | 'send' | undefined
  autoCapitalize?: 'off' | 'words' | 'characters' | 'sentences' | undefined
  /** What the browser may fill in, such as "name". Off by default: most fields are about somebody else. */
  autoComplete?: string | undefined
  inputFormatters?: readonly TextFormatter[] | undefined
  autoFocus?: boolean | undefined
  readOnly?: boolean | undefined
  isEnabled?: boolean | undefined
  /** Shows dots in place of the text and doesn't let it be copied. */
  isObscured?: boolean | undefined
  /** More than one makes room for a longer text. */
  lines?: number | undefined
  id?: string | undefined
  onChanged?: ((text: string) => void) | undefined
  onSubmitted?: ((text: string) => void) | undefined
  onTap?: (() => void) | undefined
}

interface Props extends InputSettings {
  /** What a screen reader says. */
  label: string
  placeholder?: string | undefined
  /** Where it is said what is wrong with the text, while something is. */
  errorId?: string | undefined
  class?: string
}

/** The frame round a field and what stands beside its text: a tap anywhere in it leads into the field. */
// biome-ignore lint/a11y/noLabelWithoutControl: the field comes with the children
export const FieldFrame = (props: LabelHTMLAttributes) => <label {...props} />

type Field = HTMLInputElement | HTMLTextAreaElement

const fields = 'input:not([type=checkbox],[type=radio],:disabled,:read-only), textarea:not(:disabled,:read-only)'

const refuse = (event: Event) => event.preventDefault()

function goToNextField(field: Field) {
  const all = [...(field.closest('main, [role=dialog]') ?? document).querySelectorAll<Field>(fields)]
  const next = all[all.indexOf(field) + 1]
  if (next) next.focus()
  else field.blur()
}

const nothing = { shown: '', text: '' }

/** The bare field: it shows what the formatters make of an edit and keeps the caret where the trader is typing. */
export class TextInput extends Component<Props> {
  private readonly field = createRef<Field>()
  private selection = { start: 0, caret: 0 }
  /** A word that is rewritten while the keyboard composes it would come twice: until then it is shown as typed. */
  private readonly composed = signal(nothing)
  private shown?: { controller: Signal<string>; text: ReadonlySignal<string> }

  override componentDidMount() {
    if (this.props.autoFocus) this.focus()
  }

  override componentDidUpdate({ errorId }: Props) {
    if (this.props.errorId && !errorId) requestAnimationFrame(showWholeField)
  }

  override componentWillUnmount() {
    this.stopFollowingKeyboard()
  }

  private readonly followKeyboard = () => {
    addEventListener('resize', showWholeField)
    if (this.props.inputMode === 'search') addEventListener('pointercancel', this.makeRoom)
    requestAnimationFrame(showWholeField)
  }

  private readonly stopFollowingKeyboard = () => {
    removeEventListener('resize', showWholeField)
    removeEventListener('pointercancel', this.makeRoom)
  }

  /** A finger that begins to scroll is no longer the page's. Whoever drags what he has found wants to see it. */
  private readonly makeRoom = ({ target }: PointerEvent) => {
    if (target !== this.field.current) this.field.current?.blur()
  }

  /** Whole rupees are left without it: "45,000." is 45,000. What is in doubt stays as he has typed it. */
  private dropPoint() {
    const { controller, inputFormatters, inputMode } = this.props
    const text = controller.peek()
    const whole = text.replace(/\.0*$/, '')
    if (inputMode !== 'numeric' || whole === text || getDoubt(inputFormatters, text)) return
    const why = getRefusal(controller)
    controller.value = whole
    if (why) followEdit(controller, whole, { why })
  }

  private readonly leave = () => {
    this.stopFollowingKeyboard()
    this.dropPoint()
    void forgetRefusal(this.props.controller)
  }

  focus() {
    this.field.current?.focus({ preventScroll: true })
  }

  private readonly rememberSelection = () => {
    const { selectionStart, selectionEnd } = this.field.current!
    this.selection = { start: selectionStart ?? 0, caret: selectionEnd ?? 0 }
  }

  private write(text: string, caret: number, start = caret) {
    const field = this.field.current!
    field.value = text
    // It has gone to the end by itself; to place it there would lay out the page at once.
    if (start < text.length) field.setSelectionRange(start, caret)
  }

  private readonly endWord = () => {
    const { value, selectionEnd } = this.field.current!
    const text = this.props.controller.peek()
    this.composed.value = nothing
    if (text !== value) this.write(text, findPlace(selectionEnd ?? value.length, value, text))
  }

  /** The browser's field follows it by itself: a key draws nothing anew here. */
  private getShown(controller: Signal<string>) {
    if (this.shown?.controller !== controller) {
      const text = computed(() => {
        const { shown, text } = this.composed.value
        return text && text === controller.value ? shown : controller.value
      })
      this.shown = { controller, text }
    }
    return this.shown.text
  }

  private readonly change = ({ isComposing }: InputEvent) => {
    const { controller, inputFormatters, onChanged } = this.props
    const field = this.field.current!
    const typed = { text: field.value, caret: field.selectionEnd ?? field.value.length }
    const { old, edited } = isComposing
      ? getKeyOfWord(controller.peek(), this.getShown(controller).peek(), typed)
      : { old: { text: controller.peek(), ...this.selection }, edited: typed }
    const before = { ...old, refused: getRefused(controller)?.refused }
    const taken = { ...before, ...format(inputFormatters, before, edited) }
    const { text, caret, start } = taken
    const refusal = 'why' in taken ? taken : undefined
    const isLeft = isComposing && !refusal && !before.refused
    if (text !== field.value && !isLeft) this.write(text, caret, refusal && start)
    batch(() => {
      this.composed.value = isLeft ? { shown: field.value, text } : nothing
      controller.value = text
    })
    followEdit(controller, old.text, refusal)
    onChanged?.(text)
  }

  private readonly press = (event: KeyboardEvent) => {
    const { enterKeyHint, lines = 1, readOnly, onTap, onSubmitted, controller } = this.props
    if (event.key !== 'Enter' || event.isComposing || lines > 1) return
    event.preventDefault()
    if (readOnly) return onTap?.()
    if (enterKeyHint === 'next') goToNextField(this.field.current!)
    else this.field.current?.blur()
    onSubmitted?.(controller.peek())
  }

  override render({ controller, label, placeholder, errorId, lines = 1, class: look = '', ...props }: Props) {
    const obscured = props.isObscured && { onCopy: refuse, onCut: refuse }
    const settings = {
      class: `w-full min-w-0 text-ellipsis bg-transparent caret-green-dark outline-none ${obscured ? '[-webkit-text-security:disc]' : ''} ${look}`,
      value: this.getShown(controller),
      placeholder,
      inputMode: props.inputMode,
      enterKeyHint: props.enterKeyHint,
      autoCapitalize: props.autoCapitalize,
      autoComplete: props.autoComplete ?? 'off',
      spellcheck: false,
      readOnly: props.readOnly,
      disabled: props.isEnabled === false,
      'aria-label': label,
      'aria-invalid': !!errorId,
      'aria-describedby': errorId,
      'data-testid': props.id,
      onFocus: this.followKeyboard,
      onBlur: this.leave,
      onBeforeInput: this.rememberSelection,
      onInput: this.change,
      onCompositionEnd: this.endWord,
      onKeyDown: this.press,
      onClick: props.onTap,
      ...obscured,
    }
    if (lines > 1)
      return <textarea ref={this.field as never} rows={lines} {...settings} class={`resize-none ${settings.class}`} />
    return <input ref={this.field as never} type="text" {...settings} />
  }
}
