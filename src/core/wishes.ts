import { isJsonMap, type JsonMap, parseJson } from './json-readers'
import { LastingRecords } from './lasting-records'
import { onLogOut } from './session'

/** What a trader wants to exist once, and has not been told the end of. */
export interface OpenWish {
  /** Every attempt at it travels under this key. */
  readonly key: string
  /** By the phone's clock. */
  readonly sentAt: number
  /** What looked the same before it was first sent, by id. Without it a list can't tell the new one from the others. */
  readonly known?: readonly string[] | undefined
  /** What looked the same in his lists after he had left the flow. */
  readonly shown?: readonly string[]
  /** It may exist, and nobody could tell so far. */
  readonly isInDoubt: boolean
}

/** Wishes by what they are, as texts. */
type Wishes = Readonly<Record<string, OpenWish>>

/** After that no back end remembers a key. */
const lifetime = 30 * 86_400_000

const isOpenWish = (value: unknown): value is OpenWish =>
  isJsonMap(value) && typeof value.key === 'string' && Number(value.sentAt) > Date.now() - lifetime

const readKind = (kinds: JsonMap, kind: string): Wishes => {
  const wishes = kinds[kind]
  return isJsonMap(wishes)
    ? Object.fromEntries(Object.entries(wishes).filter((entry): entry is [string, OpenWish] => isOpenWish(entry[1])))
    : {}
}

const records = new LastingRecords('openWishes')

/** The number of an account isn't left behind. Whoever adds one has his list looked at first. */
onLogOut('records', () => {
  const { bankAccount, ...others } = records.read()
  if (bankAccount) records.write(others)
})

/** As it lies on phones, letter for letter: an update that wrote it otherwise would send what is in doubt once more. */
const textOf = (wish: unknown) => JSON.stringify(wish)

interface Options {
  /** The service's replies don't say what they have created: only his lists show him that. */
  isNameless?: boolean
}

/**
 * The open wishes of one kind. They lie on the phone, per trader, and outlive a restart and, but for bank accounts, a
 * logout: whoever signs in again and wishes the same is still meant by the old key.
 */
export class WishBook<Wish> {
  /** The flows that are open. They lie over his lists: what those get meanwhile, he sees once he is back. */
  private readonly flows = new Set<object>()
  private unseen: (() => void)[] = []
  readonly isNameless: boolean

  constructor(
    private readonly kind: string,
    { isNameless = false }: Options = {},
  ) {
    this.isNameless = isNameless
  }

  private readonly all = (): Wishes => readKind(records.read(), this.kind)

  readonly get = (wish: Wish): OpenWish | undefined => this.all()[textOf(wish)]

  readonly set = (wish: Wish, open: OpenWish) => {
    // What his lists have got before it was sent can't be it.
    this.unseen = []
    this.write(textOf(wish), open)
  }

  readonly delete = (wish: Wish) => this.write(textOf(wish), undefined)

  /** What has been sent, and nobody could say so far whether it exists; all but the one that is wished for now. */
  readonly getInDoubt = (present?: Wish): readonly Wish[] =>
    Object.entries(this.all())
      .filter(([text, { isInDoubt }]) => isInDoubt && text !== textOf(present))
      .map(([text]) => parseJson(text) as Wish)

  /** To be called when a flow opens in which something of this kind is wished for, and `leave` when it closes. */
  readonly enter = (flow: object) => void this.flows.add(flow)

  readonly leave = (flow: object) => {
    this.flows.delete(flow)
    if (this.flows.size > 0) return
    const { unseen } = this
    this.unseen = []
    for (const see of unseen) see()
  }

  /**
   * To be called with the id of what exists once the trader knows what it is. So it is none of the others that are still
   * open, however much it looks like them.
   */
  readonly tell = (id: string) => {
    for (const [text, open] of Object.entries(this.all()))
      if (open.known && !open.known.includes(id)) this.write(text, { ...open, known: [...open.known, id] })
  }

  /**
   * To be called with each list that he is shown: it tells him what he may have created, and the next that looks the same
   * is a new wish. `findEqual` gives the ids of all that looks as a wish does.
   */
  readonly see = (findEqual: (wish: Wish) => readonly string[]) => {
    // Lists of what is nameless are pages of their own: no flow is opened from there.
    if (this.flows.size > 0 && !this.isNameless) return void this.unseen.push(() => this.see(findEqual))
    for (const [text, open] of Object.entries(this.all())) {
      const seen = findEqual(parseJson(text) as Wish)
      const created = open.known && seen.find((id) => !open.known?.includes(id))
      if (created !== undefined) {
        this.write(text, undefined)
        this.tell(created)
      } else if (!open.known && seen.some((id) => !open.shown?.includes(id))) {
        const shown = [...new Set([...(open.shown ?? []), ...seen])]
        this.write(text, this.isNameless ? undefined : { ...open, shown, isInDoubt: false })
      }
    }
  }

  private write(text: string, open: OpenWish | undefined) {
    const wishes = this.all()
    const { [text]: gone, ...others } = wishes
    if (gone || open) records.write({ ...records.read(), [this.kind]: open ? { ...wishes, [text]: open } : others })
  }
}
