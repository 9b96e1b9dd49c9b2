/*
 * Plays a visit to a foreign page in a frame against a small model of the browser's history, and
 * checks that BackKey then reports each press of back exactly once. BackKey lays its spare entries
 * in BrowserHistory, whose go answers late through the popstate listener, as a browser does.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { after } from '../core/after'
import { BackKey } from './back-key'

/** A browser that doesn't name its entries. Pages in frames add some of their own, which stay when the frame is gone. */
class BrowserHistory {
  private entries: { state: unknown }[] = [{ state: null }]
  private place = 0
  private readonly listeners = new Map<string, (event: { state?: unknown }) => void>()

  readonly listen = (type: string, listener: () => void) => void this.listeners.set(type, listener)

  get length() {
    return this.entries.length
  }

  get state() {
    return this.entries[this.place]!.state
  }

  /**
   * Cuts off what lay ahead: from place 1 of four entries, the new one becomes entry 2 and the old
   * 2 and 3 are gone.
   */
  private add(entry: { state: unknown }) {
    this.entries = [...this.entries.slice(0, ++this.place), entry]
  }

  pushState(state: unknown) {
    this.add({ state })
  }

  followLinkInFrame() {
    // The same state object is kept, so go sees no change between such entries and fires no
    // popstate: these are the dead presses.
    this.add({ state: this.state })
  }

  readonly touch = () => this.listeners.get('click')!({})

  async go(steps: number) {
    await after(0)
    const { state } = this
    this.place += steps
    if (this.place < 0) throw new Error('He has left the app')
    if (this.state !== state) this.listeners.get('popstate')!({ state: this.state })
  }
}

afterEach(() => void vi.unstubAllGlobals())

test.each([
  ['which closes by itself', { stepsBack: 0, isTouched: false }],
  ['in which he has gone back', { stepsBack: 2, isTouched: false }],
  ['which he leaves by a button of the app', { stepsBack: 0, isTouched: true }],
])('after three links in a foreign page, %s, each press of back counts', async (_, { stepsBack, isTouched }) => {
  const history = new BrowserHistory()
  // Both stubs must be there before BackKey is made, since it reads the history and adds its
  // listeners at once.
  vi.stubGlobal('history', history)
  vi.stubGlobal('addEventListener', history.listen)
  const onPress = vi.fn()
  const key = new BackKey(() => true, onPress)
  for (let page = 0; page < 3; page++) history.touch()
  for (let link = 0; link < 3; link++) history.followLinkInFrame()
  await history.go(-stepsBack)
  if (isTouched) history.touch()
  key.prepare({ hasFrameClosed: true })
  for (let press = 1; press < 5; press++) {
    await after(10)
    await history.go(-1)
    expect(onPress).toHaveBeenCalledTimes(press)
  }
})
