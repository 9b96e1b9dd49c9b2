import { untracked } from '@preact/signals'
import type { Outcome } from '../outcome'
import { Loading } from './loading'

interface Options {
  /** True for what a form begins with, and for a file: it stays as it has come. */
  isFixed?: boolean
}

/** A single document, or a list that comes whole. What it holds stays until something newer is there. */
export class Loadable<Value> extends Loading<Value | undefined> {
  declare renew?: () => Promise<void>

  /** `load` is told whether the value is only brought up to date: then it sends no event, and opens nothing. */
  constructor(
    private readonly load: (isRenewal: boolean) => Promise<Outcome<Value | undefined>>,
    { isFixed = false }: Options = {},
  ) {
    super(undefined)
    if (!isFixed)
      this.renew = () => (this.hasAnswer.peek() ? this.askAgain(() => load(true), this.take) : this.reload())
  }

  private readonly take = (answer: Value | undefined) => {
    this.value.value = answer
  }

  /** Shows what was changed on this phone. An answer that is on its way may not know of it, and is asked for again. */
  readonly change = (value: Value) => {
    this.take(value)
    if (this.isBeingReplaced) void untracked(() => this.renew?.())
  }

  readonly reload = () => this.ask(() => this.load(false), this.take)

  readonly retry = this.reload
}
