import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { backHolds } from '../core/back-hold'
import { checkoutPage } from './checkout-page'
import { pageStack } from './page-stack'
import { choose, untilQuiet } from './until-quiet'

beforeEach(() => {
  vi.useFakeTimers()
  pageStack.openAlone(<p />)
})
afterEach(() => vi.useRealTimers())

function enter({ role, ...settings }: { type?: string; inputMode?: string; role?: string } = {}) {
  const field = Object.assign(document.createElement('input'), settings)
  if (role) field.setAttribute('role', role)
  document.body.append(field)
  field.dispatchEvent(new Event('input', { bubbles: true }))
  field.remove()
}

/** A tap on something in the page. */
function tap(surface: string) {
  document.body.insertAdjacentHTML('beforeend', surface)
  const place = document.body.lastElementChild!
  place.querySelector('i')!.click()
  place.remove()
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
    'the page on which he has chosen something is closed',
    () => {
      const form = pageStack.open(<p />)
      tap('<button type="button" aria-pressed="false"><i>Quintal</i></button>')
      return () => form.close()
    },
  ],
  [
    'the page for which he has chosen something on another is closed',
    () => {
      const form = pageStack.open(<p />)
      const picker = pageStack.open<string>(<p />)
      void choose(picker.closed)
      picker.close('Onion')
      return () => form.close()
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

test.each<[what: string, act: () => unknown]>([
  ['a search in which he has stopped typing', () => enter({ inputMode: 'search' })],
  ['a switch that is saved at once', () => enter({ type: 'checkbox', role: 'switch' })],
  ['another tab of the page', () => tap('<nav><button type="button" aria-pressed="true"><i>Orders</i></button></nav>')],
  ['a choice that he has not made', () => choose(Promise.resolve(undefined))],
  ['a film on the home screen', () => Object.assign(pageStack.top!, { holdsFrame: true })],
])('%s holds up nothing', async (_what, act) => {
  void act()
  expect((await isQuiet()).now).toBe(true)
})
