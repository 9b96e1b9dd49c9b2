import { signal } from '@preact/signals'
import { after } from './after'
import { done, type Outcome } from './outcome'

interface Steps<Wish, Created> {
  create: (wish: Wish) => Promise<Outcome<Created>>
  /** Looks for what a request without an answer has created after all; nothing when it isn't there. */
  find: (wish: Wish, since: Date) => Promise<Outcome<Created | undefined>>
  /** What remains to be done once it exists. However often it is called, that is done once. */
  complete: (created: Created) => Promise<Outcome<unknown>>
}

/**
 * The wishes, as texts, of which nobody knows what became, and when each was first sent. Creations that share them also
 * look for what a trader has sent, left and begun anew.
 */
interface Doubts {
  get: (wish: string) => Date | undefined
  set: (wish: string, since: Date) => unknown
  delete: (wish: string) => unknown
}

/** `unsure` was sent, and nobody could tell whether it exists. `created` exists, but something of it is missing. */
export type CreationState = 'new' | 'unsure' | 'created'

/** Between a lost answer and the looks for what it told: the back end may still be at work. */
const pauses = [500, 2000]

/** No look holds the trader up for longer. */
const patience = 15_000

/**
 * Creates something that must exist once, over a connection that loses answers. Each attempt goes on where the last one
 * ended, and nothing is sent again before it has been looked for. One at a time: let a `Submit` call it.
 */
export class Creation<Wish, Created> {
  readonly state = signal<CreationState>('new')
  private created?: Created
  private isUnsure = false

  constructor(
    private readonly steps: Steps<Wish, Created>,
    private readonly inDoubt: Doubts = new Map<string, Date>(),
  ) {}

  /** Done only when all of it is there. */
  readonly run = async (wish: Wish): Promise<Outcome<Created>> => {
    const outcome = await this.attempt(wish)
    if (this.created !== undefined) this.inDoubt.delete(JSON.stringify(wish))
    if (outcome.status !== 'done')
      this.state.value = this.created === undefined ? (this.isUnsure ? 'unsure' : 'new') : 'created'
    return outcome
  }

  private async attempt(wish: Wish): Promise<Outcome<Created>> {
    const creation = this.created === undefined ? await this.create(wish) : done(this.created)
    if (creation.status !== 'done') return creation
    this.created = creation.value
    const rest = await this.steps.complete(creation.value)
    return rest.status === 'done' ? creation : rest
  }

  private async create(wish: Wish): Promise<Outcome<Created>> {
    const text = JSON.stringify(wish)
    const sentBefore = this.inDoubt.get(text)
    if (sentBefore) {
      const found = await this.look(wish, sentBefore)
      if (found.status !== 'done') return found
      if (found.value !== undefined) return done(found.value)
    }
    const since = sentBefore ?? new Date()
    this.inDoubt.set(text, since)
    const outcome = await this.steps.create(wish)
    // After `failed` the doubt stays: a back end can also break down when its work is done.
    if (!sentBefore && (outcome.status === 'offline' || outcome.status === 'refused')) this.inDoubt.delete(text)
    return outcome.status === 'unanswered' ? this.lookAfterSending(wish, since) : outcome
  }

  private async lookAfterSending(wish: Wish, since: Date): Promise<Outcome<Created>> {
    let found: Outcome<Created | undefined> = { status: 'unanswered' }
    for (const pause of pauses) {
      await after(pause)
      found = await this.look(wish, since)
      if (found.status === 'done' && found.value !== undefined) return done(found.value)
      if (found.status === 'offline' || found.status === 'ended') return found
    }
    return found.status === 'done' ? { status: 'failed' } : found
  }

  private async look(wish: Wish, since: Date) {
    const silence = after(patience).then((): Outcome<undefined> => ({ status: 'unanswered' }))
    const found = await Promise.race([this.steps.find(wish, since), silence])
    this.isUnsure = found.status !== 'done'
    return found
  }
}
