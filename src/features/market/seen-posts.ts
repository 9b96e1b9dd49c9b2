import { recordSeenPost } from '../../backend/market/seen-post-log'

/** So much of a post must be in sight for the trader to have seen it. */
const seenShare = 0.8

/** The finger has let go, and the list has come to rest. */
const untilRest = 150

const untilNext = 1000

/** What moves by itself so long after the last touch is moved by the app. */
const untilAlone = 300

const touches = ['touchmove', 'wheel'] as const

/** Notes the post at which the trader stops while he scrolls through the feed, one a second at most. */
export class SeenPosts {
  private readonly posts = new WeakMap<Element, string>()
  private lastSeen = ''
  private mayRecord = true
  private resting?: ReturnType<typeof setTimeout> | undefined
  private lastTouch = 0

  constructor() {
    for (const touch of touches) addEventListener(touch, this.onTouch, { passive: true })
  }

  private readonly onTouch = () => {
    this.lastTouch = Date.now()
  }

  private readonly observer = new IntersectionObserver(
    (entries) => {
      for (const { target, intersectionRatio } of entries)
        if (intersectionRatio >= seenShare) this.lastSeen = this.posts.get(target) ?? ''
    },
    { threshold: seenShare },
  )

  /** For the `ref` of a post's place. */
  readonly watch = (postId: string) => (place: Element | null) => {
    if (!place) return
    this.posts.set(place, postId)
    this.observer.observe(place)
  }

  readonly onScroll = () => {
    if (!this.resting && Date.now() - this.lastTouch > untilAlone) return
    clearTimeout(this.resting)
    this.resting = setTimeout(this.record, untilRest)
  }

  private readonly record = () => {
    this.resting = undefined
    if (!this.mayRecord || !this.lastSeen) return
    this.mayRecord = false
    setTimeout(() => {
      this.mayRecord = true
    }, untilNext)
    void recordSeenPost(this.lastSeen)
  }

  readonly stop = () => {
    clearTimeout(this.resting)
    for (const touch of touches) removeEventListener(touch, this.onTouch)
    this.observer.disconnect()
  }
}
