import { beforeEach, expect, test, vi } from 'vitest'
import { AppPreferences } from '../app-preferences'
import { expireSession, logOutUser, renewSession } from '../session'
import { noteGone } from './gone-forms'
import { findCopies, KeptForm, keepForms, takeContent, takeCopy } from './kept-forms'

vi.mock('./gone-forms', { spy: true })

/** The locks of all windows. */
function addLocks() {
  const held = new Set<string>()
  vi.stubGlobal('navigator', {
    locks: {
      async request(name: string, ...[first, second]: [unknown, unknown]) {
        const work = (second ?? first) as (lock: object | null) => unknown
        if (held.has(name)) return work(null)
        held.add(name)
        return Promise.resolve(work({})).finally(() => held.delete(name))
      },
    },
  })
}

beforeEach(() => {
  addLocks()
  localStorage.clear()
  renewSession()
  Object.assign(AppPreferences, { userId: '1', userRole: 'ca' })
  return () => vi.unstubAllGlobals()
})

function hide() {
  vi.spyOn(document, 'visibilityState', 'get').mockReturnValueOnce('hidden')
  document.dispatchEvent(new Event('visibilitychange'))
}

const openForm = (content: object | undefined = { amount: '500' }) => new KeptForm('order', () => content)

/** Its session ends before anything of it has gone out. */
async function cutOff(form: KeptForm, endSession: () => void) {
  const noted = form.withdraw()
  endSession()
  form.leave()
  await noted
  form.putBack()
}

const contents = () => findCopies().map(({ content }) => content.amount)

test.each<[what: string, happens: (form: KeptForm) => unknown, isKept: boolean]>([
  ['has another app in front of it', () => {}, true],
  ['is sent', (form) => form.withdraw(), false],
  ['is sent, and may have been done', (form) => form.withdraw().then(hide), false],
  ['is sent to no avail', (form) => form.withdraw().then(form.putBack), true],
  ['is left', (form) => form.leave(), false],
  ['is left before it has come to nothing', (form) => [form.withdraw(), form.leave(), form.putBack()], false],
  ['is closed by the end of a session', (form) => [expireSession(), form.leave()], true],
  ['is about to be sent when its session expires', (form) => cutOff(form, expireSession), true],
  ['is about to be sent when its trader signs out', (form) => cutOff(form, logOutUser), false],
  ['is open when its trader signs out', (form) => [localStorage.clear(), logOutUser(), hide(), form.leave()], false],
])('a form that %s', async (_, happens, isKept) => {
  const form = openForm()
  hide()
  await happens(form)
  expect(contents()).toEqual(isKept ? ['500'] : [])
  form.leave()
})

test('a form is taken once, and by nobody while a window has it open', async () => {
  const form = openForm()
  keepForms()
  const [copy] = findCopies()
  const open = vi.fn()
  await takeCopy(copy!.key, open)
  expect(open).not.toHaveBeenCalled()
  expireSession()
  form.leave()
  await vi.waitFor(async () => {
    await takeCopy(copy!.key, open)
    expect(open).toHaveBeenCalledWith(expect.objectContaining({ content: { amount: '500', steps: 0 } }))
  })
  await takeCopy(copy!.key, open)
  expect(open).toHaveBeenCalledTimes(1)
})

test('what another window has open is neither taken nor counted as gone', async () => {
  const form = openForm()
  keepForms()
  expect(await takeContent('order')).toBeUndefined()
  expect(noteGone).not.toHaveBeenCalledWith(findCopies()[0]!.key)
  form.leave()
})

test.each([
  [9, 1],
  [11, 0],
])('%s minutes after a code was asked for, its step opens %s times', async (minutes, times) => {
  AppPreferences.userId = ''
  const step = new KeptForm('code', () => ({ since: Date.now() - minutes * 60_000 }))
  hide()
  expireSession()
  step.leave()
  await new Promise((later) => setTimeout(later))
  expect([await takeContent('code'), await takeContent('code')].filter(Boolean)).toHaveLength(times)
  expect(findCopies()).toEqual([])
})

test('no code and no number of an account stays on the phone', () => {
  const party = { name: 'Ravi', authToken: 't1', virtualAccount: { accountNumber: '42' }, bankAccount: { id: '42' } }
  const form = openForm({ party, otp: '42' })
  hide()
  expect(findCopies()[0]?.content).toEqual({ party: { name: 'Ravi' }, steps: 0 })
  form.leave()
})

test('a phone that has become full keeps no older state, whose photos may be gone', () => {
  const storage = localStorage
  const form = openForm()
  hide()
  vi.stubGlobal('localStorage', {
    removeItem: (key: string) => storage.removeItem(key),
    setItem: () => {
      throw new Error('QuotaExceededError')
    },
  })
  hide()
  vi.stubGlobal('localStorage', storage)
  expect(contents()).toEqual([])
  form.leave()
})
