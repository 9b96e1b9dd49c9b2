import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { backHolds } from '../core/back-hold'
import { checkoutPage } from './checkout-page'
import { pageStack } from './page-stack'
import { untilQuiet } from './until-quiet'

beforeEach(() => {
  vi.useFakeTimers()
  pageStack.openAlone(<p />)
})
afterEach(() => vi.useRealTimers())

function enter(settings: { type?: string; inputMode?: string } = {}) {
  const field = Object.assign(document.createElement('input'), settings)
  document.body.append(field)
  field.dispatchEvent(new Event('input', { bubbles: true }))
  field.remove()
}

async function isQuiet() {
  const told = vi.fn()
  void untilQuiet().then(told)
  await vi.advanceTimersByTimeAsync(2500)
  return { now: told.mock.calls.length > 0, told }
}

test.each<[what: string, begin: () => () => unknown]>([
  [
    'a form with something in it is closed',
    () => {
      const form = pageStack.open(<p />)
      enter()
      pageStack.open(<p />)
      return () => pageStack.remove(pageStack.getAbove(form).concat(form))
    },
  ],
  [
    'the page for which a photo was chosen is closed',
    () => {
      const photos = pageStack.open(<p />)
      const sheet = pageStack.open(<p />, { kind: 'sheet' })
      enter({ type: 'file' })
      sheet.close()
      return () => photos.close()
    },
  ],
  [
    'the checkout is closed',
    () => {
      const checkout = pageStack.open(<p />, { name: checkoutPage })
      return () => checkout.close()
    },
  ],
  [
    'what was sent is answered',
    () => {
      backHolds.value++
      return () => backHolds.value--
    },
  ],
])('it is quiet when %s', async (_what, begin) => {
  const end = begin()
  const { now, told } = await isQuiet()
  expect(now).toBe(false)
  end()
  await vi.advanceTimersByTimeAsync(2500)
  expect(told).toHaveBeenCalled()
})

test('neither a search in which he has stopped typing nor a film on the home screen holds up anything', async () => {
  pageStack.top!.holdsFrame = true
  enter({ inputMode: 'search' })
  expect((await isQuiet()).now).toBe(true)
})
