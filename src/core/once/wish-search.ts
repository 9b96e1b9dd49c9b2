import { after } from '../after'
import { isPatienceLost } from '../back-hold'
import { done, type Outcome } from '../outcome'
import { withPatience } from '../with-patience'
import { isElse, type SentWish } from './wishes'

/** The lists that tell what exists. */
export interface WishLists<Wish, Created> {
  /** All that exists and looks like the wish, the newest first. Where all is `known`, what follows is older. */
  list: (wish: Wish, known?: readonly string[]) => Promise<Outcome<readonly Created[]>>
  /** The list may have any number of pages: `findRows` gives each the time that any other list has as a whole. */
  isPaged?: boolean
  /** For a list without end, in which what is new stands first: its newest rows, whether they look like a wish or not. */
  listNewest?: () => Promise<Outcome<readonly Created[]>>
  idOf: (created: Created) => string
}

type Found<Created> = Promise<Outcome<Created | undefined>>

/** So long after sending, what isn't in the list may still come. */
const timeToSettle = 12_000

/** Looks for what may have come of a wish. */
export class WishSearch<Wish, Created> {
  constructor(
    private readonly lists: WishLists<Wish, Created>,
    /** The session is over: nothing is asked for the trader who signs in next. */
    private readonly isOver: () => boolean,
  ) {}

  /** What is there before the wish goes out, to tell the new one from it. */
  readonly lookBefore = (wish: Wish) => {
    const { listNewest } = this.lists
    return listNewest ? this.ask(listNewest) : this.look(wish)
  }

  readonly look = (wish: Wish, known?: readonly string[]) => this.ask(() => this.lists.list(wish, known))

  /** Asks for the list again and again, until what was sent stands in it or `timeToSettle` is over. */
  readonly lookFor = async (wish: Wish, sent: SentWish): Found<Created> => {
    let left = Math.min(timeToSettle, Math.max(0, sent.sentAt + timeToSettle - Date.now()))
    for (let pause = 500; ; pause *= 2) {
      const found = await this.find(wish, sent)
      const isOver = left === 0 || (found.status === 'done' && found.value !== undefined)
      if (isOver || found.status === 'offline' || found.status === 'ended') return found
      if (isPatienceLost()) return { status: 'unanswered' }
      await after(Math.min(pause, left))
      left -= Math.min(pause, left)
    }
  }

  /** The first that looks like the wish and may be what has come of it. */
  private async find(wish: Wish, sent: SentWish): Found<Created> {
    const found = await this.look(wish, sent.known)
    if (found.status !== 'done') return found
    return done(found.value.find((created) => !isElse(sent, this.lists.idOf(created))))
  }

  private async ask(list: () => Promise<Outcome<readonly Created[]>>): Promise<Outcome<readonly Created[]>> {
    if (this.isOver()) return { status: 'ended' }
    return this.lists.isPaged ? list() : withPatience(list())
  }
}
