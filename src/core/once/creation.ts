import { effect, signal } from '@preact/signals'
import { after } from '../after'
import { AppPreferences } from '../app-preferences'
import { isPatienceLost } from '../back-hold'
import { whenInForeground } from '../foreground'
import { type Addition, endAddition, endChange } from '../loading/changes'
import { done, type Outcome } from '../outcome'
import { currentSession } from '../session'
import { HeldWishes } from './held-wishes'
import { knowsKeys, type ServiceName } from './keyed-services'
import { type WishLists, WishSearch } from './wish-search'
import { isElse, type SentWish, textOf, type WishBook } from './wishes'

interface Steps<Wish, Created> extends WishLists<Wish, Created> {
  /**
   * Where it is created. After a lost answer, a service that knows keys is sent the same again; with any other, and
   * where none is given, `list` tells whether it exists.
   */
  service?: ServiceName
  /** Every attempt at one wish gets the same key. */
  create: (wish: Wish, key: string) => Promise<Outcome<Created>>
  /** The same as he had it before him when he began; nothing where it wasn't told. It counts where `list` fails. */
  listBefore?: (wish: Wish) => readonly Created[] | undefined
  /** The lists of such things begin anew once it exists, or may. */
  adds?: Addition | undefined
  /** True where there can be only one such thing: whatever `list` finds is the one. */
  isUnique?: boolean
  /** True while the phone may have forgotten a wish: what looks the same is taken for it, and nothing is sent. */
  looksFirst?: () => boolean
  /** Does the rest once it exists, such as attaching files. Called until it succeeds, it must do nothing twice. */
  complete?: (created: Created) => Promise<Outcome<unknown>>
}

/** `unsure`: it was sent and may exist. `created`: it exists, but `complete` has failed. */
export type CreationState = 'new' | 'unsure' | 'created'

/** How the last attempt went wrong. The screen says so until the next one. */
export type CreationNotice = 'failed' | 'unsure' | 'created'

/** Told whether he wants another one beside the earlier one that exists. */
type TakeAnswer = (wantsAnother: boolean) => void

/** After such a pause he is taken to have changed what he wanted to. */
const untilChanged = 400

/** Between the attempts at a service that knows keys. */
const pausesToSend = [500, 2000, 5000]

/** Without the functions that hand out wishes: so creations whose wishes differ, as of orders, can share a book. */
type Book<Wish> = Omit<WishBook<Wish>, 'getInDoubt' | 'see'>

/**
 * Creates something that must exist once, over a connection that loses answers. Make one when the form opens, call
 * `run` through a `Submit` to send his wish, and `leave` when the form closes; `CreationForm` does the last two. The
 * wish is what he wants, without the addresses of files. Until he knows what became of it, the same wish goes out under
 * the same key, also after a restart and from a new form. It is made for one thing: once that exists, `run` gives it back
 * for any wish, so whoever wants another makes a new one.
 */
export class Creation<Wish, Created> {
  readonly state = signal<CreationState>('new')
  private readonly isUnderWay = signal(false)
  /** The text of the wish at which the last attempt has failed. */
  private readonly failed = signal('')
  private created?: Created
  /** The session in which `run` was called: after it, nothing is sent or asked for the trader who signs in next. */
  private session = currentSession()
  private beforeSending?: (() => Promise<unknown>) | undefined
  /** What `prepare` has found: the ids of what looks the same, under the wish's text. */
  private readonly seen = new Map<string, readonly string[]>()
  private readonly held: HeldWishes<Wish>
  private readonly search

  constructor(
    private readonly steps: Steps<Wish, Created>,
    private readonly wishes: Book<Wish>,
  ) {
    this.held = new HeldWishes(wishes)
    this.search = new WishSearch(steps, () => this.session.isOver)
    wishes.enter(this)
  }

  /** False only where it is certain that nothing has come of anything that this form has sent. */
  get mayExist() {
    return this.created !== undefined || !this.held.isEmpty
  }

  /** What the screen has to say of this wish, also when an earlier form has sent it. */
  readonly getNotice = (wish: Wish): CreationNotice | undefined => {
    if (this.state.value !== 'new') return this.state.value
    // The book has it in doubt until he knows the answer: no reason for a notice.
    if (this.isUnderWay.value || this.created !== undefined) return undefined
    if (this.held.get(wish)?.isInDoubt) return 'unsure'
    return this.failed.value === textOf(wish) ? 'failed' : undefined
  }

  /** The wish goes out or has gone out as it stands, from this form or an earlier one, and something may come of it. */
  readonly hasSent = (wish: Wish) => this.isUnderWay.peek() || this.held.get(wish) !== undefined

  /** Call it while he reads what he is about to send. It asks what looks the same, to tell the new one from that. */
  readonly prepare = async (wish: Wish): Promise<Outcome<unknown>> => {
    const text = textOf(wish)
    if (this.steps.isUnique || this.seen.has(text) || this.held.get(wish)) return done(undefined)
    const found = await this.search.lookBefore(wish)
    if (found.status === 'done') this.seen.set(text, found.value.map(this.steps.idOf))
    return found
  }

  /** Calls `prepare` whenever he pauses, for a form that he may still change. Returns the way to stop. */
  readonly follow = (getWish: () => Wish | undefined) =>
    effect(() => {
      const wish = getWish()
      const pause = wish && setTimeout(() => void this.prepare(wish), untilChanged)
      return () => clearTimeout(pause)
    })

  /**
   * Creates it, or does what is missing of it. Done only when `complete` has succeeded too. `beforeSending` is waited for
   * whenever it is about to go out.
   */
  readonly run = async (wish: Wish, beforeSending?: () => Promise<unknown>): Promise<Outcome<Created>> => {
    this.isUnderWay.value = true
    this.session = currentSession()
    this.beforeSending = beforeSending
    try {
      return await this.attempt(wish)
    } finally {
      this.isUnderWay.value = false
      if (this.created === undefined) endChange(this.state.peek() === 'unsure' ? this.steps.adds : undefined)
    }
  }

  private async attempt(wish: Wish): Promise<Outcome<Created>> {
    this.failed.value = ''
    const creation = this.created === undefined ? await this.create(wish) : done(this.created)
    if (creation.status !== 'done') {
      this.state.value = this.held.get(wish)?.isInDoubt ? 'unsure' : 'new'
      this.failed.value = textOf(wish)
      // The form says what nobody knows.
      if (creation.status !== 'ended')
        whenInForeground(() => {
          AppPreferences.doubtsReadUntil = Date.now()
        })
      return creation
    }
    this.created = creation.value
    const rest = (await this.steps.complete?.(creation.value)) ?? creation
    if (rest.status === 'ended') return rest
    await endAddition(this.steps.adds)
    if (this.session.isOver) return { status: 'ended' }
    whenInForeground(() => {
      this.held.delete(wish)
      this.wishes.tell(wish, this.steps.idOf(creation.value))
    })
    if (rest.status === 'done') return creation
    this.state.value = 'created'
    return rest
  }

  /** Finds out whether something exists that an earlier form has sent, and sends nothing. */
  private async trace(wish: Wish, sent: SentWish): Promise<Outcome<Created | undefined>> {
    const found = await this.search.lookFor(wish, sent)
    if (found.status !== 'done') return found
    if (found.value === undefined) this.wishes.set(wish, { ...sent, isInDoubt: false })
    else endChange(this.steps.adds)
    return found
  }

  /** He knows that a wish of an earlier form exists: it is no longer in doubt, and taken for no other one. */
  private conclude(wish: Wish, { key }: SentWish, created: Created) {
    const id = this.steps.idOf(created)
    this.wishes.delete(wish, key)
    this.wishes.tell(wish, id)
    // It may have come after `prepare` had asked.
    for (const [text, ids] of this.seen) this.seen.set(text, [...ids, id])
  }

  /**
   * Call it with the book's `getInDoubt` before something else is sent. It returns the first wish that exists, or of
   * which that can't be found out; nothing when none of them exists. Call `tell` as soon as he is told of one that
   * exists: until then it stays in doubt.
   */
  readonly settle = async (doubts: readonly Wish[]) => {
    for (const wish of doubts) {
      const sent = this.wishes.get(wish)
      if (!sent) continue
      const outcome = await this.trace(wish, sent)
      if (outcome.status !== 'done') return { wish, outcome, tell: () => {} }
      const { value } = outcome
      if (value === undefined) continue
      return { wish, outcome, tell: () => whenInForeground(() => this.conclude(wish, sent, value)) }
    }
    return undefined
  }

  /**
   * Call it before the wish is sent. Where an earlier form has sent the same, it looks whether that exists. If it does,
   * ask the trader whether he wants another one, and hand his answer to the function that comes back: he may know the
   * earlier one from a list from which the app can't tell. Until he has answered, that one stays in doubt, and nothing
   * may be sent.
   */
  readonly findEarlier = (wish: Wish) => {
    const isOwn = this.created !== undefined || this.held.has(wish)
    const sent = isOwn ? undefined : this.wishes.get(wish)
    return sent && this.lookForEarlier(wish, sent)
  }

  private async lookForEarlier(wish: Wish, sent: SentWish): Promise<Outcome<TakeAnswer | undefined>> {
    const found = await this.search.look(wish, sent.known)
    if (found.status !== 'done') return found
    const ids = found.value.map(this.steps.idOf)
    const earlier = found.value.find((_, place) => !isElse(sent, ids[place]!))
    if (earlier === undefined) return done(undefined)
    return done((wantsAnother) => {
      if (wantsAnother) {
        this.conclude(wish, sent, earlier)
        this.seen.set(textOf(wish), ids)
      } else {
        // What is missing of it, such as its receipts, `run` still does.
        this.held.take(wish)
        this.created = earlier
      }
    })
  }

  /** Call it when the form closes: from then on he may find in his lists what it has created. */
  readonly leave = () => this.wishes.leave(this)

  private get isKeyed() {
    const { service } = this.steps
    return service !== undefined && knowsKeys(service)
  }

  private async create(wish: Wish): Promise<Outcome<Created>> {
    const forgotten = this.steps.looksFirst?.() && (await this.findForgotten(wish))
    if (forgotten) return forgotten
    const { isKeyed } = this
    // The reply won't say which one is new: only what was there before can tell.
    if (isKeyed && this.wishes.isNameless) await this.prepare(wish)
    const known = this.seen.get(textOf(wish))
    const others = known || !isKeyed ? { known } : this.getOthersBefore(wish)
    const sent = this.held.take(wish) ?? { key: crypto.randomUUID(), sentAt: 0, ...others, isInDoubt: false }
    if (!isKeyed) return this.sendAndLook(wish, sent)
    const outcome = await this.sendByKey(wish, sent)
    // Where a new key brings one that he knows, the back end makes no other.
    const id = outcome.status === 'done' && sent.sentAt > 0 && this.steps.idOf(outcome.value)
    if (!id || !isElse(sent, id)) return outcome
    // The key has brought back one that he has found in his list already: he wants another.
    this.held.delete(wish)
    this.wishes.tell(wish, id)
    if (sent.known) this.seen.set(textOf(wish), sent.known)
    return this.create(wish)
  }

  /** Nobody has said what exists. What he had before him when he began, or has been told of, is another one even so. */
  private getOthersBefore(wish: Wish): Pick<SentWish, 'known' | 'shown'> {
    const { listBefore, idOf, isUnique } = this.steps
    if (isUnique) return {}
    const [before, told] = [listBefore?.(wish), this.wishes.getTold(wish)]
    return before ? { known: [...before.map(idOf), ...told] } : { shown: told }
  }

  /** What exists and looks the same, or why that can't be found out; nothing when a new one may be sent. */
  private async findForgotten(wish: Wish): Promise<Outcome<Created> | undefined> {
    const text = textOf(wish)
    if (this.held.get(wish) || this.seen.get(text)?.length === 0) return undefined
    const found = await this.search.look(wish)
    if (found.status !== 'done') return found
    this.seen.set(text, found.value.map(this.steps.idOf))
    return found.value[0] === undefined ? undefined : done(found.value[0])
  }

  /** The service does the work of a key once: in doubt the same is sent again, and brings the first answer. */
  private async sendByKey(wish: Wish, sent: SentWish): Promise<Outcome<Created>> {
    let outcome = await this.send(wish, sent)
    for (const pause of pausesToSend) {
      if (!isDoubtful(outcome) || isPatienceLost()) break
      await after(pause)
      outcome = await this.send(wish, sent)
    }
    return outcome.status === 'failed' && isDoubtful(outcome) ? { status: 'unanswered' } : outcome
  }

  /** For services that know no keys: looks for what an earlier attempt has created, sends, and in doubt looks again. */
  private async sendAndLook(wish: Wish, sent: SentWish): Promise<Outcome<Created>> {
    const { isUnique, idOf } = this.steps
    let { known } = sent
    if (sent.sentAt) {
      const found = await this.search.lookFor(wish, sent)
      if (found.status !== 'done') return found
      if (found.value !== undefined) return done(found.value)
    } else if (!known && !isUnique) {
      const existing = await this.search.lookBefore(wish)
      if (existing.status !== 'done') return existing
      known = existing.value.map(idOf)
    }
    const outcome = await this.send(wish, { ...sent, known })
    return isDoubtful(outcome) ? this.lookAfterSending(wish) : outcome
  }

  /** The wish is in doubt from before it goes out until it is known that nothing was created. */
  private async send(wish: Wish, sent: SentWish): Promise<Outcome<Created>> {
    if (this.session.isOver) return { status: 'ended' }
    const before = this.held.get(wish)
    if (!(await this.note(wish, sent, before))) return { status: 'ended' }
    const outcome = await this.steps.create(wish, sent.key)
    const isCutOff = outcome.status === 'ended' && !outcome.isUndone
    if (isDoubtful(outcome) || outcome.status === 'done' || isCutOff) return outcome
    const isRefused = outcome.status === 'refused'
    // Without keys, a refusal tells nothing of the attempts before it: they may come late.
    if (!before || (isRefused && this.isKeyed)) this.held.delete(wish)
    else this.held.set(wish, isRefused ? { ...before, isInDoubt: false } : before)
    return outcome
  }

  /**
   * Notes that the wish goes out, so that the phone knows it also when its battery dies now. False where the session has
   * ended meanwhile: then nothing may go out, and the wish stands as before.
   */
  private async note(wish: Wish, sent: SentWish, before: SentWish | undefined) {
    const { ending } = this.session
    // At once: a moment later nobody knows whose wish it was.
    const takeBack = () => (before ? this.held.set(wish, before) : this.held.delete(wish))
    ending.addEventListener('abort', takeBack)
    this.held.set(wish, { ...sent, sentAt: Date.now(), isInDoubt: true })
    await Promise.all([this.beforeSending?.(), this.wishes.untilSafe()])
    ending.removeEventListener('abort', takeBack)
    return !ending.aborted
  }

  private async lookAfterSending(wish: Wish): Promise<Outcome<Created>> {
    const sent = this.held.get(wish)
    const found = sent ? await this.search.lookFor(wish, sent) : ({ status: 'unanswered' } as const)
    if (found.status !== 'done') return found
    if (found.value !== undefined) return done(found.value)
    // Should it come all the same, the next attempt finds it before it sends anything.
    if (sent) this.held.set(wish, { ...sent, isInDoubt: false })
    return { status: 'failed' }
  }
}

/** True when it may have been created, although the answer doesn't say so. */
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
