import { dayLength } from '../day-length'
import { isJsonMap, type JsonMap, parseJson } from '../json-readers'
import type { WhenRead } from '../loading/when-seen'
import { sentWishes } from './sent-wishes'

/** What the phone keeps of something that must be created once, until the trader knows what became of it. */
export interface SentWish {
  /** Goes out with every attempt, so that a service that knows keys creates it once. */
  readonly key: string
  /** The last attempt, by the phone's clock. */
  readonly sentAt: number
  /** The ids of what looks the same and is something else. Absent where nobody asked what was there before it. */
  readonly known?: readonly string[] | undefined
  /** Only without `known`: the ids of what he knows of, such as what stood in his lists after he had left the form. */
  readonly shown?: readonly string[]
  /** It may exist: it was sent, and neither an answer nor a list has told what became of it. */
  readonly isInDoubt: boolean
}

/** Whether he knows the id as that of something else. */
export const isElse = ({ known, shown }: SentWish, id: string) => [known, shown].flat().includes(id)

/** Each under its text, as `textOf` gives it. */
type Wishes = Readonly<Record<string, SentWish>>

/** After that no back end remembers a key. */
const lifetime = 30 * dayLength

const isSentWish = (value: unknown): value is SentWish =>
  isJsonMap(value) && typeof value.key === 'string' && Number(value.sentAt) > Date.now() - lifetime

const readKind = (kinds: JsonMap, kind: string): Wishes => {
  const wishes = kinds[kind]
  return isJsonMap(wishes)
    ? Object.fromEntries(Object.entries(wishes).filter((entry): entry is [string, SentWish] => isSentWish(entry[1])))
    : {}
}

/** Never change it by a letter: wishes on phones are found again by this text, and one that isn't is sent twice. */
export const textOf = (wish: unknown) => JSON.stringify(wish)

interface Options {
  /** The service's reply brings no id of what it has created: only his lists show it. */
  isNameless?: boolean
}

/**
 * What the trader has sent of one kind, such as orders, until he knows what became of it. Make one book for each kind,
 * hand it to each `Creation` of that kind, and call `see` with every list in which he finds such things. It lies on the
 * phone and outlives a restart and, but for bank accounts, a logout: the same goes out under the same key again.
 */
export class WishBook<Wish> {
  /** The forms that are open. They cover his lists: what `see` is told meanwhile counts once the last has closed. */
  private readonly flows = new Set<object>()
  private unseen: (() => void)[] = []
  /** What has come of each wish since the start, as far as he has been told. */
  private readonly told = new Map<string, readonly string[]>()
  readonly isNameless: boolean

  constructor(
    private readonly kind: string,
    { isNameless = false }: Options = {},
  ) {
    this.isNameless = isNameless
  }

  readonly getTold = (wish: Wish) => this.told.get(textOf(wish)) ?? []

  private readonly all = (): Wishes => readKind(sentWishes.read(), this.kind)

  readonly get = (wish: Wish): SentWish | undefined => this.all()[textOf(wish)]

  readonly set = (wish: Wish, sent: SentWish) => {
    // Lists that came before it was sent can't show it.
    this.unseen = []
    this.write(textOf(wish), sent)
  }

  /** Wait for it before a wish goes out. */
  readonly untilSafe = sentWishes.untilSafe

  /** One with another key stays: a second window has sent the same. */
  readonly delete = (wish: Wish, key: string) => {
    if (this.get(wish)?.key === key) this.write(textOf(wish), undefined)
  }

  /** All that may exist already, but for `present`, which he is about to send. `Creation.settle` finds out. */
  readonly getInDoubt = (present?: Wish): readonly Wish[] =>
    Object.entries(this.all())
      .filter(([text, { isInDoubt }]) => isInDoubt && text !== textOf(present))
      .map(([text]) => parseJson(text) as Wish)

  /** `Creation` calls it when a form for something of this kind opens, and `leave` when that closes. */
  readonly enter = (flow: object) => void this.flows.add(flow)

  readonly leave = (flow: object) => {
    this.flows.delete(flow)
    if (this.flows.size > 0) return
    const { unseen } = this
    this.unseen = []
    for (const see of unseen) see()
  }

  /** Call it with the id of what he knows to have come of a wish, so that it is taken for no other one like it. */
  readonly tell = (wish: Wish, id: string) => {
    // The back end hasn't said which it is.
    if (!id) return
    this.told.set(textOf(wish), [...this.getTold(wish), id])
    for (const [text, sent] of Object.entries(this.all()))
      if (sent.known && !sent.known.includes(id)) this.write(text, { ...sent, known: [...sent.known, id] })
  }

  /**
   * Call it with each list that he is shown, whenever its rows have come, and with nothing that he doesn't see, such as
   * what a covered page loads: he would send it again, and have it twice. `findEqual` gives the ids of all in it that
   * look like a wish. The one that he reads there is no longer in doubt, and when he sends the same again, he wants
   * another one. Without `whenRead` he has read them all.
   */
  readonly see = (findEqual: (wish: Wish) => readonly string[], whenRead: WhenRead = (_, learn) => learn()) => {
    for (const [text, { key }] of Object.entries(this.all()))
      for (const id of findEqual(parseJson(text) as Wish)) whenRead(id, () => this.learn(text, key, id))
  }

  /** He has read a row that looks like a wish. The key tells whether that was sent before the row's list came. */
  private learn(text: string, key: string, id: string) {
    // What is nameless has its lists on pages of their own: no form covers them.
    if (this.flows.size > 0 && !this.isNameless) return void this.unseen.push(() => this.learn(text, key, id))
    // Read anew: a row that has just told of one wish tells of no other.
    const sent = this.all()[text]
    if (sent?.key !== key || (sent.known ?? sent.shown)?.includes(id)) return
    if (sent.known || this.isNameless) this.write(text, undefined)
    else this.write(text, { ...sent, shown: [...(sent.shown ?? []), id], isInDoubt: false })
    if (sent.known) this.tell(parseJson(text) as Wish, id)
  }

  private write(text: string, sent: SentWish | undefined) {
    const wishes = this.all()
    const { [text]: gone, ...others } = wishes
    if (gone || sent)
      sentWishes.write({ ...sentWishes.read(), [this.kind]: sent ? { ...wishes, [text]: sent } : others })
  }
}
