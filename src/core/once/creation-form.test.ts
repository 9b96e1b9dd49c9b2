/*
 * Checks when a form may still change what it sends, and when its files may go. A small form whose
 * wish is just the day runs on a real `Creation` and `WishBook`, with mocked requests and a fake
 * clock. `publish` starts an attempt, the timers are run so that its waits pass, and then the
 * calls to `create` or `dropFiles` are looked at.
 */
import { computed, signal } from '@preact/signals'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { getToday } from '../dates'
import { done, type Outcome } from '../outcome'
import { Creation } from './creation'
import { CreationForm } from './creation-form'
import { WishBook } from './wishes'

// One minute before midnight in India, so that the second attempt falls on the next day.
beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2024-03-05T23:59:00+05:30') })
  localStorage.clear()
})
afterEach(() => void vi.useRealTimers())

/** What it creates is of the day on which it is sent. */
class Form extends CreationForm<string, string> {
  private readonly day = signal('')
  protected readonly wish = computed(() => this.day.value)
  protected readonly creation

  /**
   * The base has set up `notice` and `send` before the creation is assigned; that works because
   * both read it only when they are used.
   */
  constructor(create: (day: string) => Promise<Outcome<string>>, list: () => Promise<Outcome<string[]>>) {
    super()
    this.creation = new Creation<string, string>({ create, list, idOf: (id) => id }, new WishBook<string>('post'))
  }

  /**
   * `send` reads the wish after this, so the new day is already in it.
   */
  protected override beforeSending() {
    this.day.value = getToday()
  }

  readonly publish = this.send
  override readonly dropFiles = vi.fn()
}

it.each([
  { day: '2024-03-05', name: 'nobody knows what came of it', answer: 'unanswered', look: 'offline' },
  { day: '2024-03-05', name: 'it was looked for in vain', answer: 'unanswered', look: 'done' },
  { day: '2024-03-06', name: 'it never went out', answer: 'offline', look: 'done' },
] as const)('what is sent again after midnight is of $day where $name', async ({ day, answer, look }) => {
  const list = vi.fn(async (): Promise<Outcome<string[]>> => done([]))
  const create = vi.fn(async (_: string): Promise<Outcome<string>> => done('7'))
  // The lost connection is queued only once the request is out: a look before it still gets the
  // empty list.
  create.mockImplementationOnce(async () => {
    if (look === 'offline') list.mockResolvedValueOnce({ status: 'offline' })
    return { status: answer }
  })
  const { publish } = new Form(create, list)
  for (const _ of ['before midnight', 'after it']) {
    const sending = publish()
    await vi.runAllTimersAsync()
    await sending
    vi.setSystemTime(new Date('2024-03-06T00:01:00+05:30'))
  }
  // The day moves on only in the row where the first request ended as "offline"; after
  // "unanswered" it must stay as it was sent.
  expect(create.mock.calls.map(([sent]) => sent)).toEqual(['2024-03-05', day])
})

it.each<[what: string, times: number, answer: Outcome<string>]>([
  ['he has created', 0, done('7')],
  ['may exist', 0, { status: 'unanswered' }],
  ['was refused', 1, { status: 'refused', message: '', code: 0 }],
])('when he leaves the form, the files of what %s are dropped %i times', async (_, times, answer) => {
  // Only the first look succeeds, so the later ones can't settle what became of an unanswered
  // request.
  const list = vi.fn(async (): Promise<Outcome<string[]>> => ({ status: 'offline' })).mockResolvedValueOnce(done([]))
  const form = new Form(async () => answer, list)
  const sending = form.publish()
  await vi.runAllTimersAsync()
  await sending
  form.leave()
  expect(form.dropFiles).toHaveBeenCalledTimes(times)
})
