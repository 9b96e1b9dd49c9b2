import { effect, signal } from '@preact/signals'
import { after } from './after'
import { isPatienceLost } from './back-hold'
import { knowsKeys, type ServiceName } from './keyed-services'
import { done, type Outcome } from './outcome'
import { currentSession } from './session'
import type { OpenWish, WishBook } from './wishes'

interface Steps<Wish, Created> {
  /**
   * Where it is created. Some services know a key again; with others, and where none is given because a reply doesn't
   * tell one from another, what exists is looked at.
   */
  service?: ServiceName
  /** Every attempt at one wish gets the same key. */
  create: (wish: Wish, key: string) => Promise<Outcome<Created>>
  /** All that exists and looks as the wish does, the newest first. */
  list: (wish: Wish) => Promise<Outcome<readonly Created[]>>
  idOf: (created: Created) => string
  /** There can be only one such thing, so that whatever looks like it is it. */
  isUnique?: boolean
  /** A wish may have been forgotten: before a new one is sent, one that looks like it is what he meant. */
  looksFirst?: boolean
  /** What remains to be done once it exists. However often it is called, that is done once. */
  complete?: (created: Created) => Promise<Outcome<unknown>>
}

/** `unsure` was sent, and nobody could tell whether it exists. `created` exists, but something of it is missing. */
export type CreationState = 'new' | 'unsure' | 'created'

/** What stays written above something that was to be created, until the next attempt. */
export type CreationNotice = 'failed' | 'unsure' | 'created'

/** Whoever still changes his wish has done so once he pauses. */
const untilChanged = 400

/** Between the attempts at a back end that knows the key. */
const pausesToSend = [500, 2000, 5000]

/** For so long a back end that doesn't may still be at work on what it has been sent. */
const timeToSettle = 12_000

/** No look holds the trader up for longer. */
const patience = 10_000

/** What a creation needs of the book in which its wishes stand; further kinds of wishes may stand there. */
type Book<Wish> = Omit<WishBook<Wish>, 'getInDoubt' | 'see'>

/**
 * Creates something that must exist once, over a connection that loses answers. A wish is what the trader means, without
 * the addresses of its files: it goes out under one key until he has been told how it ended, also after a restart and in
 * a flow begun anew. Make one when his flow opens, call `run` once at a time (`CreationForm` does), and `leave` when the
 * flow closes: until then, his lists don't count as seen.
 */
export class Creation<Wish, Created> {
  readonly state = signal<CreationState>('new')
  private readonly isUnderWay = signal(false)
  private readonly hasFailed = signal(false)
  private created?: Created
  /** Nothing is sent again for whoever comes after him. */
  private session = currentSession()
  /** What looked the same when he read the last step. */
  private readonly seen = new Map<string, readonly string[]>()

  constructor(
    private readonly steps: Steps<Wish, Created>,
    private readonly wishes: Book<Wish>,
  ) {
    wishes.enter(this)
  }

  /** Also says so of what an earlier flow has sent, if nobody could tell so far what became of it. */
  readonly getNotice = (wish: Wish): CreationNotice | undefined => {
    if (this.state.value !== 'new') return this.state.value
    // Until it is answered, everything that is sent is in doubt.
    if (this.isUnderWay.value) return undefined
    if (this.wishes.get(wish)?.isInDoubt) return 'unsure'
    return this.hasFailed.value ? 'failed' : undefined
  }

  /** Asks which equal things exist while he still reads what he is about to create. Done once that is known. */
  readonly prepare = async (wish: Wish): Promise<Outcome<unknown>> => {
    const text = JSON.stringify(wish)
    if (this.steps.isUnique || this.seen.has(text) || this.wishes.get(wish)) return done(undefined)
    const found = await this.look(wish)
    if (found.status === 'done') this.seen.set(text, found.value.map(this.steps.idOf))
    return found
  }

  /** The same for a wish that he may still change, as soon as there is one. Returns the way to stop. */
  readonly follow = (getWish: () => Wish | undefined) =>
    effect(() => {
      const wish = getWish()
      const pause = wish && setTimeout(() => void this.prepare(wish), untilChanged)
      return () => clearTimeout(pause)
    })

  /** Done only when all of it is there. */
  readonly run = async (wish: Wish): Promise<Outcome<Created>> => {
    this.isUnderWay.value = true
    this.session = currentSession()
    try {
      return await this.attempt(wish)
    } finally {
      this.isUnderWay.value = false
    }
  }

  private async attempt(wish: Wish): Promise<Outcome<Created>> {
    this.hasFailed.value = false
    const creation = this.created === undefined ? await this.create(wish) : done(this.created)
    if (creation.status !== 'done') {
      this.state.value = this.wishes.get(wish)?.isInDoubt ? 'unsure' : 'new'
      this.hasFailed.value = true
      return creation
    }
    this.created = creation.value
    const rest = (await this.steps.complete?.(creation.value)) ?? creation
    if (rest.status === 'ended') return rest
    this.wishes.delete(wish)
    this.wishes.tell(this.steps.idOf(creation.value))
    if (rest.status === 'done') return creation
    this.state.value = 'created'
    return rest
  }

  /**
   * Finds out whether something exists that an earlier flow has sent, and sends nothing. Only a wish that was prepared
   * can be told from what is equal and older.
   */
  private async trace(wish: Wish): Promise<Outcome<Created | undefined>> {
    const open = this.wishes.get(wish)
    const found = open ? await this.lookFor(wish, open) : done(undefined)
    if (!open || found.status !== 'done') return found
    if (found.value === undefined) this.wishes.set(wish, { ...open, isInDoubt: false })
    else {
      this.wishes.delete(wish)
      this.wishes.tell(this.steps.idOf(found.value))
    }
    return found
  }

  /**
   * Settles what is in doubt before anything else is sent: returns the first that exists, or of which nobody can tell,
   * and nothing when all is clear.
   */
  readonly settle = async (doubts: readonly Wish[]) => {
    for (const wish of doubts) {
      const outcome = await this.trace(wish)
      if (outcome.status !== 'done' || outcome.value !== undefined) return { wish, outcome }
    }
    return undefined
  }

  /** The trader has left the flow. What may exist is told by his lists from now on. */
  readonly leave = () => this.wishes.leave(this)

  private async create(wish: Wish): Promise<Outcome<Created>> {
    const { service, looksFirst } = this.steps
    const forgotten = looksFirst && (await this.findForgotten(wish))
    if (forgotten) return forgotten
    const isKeyed = service !== undefined && knowsKeys(service)
    // Else his lists couldn't tell it from an older one that looks the same.
    if (isKeyed && this.wishes.isNameless) await this.prepare(wish)
    const known = this.seen.get(JSON.stringify(wish))
    const open = this.wishes.get(wish) ?? { key: crypto.randomUUID(), sentAt: 0, known, isInDoubt: false }
    if (!isKeyed) return this.sendAndLook(wish, open)
    const outcome = await this.sendByKey(wish, open)
    if (outcome.status !== 'done' || !open.shown?.includes(this.steps.idOf(outcome.value))) return outcome
    // That one he has seen in his list, and wishes for another.
    this.wishes.delete(wish)
    return this.create(wish)
  }

  /** Nothing when all is clear for a new one. */
  private async findForgotten(wish: Wish): Promise<Outcome<Created> | undefined> {
    const text = JSON.stringify(wish)
    if (this.wishes.get(wish) || this.seen.get(text)?.length === 0) return undefined
    const found = await this.look(wish)
    if (found.status !== 'done') return found
    this.seen.set(text, found.value.map(this.steps.idOf))
    return found.value[0] === undefined ? undefined : done(found.value[0])
  }

  /** The back end does the work of a key once: in doubt the same is sent again, and brings the first answer. */
  private async sendByKey(wish: Wish, open: OpenWish): Promise<Outcome<Created>> {
    let outcome = await this.send(wish, open)
    for (const pause of pausesToSend) {
      if (!isDoubtful(outcome) || isPatienceLost()) break
      await after(pause)
      outcome = await this.send(wish, open)
    }
    return outcome.status === 'failed' && isDoubtful(outcome) ? { status: 'unanswered' } : outcome
  }

  private async sendAndLook(wish: Wish, open: OpenWish): Promise<Outcome<Created>> {
    const { isUnique, idOf } = this.steps
    let { known } = open
    if (open.sentAt) {
      const found = await this.lookFor(wish, open)
      if (found.status !== 'done') return found
      if (found.value !== undefined) return done(found.value)
    } else if (!known && !isUnique) {
      const existing = await this.look(wish)
      if (existing.status !== 'done') return existing
      known = existing.value.map(idOf)
    }
    const outcome = await this.send(wish, { ...open, known })
    return isDoubtful(outcome) ? this.lookAfterSending(wish) : outcome
  }

  /** What can't have been done leaves no doubt behind, unless an earlier attempt has. */
  private async send(wish: Wish, open: OpenWish): Promise<Outcome<Created>> {
    if (this.session.isOver) return { status: 'ended' }
    const before = this.wishes.get(wish)
    this.wishes.set(wish, { ...open, sentAt: Date.now(), isInDoubt: true })
    const outcome = await this.steps.create(wish, open.key)
    if (isDoubtful(outcome) || outcome.status === 'done' || outcome.status === 'ended') return outcome
    if (before && outcome.status !== 'refused') this.wishes.set(wish, before)
    else this.wishes.delete(wish)
    return outcome
  }

  private async lookAfterSending(wish: Wish): Promise<Outcome<Created>> {
    const open = this.wishes.get(wish)
    const found = open ? await this.lookFor(wish, open) : ({ status: 'unanswered' } as const)
    if (found.status !== 'done') return found
    if (found.value !== undefined) return done(found.value)
    // Should it come all the same, the next attempt finds it before it sends anything.
    if (open) this.wishes.set(wish, { ...open, isInDoubt: false })
    return { status: 'failed' }
  }

  /** Asks again and again until it is there, or has been sent so long ago that it would be. */
  private async lookFor(wish: Wish, { sentAt, known }: OpenWish): Promise<Outcome<Created | undefined>> {
    let left = Math.min(timeToSettle, Math.max(0, sentAt + timeToSettle - Date.now()))
    for (let pause = 500; ; pause *= 2) {
      const found = await this.find(wish, known)
      const isOver = left === 0 || (found.status === 'done' && found.value !== undefined)
      if (isOver || found.status === 'offline' || found.status === 'ended') return found
      if (isPatienceLost()) return { status: 'unanswered' }
      await after(Math.min(pause, left))
      left -= Math.min(pause, left)
    }
  }

  /** The one that wasn't there before it was sent. */
  private async find(wish: Wish, known: OpenWish['known']): Promise<Outcome<Created | undefined>> {
    const found = await this.look(wish)
    if (found.status !== 'done') return found
    return done(found.value.find((created) => !known?.includes(this.steps.idOf(created))))
  }

  private look(wish: Wish): Promise<Outcome<readonly Created[]>> {
    const silence = after(patience).then((): Outcome<never> => ({ status: 'unanswered' }))
    return Promise.race([this.steps.list(wish), silence])
  }
}

/** Nobody who knows has said that nothing was done. */
function isDoubtful(outcome: Outcome<unknown>) {
  switch (outcome.status) {
    case 'unanswered':
      return true
    case 'failed':
      return !outcome.isUndone
    case 'refused':
      return outcome.isHearsay === true
    default:
      return false
  }
}
