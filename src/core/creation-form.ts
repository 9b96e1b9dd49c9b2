import { computed, type ReadonlySignal } from '@preact/signals'
import type { Creation } from './creation'
import type { Outcome } from './outcome'
import { Submit } from './submit'

/**
 * The base of each controller of a form by which something comes into being once. It says what is wished for, how that
 * is created, and what becomes of the files; the screen shows `notice`, and calls `leave` when it closes.
 */
export abstract class CreationForm<Wish, Created> {
  protected abstract readonly creation: Creation<Wish, Created>
  /** What he means as it stands now; nothing while something is missing. */
  protected abstract readonly wish: ReadonlySignal<Wish | undefined>
  protected hasBeenSent = false

  /** Once it is no longer `new`, it may exist as it was sent: nothing of it can be changed any more. */
  get state() {
    return this.creation.state
  }

  /** What has to be said of it as it stands now. */
  readonly notice = computed(() => this.wish.value && this.creation.getNotice(this.wish.value))

  /** Which equal things there are is asked while he still reads what he is about to send. Returns the way to stop. */
  readonly watchEqual = () => this.creation.follow(() => this.wish.value)

  /** For what is told by the moment at which it is sent. */
  protected beforeSending() {}

  /** The files of something that was never sent belong to nothing. */
  protected dropFiles() {}

  /** Creates it, or does what is missing of it: once, whatever is tapped. */
  protected readonly send = new Submit(async (): Promise<Outcome<Created> | undefined> => {
    if (this.state.peek() === 'new') this.beforeSending()
    const wish = this.wish.peek()
    if (!wish) return undefined
    this.hasBeenSent = true
    return this.creation.run(wish)
  }).run

  leave() {
    this.creation.leave()
    if (!this.hasBeenSent) this.dropFiles()
  }
}
