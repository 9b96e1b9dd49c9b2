import { batch, computed, type ReadonlySignal, type Signal, signal } from '@preact/signals'
import type { Outcome } from './outcome'

/** What stands in the place of something that is fetched; `ready` when it is there to show. */
export type LoadState = 'loading' | 'offline' | 'failed' | 'empty' | 'ready'

export interface LoadFailure {
  reason: 'offline' | 'failed'
  /** What the back end said of it, "" when it said nothing. */
  message: string
}

const isThere = (value: unknown) => (Array.isArray(value) ? value.length > 0 : value !== undefined)

/** Something that is fetched to be shown. Only the answer to the latest question counts. */
export abstract class Loading<Value> {
  readonly value: Signal<Value>
  readonly isLoading = signal(false)
  /** Why the last request brought nothing, until the next one. */
  readonly failure = signal<LoadFailure | undefined>(undefined)
  /** The latest request was for the whole or its beginning, not for more of it. */
  readonly isFromStart: ReadonlySignal<boolean> = signal(true)
  protected readonly hasAnswer = signal(false)
  private questions = 0

  readonly state = computed<LoadState>(() => {
    if (isThere(this.value.value)) return 'ready'
    if (this.isLoading.value) return 'loading'
    return this.failure.value?.reason ?? (this.hasAnswer.value ? 'empty' : 'loading')
  })

  constructor(value: Value) {
    this.value = signal(value)
  }

  /** Asks again for what didn't come. */
  abstract readonly retry: () => Promise<void>

  /** `load` is given a function that tells whether its answer is still wanted. */
  protected async ask<Answer>(
    load: (isAsked: () => boolean) => Promise<Outcome<Answer>>,
    take: (answer: Answer) => void,
  ) {
    const question = ++this.questions
    const isAsked = () => question === this.questions
    batch(() => {
      this.isLoading.value = true
      this.failure.value = undefined
    })
    const outcome = await attempt(() => load(isAsked))
    if (!isAsked() || outcome.status === 'ended') return
    batch(() => {
      this.isLoading.value = false
      if (outcome.status === 'done') {
        this.hasAnswer.value = true
        take(outcome.value)
      } else
        this.failure.value = {
          reason: outcome.status === 'offline' ? 'offline' : 'failed',
          message: outcome.status === 'refused' ? outcome.message : '',
        }
    })
  }
}

async function attempt<Answer>(load: () => Promise<Outcome<Answer>>): Promise<Outcome<Answer>> {
  try {
    return await load()
  } catch (error) {
    return { status: 'failed', error }
  }
}

/** A single document, or a list that comes whole. What it holds stays until something newer is there. */
export class Loadable<Value> extends Loading<Value | undefined> {
  constructor(private readonly load: () => Promise<Outcome<Value | undefined>>) {
    super(undefined)
  }

  readonly reload = () =>
    this.ask(this.load, (answer) => {
      this.value.value = answer
    })

  readonly retry = this.reload
}
