import { type SentWish, textOf, type WishBook } from './wishes'

/**
 * What one form has sent, until that is answered. A second window may settle the same wish in the `WishBook` meanwhile:
 * this form keeps its key and known ids all the same, so that sending it again from here makes no second one. All else
 * is as the book has it.
 */
export class HeldWishes<Wish> {
  /** Each under its text. */
  private readonly held = new Map<string, SentWish>()

  constructor(private readonly book: Pick<WishBook<Wish>, 'get' | 'set' | 'delete'>) {}

  get isEmpty() {
    return this.held.size === 0
  }

  readonly has = (wish: Wish) => this.held.has(textOf(wish))

  readonly get = (wish: Wish): SentWish | undefined => {
    const [held, noted] = [this.held.get(textOf(wish)), this.book.get(wish)]
    if (!held || noted?.key !== held.key) return held ?? noted
    // A second window may have sent the same again.
    const sentAt = Math.max(held.sentAt, noted.sentAt)
    return { ...held, sentAt, isInDoubt: held.isInDoubt || noted.isInDoubt }
  }

  /** Call it when he sends the wish: from then on it is this form's. */
  readonly take = (wish: Wish) => {
    const sent = this.get(wish)
    if (sent) this.held.set(textOf(wish), sent)
    return sent
  }

  readonly set = (wish: Wish, sent: SentWish) => {
    const [held, noted] = [this.held.get(textOf(wish)), this.book.get(wish)]
    this.held.set(textOf(wish), sent)
    // What a second window has settled stays so in the book: whoever sends the same from a new form wants another.
    const isSettled = held && (noted?.key !== held.key || noted.shown?.length !== held.shown?.length)
    if (!isSettled) this.book.set(wish, sent)
  }

  readonly delete = (wish: Wish) => {
    const held = this.held.get(textOf(wish))
    this.held.delete(textOf(wish))
    if (held) this.book.delete(wish, held.key)
  }
}
