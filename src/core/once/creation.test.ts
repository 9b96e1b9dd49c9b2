/*
 * Plays lost answers, restarts, second windows and sign-outs against `Creation` and `WishBook`,
 * and checks that a wish is created once and that the notice fits what is known. `backEnd` hands
 * out scripted answers, and `attempt` runs one try to its end on fake timers. Where
 * `rememberKeyed` is called, a repeated request is recognised by its key; elsewhere the list
 * before sending is compared with the one after it. Books of the same name share what they have
 * noted, so a new one stands for a restarted app or another window.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { isInForeground } from '../foreground'
import { done, type Outcome } from '../outcome'
import { renewSession } from '../session'
import { Creation, type CreationNotice } from './creation'
import { rememberKeyed } from './keyed-services'
import { WishBook } from './wishes'

// Wishes noted by one test would otherwise put those of the next in doubt, as many use the same
// name and the same "onions".
beforeEach(() => {
  vi.useFakeTimers()
  localStorage.clear()
})
afterEach(() => void vi.useRealTimers())

type Status = Outcome<unknown>['status']
/** What the back end does: the ids that its list holds, or how a request ends. */
type Answer = Status | readonly string[] | 'silence'

/** Plays the answers of a back end in their order; one that nobody expects fails the test. */
function backEnd(script: { create?: Answer[]; list?: Answer[]; complete?: Answer[] }) {
  // Works on a copy, because `shift` empties it while the script itself is still needed: for
  // counting the calls, or for a second round.
  const player = (answers: Answer[] = []) => {
    const left = [...answers]
    return vi.fn(async (..._: unknown[]): Promise<Outcome<never>> => {
      // An empty list is truthy, so it counts as an answer; only a script that has run out throws.
      const answer = left.shift()
      if (!answer) throw new Error('Nobody expected this request')
      // Never resolves, like a request during which the app is closed. Whoever awaits it hangs, so
      // such tests don't await the run.
      if (answer === 'silence') await new Promise(() => {})
      if (Array.isArray(answer)) return done(answer) as Outcome<never>
      // What `create` makes has the id "7", unlike the "3" and "4" that the lists of many tests
      // hold.
      return (answer === 'done' ? done('7') : { status: answer }) as Outcome<never>
    })
  }
  const [create, list, complete] = [player(script.create), player(script.list), player(script.complete)]
  return { service: 'APP' as const, idOf: (id: string) => id, create, list, complete }
}

/**
 * The run is awaited only after the timers have been run: its pauses between two tries or looks
 * are on the fake clock and would otherwise never end.
 */
async function attempt(creation: Creation<string, string>, wish = 'onions') {
  const result = creation.run(wish)
  await vi.runAllTimersAsync()
  return (await result).status
}

/**
 * That many looks at an empty list. One before the request and six after it make up a whole
 * attempt in vain, hence the `absent(7)` below.
 */
const absent = (times: number) => Array.from({ length: times }, () => [])

/**
 * An id that is in a later list but not in the one before sending is taken for the new order:
 * ['3'] and then ['3', '4'] means that "4" is it. The notice can outlast success: "unsure" and
 * "created" still stand after the attempt that ends as "done".
 */
const cases: {
  name: string
  script: Parameters<typeof backEnd>[0]
  /** After each attempt: how it ended, and what is said above the order. */
  attempts: [Status, CreationNotice | undefined][]
}[] = [
  {
    name: 'all goes well',
    script: { list: [[]], create: ['done'], complete: ['done'] },
    attempts: [['done', undefined]],
  },
  {
    name: 'nobody says what exists already: nothing is sent',
    script: { list: ['failed', 'offline', []], create: ['done'], complete: ['done'] },
    attempts: [
      ['failed', 'failed'],
      ['offline', 'failed'],
      ['done', undefined],
    ],
  },
  {
    name: 'the connection is gone, or it is turned down: the same is sent again',
    script: { list: [[], [], []], create: ['offline', 'refused', 'done'], complete: ['done'] },
    attempts: [
      ['offline', 'failed'],
      ['refused', 'failed'],
      ['done', undefined],
    ],
  },
  {
    name: 'the back end breaks down when the order is there already',
    script: { list: [['3'], ['3', '4']], create: ['failed'], complete: ['done'] },
    attempts: [['done', undefined]],
  },
  {
    name: 'the answer is lost, and the order shows only at the third look',
    script: { list: [[], [], [], ['4']], create: ['unanswered'], complete: ['done'] },
    attempts: [['done', undefined]],
  },
  {
    name: 'the request itself is lost: it is looked for for a while, and once more before it is sent again',
    script: { list: [...absent(7), []], create: ['unanswered', 'done'], complete: ['done'] },
    attempts: [
      ['failed', 'failed'],
      ['done', undefined],
    ],
  },
  {
    name: 'it comes late, after a second attempt was turned down',
    script: { list: [...absent(7), [], ['4']], create: ['unanswered', 'refused'], complete: ['done'] },
    attempts: [
      ['failed', 'failed'],
      ['refused', 'failed'],
      ['done', undefined],
    ],
  },
  {
    name: 'the connection is gone: nobody waits for a second look',
    script: { list: [[], 'offline', ['4']], create: ['unanswered'], complete: ['done'] },
    attempts: [
      ['offline', 'unsure'],
      ['done', 'unsure'],
    ],
  },
  {
    name: 'the order is there, the rest is not: only the rest is tried again',
    script: { list: [[]], create: ['done'], complete: ['failed', 'offline', 'done'] },
    attempts: [
      ['failed', 'created'],
      ['offline', 'created'],
      ['done', 'created'],
    ],
  },
]

// One creation serves for all attempts of a case, since each depends on what the one before has
// left behind.
it.each(cases)('$name', async ({ script, attempts }) => {
  const steps = backEnd(script)
  const creation = new Creation<string, string>(steps, new WishBook<string>('order'))
  for (const [status, notice] of attempts) {
    expect(await attempt(creation)).toBe(status)
    expect(creation.getNotice('onions')).toBe(notice)
  }
  // A request too many throws in the player; this finds the opposite, an answer that was never
  // asked for. So it also proves that nothing was created twice and that `complete` wasn't
  // skipped.
  for (const name of ['create', 'list', 'complete'] as const)
    expect(steps[name], name).toHaveBeenCalledTimes(script[name]?.length ?? 0)
})

// The first run uses up "unanswered", "failed" and "silence" under one key, and the second form
// gets "done" under the same. That settles the wish, so the next "onions" and the "potatoes" each
// have a key of their own: three in six requests.
it('sends a wish under one key until it is answered, whoever asks, and the next under another', async () => {
  rememberKeyed('APP')
  const steps = backEnd({ create: ['unanswered', 'failed', 'silence', 'done', 'done', 'done'] })
  // Form and book are new each time, so what they know of an earlier wish can only come from what
  // was noted.
  const begin = () => new Creation<string, string>({ ...steps, complete: undefined }, new WishBook<string>('order'))
  const first = begin().run('onions')
  // Long enough for two repetitions; the third request then hangs, and the run with it.
  await vi.advanceTimersByTimeAsync(5000)
  void first
  expect(begin().getNotice('onions')).toBe('unsure')
  expect(await attempt(begin())).toBe('done')
  expect(begin().getNotice('onions')).toBeUndefined()
  expect(await attempt(begin())).toBe('done')
  expect(await attempt(begin(), 'potatoes')).toBe('done')
  const keys = steps.create.mock.calls.map(([, key]) => key)
  expect(new Set(keys.slice(0, 4)).size).toBe(1)
  expect(new Set(keys).size).toBe(3)
})

// The callback gets a wish and returns the ids of the rows that look like it. "3" was known when
// the wish was sent and proves nothing; "4" wasn't, so it settles the wish and takes it out of the
// book.
it('is told by his own list once he has left, and an equal one is a new wish from then on', () => {
  const wishes = new WishBook<string>('order')
  const wish = { key: 'k', sentAt: Date.now(), known: ['3'], isInDoubt: true }
  wishes.set('onions', wish)
  const see = (ids: string[]) => wishes.see((wish) => (wish === 'onions' ? ids : []))
  see(['3'])
  expect(wishes.get('onions')).toEqual(wish)
  see(['3', '4'])
  expect(wishes.get('onions')).toBeUndefined()
})

// With a second callback, `see` settles nothing by itself: it hands over a function for each row,
// to be called once that row is read.
it('is told only by the row that he reads, and by none that came before it was sent', () => {
  const wishes = new WishBook<string>('order')
  const send = (key: string, known: string[]) =>
    wishes.set('onions', { key, sentAt: Date.now(), known, isInDoubt: true })
  const rows = new Map<string, () => void>()
  send('first', ['3'])
  wishes.see(
    () => ['4', '3'],
    (id, learn) => rows.set(id, learn),
  )
  rows.get('3')?.()
  expect(wishes.get('onions')).toBeDefined()
  rows.get('4')?.()
  expect(wishes.get('onions')).toBeUndefined()
  send('second', [])
  // "3" isn't among what the second wish knew, yet this row was shown before that wish was sent,
  // so reading it must not settle it.
  rows.get('3')?.()
  expect(wishes.get('onions')).toBeDefined()
})

// "4" fits both wishes but can have come from only one. Seeing it again must not settle the other,
// which may still be missing.
it('one in his list tells of one wish, also where two look like it', () => {
  const wishes = new WishBook<string>('order')
  for (const wish of ['onions', 'onions on a post'])
    wishes.set(wish, { key: wish, sentAt: Date.now(), known: ['3'], isInDoubt: true })
  wishes.see(() => ['3', '4'])
  expect(wishes.getInDoubt()).toHaveLength(1)
  wishes.see(() => ['3', '4'])
  expect(wishes.getInDoubt()).toHaveLength(1)
})

// While a flow is open, a list is only put by. The wish is sent after the first one, and ['3']
// then takes its place, so closing the last flow settles nothing. Leaving one of two flows isn't
// enough to learn from it.
it('learns from a list that a flow covers only once that is over', () => {
  const wishes = new WishBook<string>('order')
  const flows = [{}, {}]
  const send = () => wishes.set('onions', { key: 'k', sentAt: Date.now(), known: ['3'], isInDoubt: true })
  const see = (ids: string[]) => wishes.see((wish) => (wish === 'onions' ? ids : []))
  for (const flow of flows) wishes.enter(flow)
  see(['3', '4'])
  send()
  wishes.leave(flows[0]!)
  see(['3'])
  wishes.leave(flows[1]!)
  expect(wishes.get('onions')).toBeDefined()

  wishes.enter(flows[0]!)
  see(['3', '4'])
  expect(wishes.get('onions')).toBeDefined()
  wishes.leave(flows[0]!)
  expect(wishes.get('onions')).toBeUndefined()
})

// Four requests go unanswered under one key, and then his list shows "7". He knows now that it
// exists, so an equal wish is one more: it starts without a notice and under a new key.
it('promises nothing of a wish that would create another by now', async () => {
  rememberKeyed('APP')
  const wishes = new WishBook<string>('order')
  const steps = { ...backEnd({ create: [...Array(4).fill('unanswered'), 'done', 'done'] }), complete: undefined }
  const creation = new Creation<string, string>(steps, wishes)
  await attempt(creation)
  creation.leave()
  wishes.see((wish) => (wish === 'onions' ? ['7'] : []))
  const next = new Creation<string, string>(steps, wishes)
  expect(next.getNotice('onions')).toBeUndefined()
  await attempt(next)
  const keys = steps.create.mock.calls.map(([, key]) => key)
  expect(keys.at(-1)).not.toBe(keys[0])
})

// `settle` only looks at the list; the script has no answer for `create`, so sending would throw.
it('finds out what became of an earlier wish without sending it again', async () => {
  const book = new WishBook<string>('load')
  const trace = async (...list: string[][]) => {
    book.set('onions', { key: 'k', sentAt: Date.now(), known: ['3'], isInDoubt: true })
    const steps = backEnd({ list })
    const settled = new Creation<string, string>(steps, book).settle(['onions'])
    await vi.runAllTimersAsync()
    const isInDoubt = () => book.get('onions')?.isInDoubt
    // The doubt is read after the outcome has come but before `tell`, which is what ends it:
    // finding "4" alone leaves it at true. After six looks in vain the wish stays in the book,
    // with its doubt set to false.
    const [earlier, untilTold] = [await settled, isInDoubt()]
    earlier?.tell()
    return [earlier?.outcome, untilTold, isInDoubt()]
  }
  expect(await trace([], ['3', '4'])).toEqual([done('4'), true, undefined])
  expect(await trace(...absent(6).map(() => ['3']))).toEqual([undefined, false, false])
})

// `prepare` gets the empty list, so "4" would look new to the second wish. It has already told of
// the first, though, and must not pass for the answer to the second as well: that ends as
// "failed".
it('an earlier one of which he has just been told is not taken for the next one, should the answer to that be lost', async () => {
  const book = new WishBook<string>('order')
  book.set('onions', { key: 'k', sentAt: Date.now(), known: [], isInDoubt: true })
  const steps = { ...backEnd({ list: [[], ...Array(7).fill(['4'])], create: ['unanswered'] }), complete: undefined }
  const creation = new Creation<string, string>(steps, book)
  await creation.prepare('onions for another account')
  const earlier = await creation.settle(['onions'])
  earlier?.tell()
  expect(await attempt(creation, 'onions for another account')).toBe('failed')
})

// The back end answers "7" each time. Where "7" has already told of the payment to account 7, it
// can't be the one to account 8, so that goes out again under a second key. Where it has told of
// no other wish, the first answer is enough.
it.each([
  { name: 'goes out anew where that was taken for another wish, and he wants one more', isSent: true, keys: 2 },
  { name: 'is done where the back end gives back what exists', isSent: false, keys: 1 },
])('a wish whose key brings one that he knows $name', async ({ isSent, keys }) => {
  rememberKeyed('APP')
  const book = new WishBook<string>('payment')
  const steps = { ...backEnd({ list: [['7']], create: ['done', 'done'] }), complete: undefined }
  for (const wish of isSent ? ['to account 7', 'to account 8'] : [])
    book.set(wish, { key: wish, sentAt: Date.now(), known: [], isInDoubt: true })
  // Both wishes look like "7", but it settles only one of them; the one to account 8 stays open
  // under its old key.
  book.see(() => ['7'])
  const creation = new Creation<string, string>(steps, book)
  await creation.prepare('to account 8')
  expect(await attempt(creation, 'to account 8')).toBe('done')
  expect(new Set(steps.create.mock.calls.map(([, key]) => key)).size).toBe(keys)
})

// In both rows "7" has been told to him before the attempt: once for another wish, once through a
// list, with a wish that doesn't say what was known when it was sent.
it.each([{ known: [] }, {}])(
  'what he has read is not taken for the next one like it, should that be lost: %j',
  async (before) => {
    rememberKeyed('APP')
    const book = new WishBook<string>('order')
    book.set('onions', { key: 'k', sentAt: Date.now(), isInDoubt: true, ...before })
    // It has told of another wish, or nobody knows whether it is older than this one.
    if (before.known) book.tell('onions on a post', '7')
    else book.see(() => ['7'])
    const list = Array(9).fill(['7'])
    const steps = { ...backEnd({ list, create: ['done', ...Array(4).fill('unanswered')] }), complete: undefined }
    // The first answer brings the "7" that he has read, so it doesn't end the attempt. The request
    // goes out again, and four times nobody answers.
    expect(await attempt(new Creation<string, string>(steps, book))).toBe('unanswered')
    const settled = new Creation<string, string>(steps, book).settle(['onions'])
    await vi.runAllTimersAsync()
    // The looks show nothing but "7", which is spoken for, so the lost one isn't found.
    expect(await settled).toBeUndefined()
  },
)

// `findEarlier` finds "4", which wasn't known when the wish was sent, and brings a function that
// takes his answer: true if he wants another one, false if he means that one.
it.each([
  { means: 'another one', answer: true, sent: 1 },
  { means: 'the earlier one', answer: false, sent: 0 },
  { means: 'nothing yet', answer: undefined, sent: 0 },
])('what an earlier form has sent and exists is in doubt until he says that he means $means', async (row) => {
  const book = new WishBook<string>('order')
  const open = { key: 'k', sentAt: Date.now(), known: ['3'], isInDoubt: true }
  book.set('onions', open)
  const steps = backEnd({ list: [['4', '3']], create: ['done'], complete: ['done'] })
  const creation = new Creation<string, string>(steps, book)
  const found = await creation.findEarlier('onions')
  // Asking settles nothing: if he closes the question, the wish stays as it was.
  expect(book.get('onions')).toEqual(open)
  if (row.answer === undefined) return
  if (found?.status === 'done') found.value?.(row.answer)
  expect(await attempt(creation)).toBe('done')
  expect(steps.create.mock.calls.filter(([, key]) => key !== 'k')).toHaveLength(row.sent)
  // What is completed follows his answer: the newly created "7", or the "4" that was there, for
  // which nothing is sent.
  expect(steps.complete.mock.calls).toEqual([[row.answer ? '7' : '4']])
  expect(book.get('onions')).toBeUndefined()
})

// The first attempt creates "7", and the second is lost. The only list then shows "7", which must
// not be offered as the lost one. After a restart `listBefore` says so; otherwise the book
// remembers that he was told of it.
it.each([
  { name: 'stood before him when he began', before: ['7'], hasRestarted: true },
  { name: 'he has been told of since', before: [], hasRestarted: false },
  { name: 'he has been told of, where nothing stood before him', before: undefined, hasRestarted: false },
])('where the list hasn’t come, he isn’t asked whether he means the one that $name', async (row) => {
  rememberKeyed('APP')
  const steps = backEnd({ create: ['done', ...Array(4).fill('unanswered')], list: [['7']] })
  const book = new WishBook<string>('order')
  const begin = (wishes = book) =>
    new Creation<string, string>({ ...steps, complete: undefined, listBefore: () => row.before }, wishes)
  expect(await attempt(begin())).toBe('done')
  await attempt(begin(row.hasRestarted ? new WishBook<string>('order') : book))
  expect(await begin().findEarlier('onions')).toEqual(done(undefined))
})

// The notice belongs to the wish that was tried, so a changed order starts without one.
// `getNotice` is passed on by itself here and has to work without its object.
it('says of no other order that it has failed', async () => {
  const creation = new Creation<string, string>(backEnd({ list: ['failed'] }), new WishBook<string>('order'))
  await attempt(creation)
  expect(['onions', 'more onions'].map(creation.getNotice)).toEqual(['failed', undefined])
})

// The form that is sending has no doubt of its own yet, though another form opened meanwhile would
// already say "unsure".
it('speaks of no doubt while the first answer is on its way', async () => {
  const creation = new Creation<string, string>(
    backEnd({ list: [[]], create: ['silence'] }),
    new WishBook<string>('load'),
  )
  void creation.run('onions')
  await vi.advanceTimersByTimeAsync(100)
  expect(creation.getNotice('onions')).toBeUndefined()
})

/**
 * With keys, one attempt makes four requests, so the fifth answer belongs to the second attempt.
 * Without them the order is created by the one lost request, and "7" shows up beside the known "3"
 * when he tries again.
 */
const inDoubt: { name: string; isKeyed?: boolean; isPrepared?: boolean; script: Parameters<typeof backEnd>[0] }[] = [
  { name: 'knows keys', isKeyed: true, script: { create: [...Array(4).fill('unanswered'), 'done'] } },
  {
    name: 'knows keys, and was asked for equal ones',
    isKeyed: true,
    isPrepared: true,
    script: { list: [['3']], create: [...Array(4).fill('unanswered'), 'done'] },
  },
  { name: 'knows no keys', script: { list: [['3'], 'offline', ['7', '3']], create: ['unanswered'] } },
  {
    name: 'knows no keys, and he read that it was not saved',
    script: { list: [['3'], ...absent(6), ['7', '3']], create: ['unanswered'] },
  },
]

it.each(inDoubt)(
  'is created once, whatever a second window shows or sends meanwhile, where the back end $name',
  async ({ isKeyed, isPrepared, script }) => {
    // Both rounds run within one test, so `beforeEach` doesn't come between them and the storage
    // has to be emptied here.
    for (const wantsAnother of [false, true]) {
      localStorage.clear()
      if (isKeyed) rememberKeyed('APP')
      const [book, secondBook] = [new WishBook<string>('order'), new WishBook<string>('order')]
      const steps = { ...backEnd(script), complete: undefined }
      const creation = new Creation<string, string>(steps, book)
      if (isPrepared) await creation.prepare('onions')
      await attempt(creation)
      // The second window sees "7" and settles the wish while the first still has its form open.
      // The next attempt there must end as "done" without creating another.
      secondBook.see(() => ['7', '3'])
      const another = { key: 'another', sentAt: Date.now(), known: ['7', '3'], isInDoubt: true }
      if (wantsAnother) secondBook.set('onions', another)
      expect(await attempt(creation)).toBe('done')
      expect(new Set(steps.create.mock.calls.map(([, key]) => key)).size).toBe(1)
      expect(steps.create).toHaveBeenCalledTimes(script.create!.length)
      // A new wish from the second window has its own key; the end of the first one must neither
      // remove nor change it.
      expect(secondBook.get('onions')).toEqual(wantsAnother ? another : undefined)
    }
  },
)

// The first window tries four times before and four times after the second has settled the wish.
// Those later tries must not bring the doubt back, or the second window would send its new wish
// under the old key.
it('leaves settled what a second window has settled: whoever sends the same there wants another', async () => {
  rememberKeyed('APP')
  const [book, secondBook] = [new WishBook<string>('order'), new WishBook<string>('order')]
  const steps = { ...backEnd({ list: [['3']], create: [...Array(8).fill('unanswered'), 'done'] }), complete: undefined }
  const creation = new Creation<string, string>(steps, book)
  await creation.prepare('onions')
  await attempt(creation)
  secondBook.see(() => ['7', '3'])
  await attempt(creation)
  const second = new Creation<string, string>(steps, secondBook)
  expect(second.getNotice('onions')).toBeUndefined()
  await attempt(second)
  const keys = steps.create.mock.calls.map(([, key]) => key)
  // The last key occurs first at index 8, after eight requests, so none of them had it.
  expect(keys.indexOf(keys.at(-1))).toBe(8)
})

it('is noted before it goes out: whoever closes the app meanwhile sends the same again', async () => {
  rememberKeyed('APP')
  const steps = { ...backEnd({ create: ['silence', 'done'] }), complete: undefined }
  const begin = () => new Creation<string, string>(steps, new WishBook<string>('order'))
  void begin().run('onions')
  // Nothing is awaited between the run and this line: the wish has to be noted before `run` first
  // gives way.
  expect(begin().getNotice('onions')).toBe('unsure')
  expect(await attempt(begin())).toBe('done')
  const [[, first], [, second]] = steps.create.mock.calls as [unknown[], unknown[]]
  expect(second).toBe(first)
})

// Where keys are known, the second page sends again under the same one; where they aren't, it
// finds "7" in the list and sends nothing.
it.each([
  { name: 'knows keys', isKeyed: true, script: { create: ['done', 'done'] as Answer[] } },
  { name: 'knows no keys', isKeyed: false, script: { list: [[], ['7']], create: ['done'] as Answer[] } },
])(
  'created while he is in another app, it is in doubt until he comes back to its page, where the back end $name',
  async ({ isKeyed, script }) => {
    if (isKeyed) rememberKeyed('APP')
    const steps = { ...backEnd(script), complete: undefined }
    const begin = () => new Creation<string, string>(steps, new WishBook<string>('order'))
    isInForeground.value = false
    const first = begin()
    await attempt(first)
    // The page that got the answer has no doubt; only one opened anew does, as nobody has seen the
    // result there.
    expect(first.getNotice('onions')).toBeUndefined()
    // The phone has thrown that page away.
    expect(begin().getNotice('onions')).toBe('unsure')
    await attempt(begin())
    expect(new Set(steps.create.mock.calls.map(([, key]) => key)).size).toBe(1)
    // Coming back is enough to settle it: no further request is made, and the next form starts
    // without a notice.
    isInForeground.value = true
    expect(begin().getNotice('onions')).toBeUndefined()
  },
)

// The session ends before the first request, while a repetition is due, or between two looks. The
// scripts hold only what may go out until then.
it.each<{ name: string; isKeyed?: boolean; after: number; script: Parameters<typeof backEnd>[0] }>([
  { name: 'what wasn’t sent so far', after: 0, script: { list: [[]] } },
  { name: 'the same once more', isKeyed: true, after: 100, script: { create: ['unanswered'] } },
  { name: 'the question what became of it', after: 100, script: { list: [[], []], create: ['unanswered'] } },
])('once the trader has signed out nothing goes out any more: $name', async ({ isKeyed, after, script }) => {
  if (isKeyed) rememberKeyed('APP')
  const result = new Creation<string, string>(backEnd(script), new WishBook<string>('order')).run('onions')
  if (after) await vi.advanceTimersByTimeAsync(after)
  renewSession()
  await vi.runAllTimersAsync()
  expect(await result).toEqual({ status: 'ended' })
})

// `open` returns an object on which no event ever fires, so whatever waits for the database would
// wait for good.
it('waits a second for a phone that hangs; if the session ends meanwhile, nothing goes out and no doubt is left', async () => {
  vi.stubGlobal('indexedDB', { open: () => ({}) })
  rememberKeyed('APP')
  const [steps, book] = [{ ...backEnd({ create: ['done'] }), complete: undefined }, new WishBook<string>('order')]
  const begin = () => new Creation<string, string>(steps, book)
  const given = begin().run('onions')
  await vi.advanceTimersByTimeAsync(900)
  // Already noted, though nothing has gone out. That is why the end of the session may remove the
  // wish at once: nothing can have come of it.
  expect(book.get('onions')?.isInDoubt).toBe(true)
  renewSession()
  expect(book.get('onions')).toBeUndefined()
  await vi.advanceTimersByTimeAsync(100)
  // When the second is over, the run must look at the session again before it sends, and here it
  // ends instead.
  expect([await given, steps.create.mock.calls]).toEqual([{ status: 'ended' }, []])

  // With the session still running, the same wait ends in sending without the database. The
  // script's one "done" is still there, as the first run has used none.
  const second = begin().run('onions')
  await vi.advanceTimersByTimeAsync(1000)
  expect(await second).toMatchObject({ status: 'done' })
  vi.unstubAllGlobals()
})
