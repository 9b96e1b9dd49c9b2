import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { Creation, type CreationState } from './creation'
import { done, type Outcome } from './outcome'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

type Status = Outcome<unknown>['status']
type Answer = Status | 'found' | 'absent' | 'silence'

/** Plays the answers of a back end in their order; one that nobody expects fails the test. */
function backEnd(script: { create?: Answer[]; find?: Answer[]; complete?: Answer[] }) {
  const player = (answers: Answer[] = []) => {
    const left = [...answers]
    return vi.fn(async (..._: unknown[]): Promise<Outcome<never>> => {
      const answer = left.shift()
      if (!answer) throw new Error('Nobody expected this request')
      if (answer === 'silence') await new Promise(() => {})
      if (answer === 'absent') return done(undefined) as Outcome<never>
      if (answer === 'found' || answer === 'done') return done('order 7') as Outcome<never>
      return { status: answer } as Outcome<never>
    })
  }
  return { create: player(script.create), find: player(script.find), complete: player(script.complete) }
}

async function attempt(creation: Creation<string, string>, wish = 'onions') {
  const result = creation.run(wish)
  await vi.runAllTimersAsync()
  return (await result).status
}

const cases: {
  name: string
  script: Parameters<typeof backEnd>[0]
  /** After each attempt: how it ended, and what is known of the order. */
  attempts: [Status, CreationState][]
}[] = [
  {
    name: 'all goes well',
    script: { create: ['done'], complete: ['done'] },
    attempts: [['done', 'new']],
  },
  {
    name: 'nothing was sent, or it was turned down: the same is sent again',
    script: { create: ['offline', 'refused', 'done'], complete: ['done'] },
    attempts: [
      ['offline', 'new'],
      ['refused', 'new'],
      ['done', 'new'],
    ],
  },
  {
    name: 'the back end breaks down when the order is there already',
    script: { create: ['failed'], find: ['found'], complete: ['done'] },
    attempts: [
      ['failed', 'new'],
      ['done', 'new'],
    ],
  },
  {
    name: 'the answer is lost, the order is there',
    script: { create: ['unanswered'], find: ['found'], complete: ['done'] },
    attempts: [['done', 'new']],
  },
  {
    name: 'the answer is lost, and the order shows only at the second look',
    script: { create: ['unanswered'], find: ['absent', 'found'], complete: ['done'] },
    attempts: [['done', 'new']],
  },
  {
    name: 'the request itself is lost: it is looked for once more before it is sent again',
    script: { create: ['unanswered', 'done'], find: ['absent', 'absent', 'absent'], complete: ['done'] },
    attempts: [
      ['failed', 'new'],
      ['done', 'new'],
    ],
  },
  {
    name: 'nobody can be asked: nothing is sent until somebody could',
    script: { create: ['unanswered'], find: ['failed', 'failed', 'offline', 'found'], complete: ['done'] },
    attempts: [
      ['failed', 'unsure'],
      ['offline', 'unsure'],
      ['done', 'unsure'],
    ],
  },
  {
    name: 'the connection is gone: nobody waits for a second look',
    script: { create: ['unanswered', 'done'], find: ['offline', 'absent'], complete: ['done'] },
    attempts: [
      ['offline', 'unsure'],
      ['done', 'unsure'],
    ],
  },
  {
    name: 'the connection is there, but nothing comes through: the trader is told so',
    script: { create: ['unanswered'], find: ['silence', 'silence'] },
    attempts: [['unanswered', 'unsure']],
  },
  {
    name: 'the order is there, the rest is not: only the rest is tried again',
    script: { create: ['done'], complete: ['failed', 'offline', 'done'] },
    attempts: [
      ['failed', 'created'],
      ['offline', 'created'],
      ['done', 'created'],
    ],
  },
]

it.each(cases)('$name', async ({ script, attempts }) => {
  const steps = backEnd(script)
  const creation = new Creation<string, string>(steps)
  for (const [status, state] of attempts) {
    expect(await attempt(creation)).toBe(status)
    expect(creation.state.value).toBe(state)
  }
  for (const [name, answers] of Object.entries(script))
    expect(steps[name as keyof typeof steps], name).toHaveBeenCalledTimes(answers.length)
})

it('looks back to the first attempt, and sends something else without looking for it', async () => {
  const steps = backEnd({
    create: ['unanswered', 'unanswered', 'done'],
    find: ['absent', 'absent', 'absent', 'absent', 'absent'],
    complete: ['done'],
  })
  const creation = new Creation<string, string>(steps)
  const beginning = new Date()
  expect(await attempt(creation)).toBe('failed')
  expect(await attempt(creation)).toBe('failed')
  expect(steps.find).toHaveBeenLastCalledWith('onions', beginning)
  expect(await attempt(creation, 'potatoes')).toBe('done')
})

it('is looked for as well when the trader has left and begins anew', async () => {
  const steps = backEnd({ create: ['unanswered', 'done'], find: ['offline', 'found'], complete: ['done', 'done'] })
  const inDoubt = new Map<string, Date>()
  const begin = () => new Creation<string, string>(steps, inDoubt)
  expect(await attempt(begin())).toBe('offline')
  expect(await attempt(begin())).toBe('done')
  expect(steps.create).toHaveBeenCalledTimes(1)
  expect(await attempt(begin())).toBe('done')
  expect(steps.create).toHaveBeenCalledTimes(2)
})
