import { isJsonMap, type JsonMap } from './json-readers'
import { LastingRecords } from './lasting-records'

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

/**
 * The open wishes of one kind. They lie on the phone, per trader, and outlive a restart and a logout: whoever signs in
 * again and wishes the same is still meant by the old key.
 */
export class WishBook {
  /** The open flows in which something is wished for. They cover his lists, and tell themselves what becomes of it. */
  private readonly flows = new Set<object>()
  /** What his lists have got meanwhile. He sees it when he is back. */
  private covered: (() => void)[] = []

  constructor(private readonly kind: string) {}

  readonly all = (): Wishes => readKind(records.read(), this.kind)

  readonly get = (text: string): OpenWish | undefined => this.all()[text]

  readonly set = (text: string, wish: OpenWish) => {
    // What came earlier can't show it.
    this.covered = []
    this.write({ ...this.all(), [text]: wish })
  }

  readonly delete = (text: string) => {
    const { [text]: gone, ...others } = this.all()
    if (gone) this.write(others)
  }

  readonly enter = (flow: object) => void this.flows.add(flow)

  /** The flow is over, whatever became of its wishes. */
  readonly leave = (flow: object) => {
    this.flows.delete(flow)
    if (this.flows.size > 0) return
    const { covered } = this
    this.covered = []
    for (const see of covered) see()
  }

  /**
   * Something exists, and the trader has been shown it as what it is. So it is none of the others that are still open,
   * however much it looks like them.
   */
  readonly tell = (id: string) => {
    const others = Object.entries(this.all()).filter(([, { known }]) => known && !known.includes(id))
    for (const [text, wish] of others) this.write({ ...this.all(), [text]: { ...wish, known: [...wish.known!, id] } })
  }

  /** His own list shows him what he may have created: the next that looks the same is a new wish. */
  readonly see = <Row>(rows: readonly Row[], idOf: (row: Row) => string, fits: (text: string, row: Row) => boolean) => {
    if (this.flows.size > 0) return void this.covered.push(() => this.see(rows, idOf, fits))
    for (const [text, wish] of Object.entries(this.all())) {
      const seen = rows.filter((row) => fits(text, row)).map(idOf)
      const isNew = (id: string) => !wish.known?.includes(id)
      const created = wish.known && seen.find(isNew)
      if (created) {
        this.delete(text)
        this.tell(created)
      } else if (!wish.known && seen.some((id) => !wish.shown?.includes(id))) {
        const shown = [...new Set([...(wish.shown ?? []), ...seen])]
        this.write({ ...this.all(), [text]: { ...wish, shown, isInDoubt: false } })
      }
    }
  }

  private write(wishes: Wishes) {
    records.write({ ...records.read(), [this.kind]: wishes })
  }
}
