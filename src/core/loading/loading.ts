import { batch, computed, type Signal, signal } from '@preact/signals'
import { isOnline } from '../connection'
import type { Outcome } from '../outcome'
import { type Addition, isOutdated, type Moment, now } from './changes'

/** What stands in the place of something that is fetched; `ready` when it is there to show. */
export type LoadState = 'loading' | 'offline' | 'failed' | 'empty' | 'ready'

export interface LoadFailure {
  reason: 'offline' | 'failed'
  /** What the back end said of it, "" when it said nothing. */
  message: string
}

/** The id of a row from which he learns something, and what is to be done once he has read it. */
export type RowToRead = readonly [id: string, learn: () => void]

type Load<Answer> = (isAsked: () => boolean) => Promise<Outcome<Answer>>

/** Whoever comes back after so long without an answer asks once more. */
const firstPatience = 8000

const isThere = (value: unknown) => (Array.isArray(value) ? value.length > 0 : value !== undefined)

/** Something that is fetched to be shown. Only the answer to the latest question counts. */
export abstract class Loading<Value> {
  readonly value: Signal<Value>
  readonly isLoading = signal(false)
  /** Why the last request brought nothing, until the next one. */
  readonly failure = signal<LoadFailure | undefined>(undefined)
  /** False while `isLoading` and `failure` speak of a further page, and not of the whole or its beginning. */
  readonly isFromStart = signal(true)
  /** False while its page is covered, another tab is in front or he is in another app. Whoever shows it sets this. */
  readonly isInSight = signal(true)
  /** Whoever draws the rows watches these, with `tellWhenRead`. */
  readonly rowsToRead = signal<readonly RowToRead[]>([])
  protected readonly hasAnswer = signal(false)
  /**
   * Each answer counts only if its number is still the latest. What he asks for and what is only brought up to date are
   * counted apart: he reads on while a list is renewed, and neither answer may drop the other.
   */
  private questions = 0
  private renewals = 0
  /** When the latest part of the value was asked for. */
  valueSince = now()
  /** When all that is shown was asked for, and when the newer one that is on its way. */
  protected shownSince?: Moment | undefined
  private askedSince?: Moment | undefined
  /** Since when it is without an answer; nothing while a list waits until he sees it again. */
  protected waitsSince?: number | undefined
  /** Doubled each time, or an answer that takes longer would never be taken. */
  private patience = firstPatience
  /** Ends with the answer to the latest question for the whole. */
  protected latestAnswer?: Promise<unknown>
  private isWholeAsked = false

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

  /**
   * Asks for the value once more, and shows the old one until the new one is there. Absent where the first answer
   * stays, as in a form that begins with it.
   */
  renew?: () => Promise<void>

  /** Asks at once for what he has just added, though it may lie covered. Ends once that is there. */
  bring?(added?: Addition): Promise<unknown> | undefined

  /**
   * Call it when the value comes into sight: one from before the trader's last change, or older than half an hour, is
   * asked for again, and so is what didn't come. What he has read of that at his last visit is no news meanwhile.
   */
  readonly keepCurrent = () => {
    this.keepCurrentInSight()
    this.awaitAdded()
  }

  /** The same where something has changed while he has it in sight: nothing vanishes while he reads it. */
  keepCurrentInSight() {
    if (!isOnline.peek()) return
    this.askIfOld()
    if (this.isBeingReplaced && this.isFromStart.peek()) this.failure.value = undefined
    else if (this.failure.peek()) void this.retry()
  }

  /** A list that lacks what he has added isn't shown to him as he comes to it. */
  protected awaitAdded() {}

  protected askIfOld() {
    const asked = this.askedSince ?? this.shownSince
    // The phone may have gone to another network meanwhile, where no answer finds it.
    const isHanging = this.isBeingReplaced && Date.now() - (this.waitsSince ?? Date.now()) > this.patience
    if (isHanging) this.patience *= 2
    if (asked && (isOutdated(asked) || isHanging)) this.replaceOld(asked)
  }

  protected replaceOld(_since: Moment) {
    void this.renew?.()
  }

  /** Call it when he has learned elsewhere that what is shown is old: it is asked for again when it comes into sight. */
  expire() {
    this.shownSince &&= { ...this.shownSince, time: 0 }
  }

  /**
   * Call it at his tap, before money goes out by what he has read: he may have come back to it only now. False where
   * `read` gives something else once the newer answer is there, or none has come: he reads that first. Where he has read
   * already that none comes, nothing keeps him.
   */
  readonly isAsRead = async (wait: (answer: Promise<unknown>) => Promise<unknown>, read: () => unknown) => {
    if (!this.isBeingReplaced || !this.latestAnswer || this.failure.peek()) return true
    const before = read()
    await wait(this.latestAnswer)
    return read() === before && !this.failure.peek()
  }

  /** Something newer is on its way, and may not know of a change that he makes now. */
  get isBeingReplaced() {
    return this.askedSince !== undefined
  }

  /**
   * Asks for the whole or, unless `isWhole`, for a further page. `load` is given a function that tells whether its
   * answer is still wanted.
   */
  protected async ask<Answer>(load: Load<Answer>, take: (answer: Answer) => void, { isWhole = true } = {}) {
    const question = ++this.questions
    const isAsked = () => question === this.questions
    const since = isWhole ? this.beginAsking() : now()
    this.isWholeAsked = isWhole
    batch(() => {
      this.isFromStart.value = isWhole
      this.isLoading.value = true
      this.failure.value = undefined
    })
    const answer = attempt(() => load(isAsked))
    if (isWhole) this.latestAnswer = answer
    const outcome = await answer
    if (!isAsked() || outcome.status === 'ended') return
    batch(() => {
      this.isLoading.value = false
      this.end(outcome, take, since, isWhole)
    })
  }

  /** Asks anew for what is there already, without a sign of it. A further page may be on its way meanwhile. */
  protected async askAgain<Answer>(load: Load<Answer>, take: (answer: Answer) => void) {
    const since = this.beginAsking()
    // The whole was asked for before: that older answer may come last, and must not replace this one.
    if (this.isLoading.peek() && this.isWholeAsked) {
      this.questions++
      this.isLoading.value = false
    }
    const renewal = this.renewals
    const isAsked = () => renewal === this.renewals
    const answer = attempt(() => load(isAsked))
    this.latestAnswer = answer
    const outcome = await answer
    if (!isAsked() || outcome.status === 'ended') return
    batch(() => {
      if (outcome.status !== 'done' || !this.isLoading.peek()) this.isFromStart.value = true
      this.end(outcome, take, since)
    })
  }

  private beginAsking() {
    this.renewals++
    this.askedSince = now()
    this.waitsSince = this.askedSince.time
    return this.askedSince
  }

  /** Takes the answer to a question of that moment, or says why there is none. */
  private end<Answer>(outcome: Outcome<Answer>, take: (answer: Answer) => void, since: Moment, isWhole = true) {
    if (isWhole) {
      this.askedSince = undefined
      this.patience = firstPatience
    }
    if (outcome.status === 'done') {
      if (isWhole) {
        this.valueSince = since
        this.shownSince = since
        this.failure.value = undefined
      }
      this.hasAnswer.value = true
      take(outcome.value)
    } else
      this.failure.value = {
        reason: outcome.status === 'offline' ? 'offline' : 'failed',
        message: outcome.status === 'refused' ? outcome.message : '',
      }
  }
}

async function attempt<Answer>(load: () => Promise<Outcome<Answer>>): Promise<Outcome<Answer>> {
  try {
    return await load()
  } catch (error) {
    return { status: 'failed', error }
  }
}
