import { computed, type ReadonlySignal } from '@preact/signals'
import type { KeptForm } from '../forms/kept-forms'
import type { Outcome } from '../outcome'
import type { Creation } from './creation'
import { Submit } from './submit'

/**
 * The base of a controller whose form creates something that must exist once. The controller gives the wish and the
 * creation, and calls `send`; the screen shows `notice`, and calls `leave` when it closes.
 */
export abstract class CreationForm<Wish, Created> {
  protected abstract readonly creation: Creation<Wish, Created>
  /** What the form says now, without the addresses of files; nothing while something is missing. */
  protected abstract readonly wish: ReadonlySignal<Wish | undefined>
  protected hasBeenSent = false
  /** It exists, and what belongs to it, such as its photos, didn't follow. */
  isUnfinished = false
  /** For a form that outlives its page. */
  readonly kept?: KeptForm

  /** Unless it is `new`, let him change nothing: it may exist as it was sent. */
  get state() {
    return this.creation.state
  }

  /** How the last attempt at what the form says now went wrong. */
  readonly notice = computed(() => this.wish.value && this.creation.getNotice(this.wish.value))

  /**
   * Asks what exists and looks the same, to tell the new one from it. Call it when he begins to read what he is about
   * to send, and the function that it returns when the page goes.
   */
  readonly watchEqual = () => this.creation.follow(() => this.wish.value)

  /** Override it to bring up to date what depends on the moment, such as the day, before it is first sent. */
  protected beforeSending() {}

  /**
   * Override it where files go out with the wish itself, so that they stay in the store though he removes them. Called
   * before each attempt; what it returns is called once nothing has come of that for certain.
   */
  protected protectFiles(): () => void {
    return () => {}
  }

  /** Override it to remove the files. Called when he leaves, and nothing has come of what he may have sent. */
  protected dropFiles() {}

  /** Nothing may have come of what the form says now: its day, for one, may become another. */
  protected get isUnsent() {
    const wish = this.wish.peek()
    return this.state.peek() === 'new' && !(wish && this.creation.hasSent(wish))
  }

  /** Creates it, or does what is missing of it: once, whatever is tapped. */
  protected readonly send = new Submit(async (): Promise<Outcome<Created> | undefined> => {
    if (this.isUnsent) this.beforeSending()
    const wish = this.wish.peek()
    if (!wish) return undefined
    this.hasBeenSent = true
    const letFilesGo = this.protectFiles()
    const outcome = await this.creation.run(wish, this.kept?.withdraw)
    this.isUnfinished = outcome.status !== 'done' && this.state.peek() === 'created'
    // Also where nothing has gone out, since an earlier form had sent the same.
    if (this.creation.mayExist) await this.kept?.withdraw()
    else {
      letFilesGo()
      this.kept?.putBack()
    }
    return outcome
  }).run

  leave() {
    this.creation.leave()
    const isLeft = this.kept?.leave() ?? true
    if (isLeft && !this.creation.mayExist) this.dropFiles()
  }
}
