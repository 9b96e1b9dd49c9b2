import { signal } from '@preact/signals'
import { render } from 'preact'
import { beforeEach, expect, test, vi } from 'vitest'
import { App } from '../../app'
import { shownMessage } from '../../core/messages'
import { pageStack } from '../../navigation/page-stack'
import { switchLanguage } from '../../texts/localization'

const host = document.createElement('div')
const word = signal<string | undefined>('onions')
const Fragile = () => <p>{word.value!.trim()}</p>
const reported = vi.fn()

const shows = (text: string) => vi.waitFor(() => expect(host.textContent).toContain(text))

beforeEach(async () => {
  vi.stubGlobal('reportError', reported.mockReset())
  await switchLanguage('en')
  word.value = 'onions'
  pageStack.openAlone(<p>Home</p>)
  render(<App />, host)
  return () => {
    render(null, host)
    vi.unstubAllGlobals()
  }
})

test.each(['when it opens', 'later'])('a page that cannot be drawn %s says so, and only its own', async (when) => {
  if (when === 'when it opens') word.value = undefined
  const page = pageStack.open(<Fragile />)
  await shows(when === 'later' ? 'onions' : 'Something went wrong')
  word.value = undefined
  await shows('Something went wrong')
  expect(host.textContent).toContain('Home')
  expect(reported).toHaveBeenCalledOnce()
  word.value = 'potatoes'
  host.querySelector<HTMLElement>('[role=alert] + button')!.click()
  await shows('potatoes')
  word.value = undefined
  await shows('Something went wrong')
  host.querySelector<HTMLElement>('header button')!.click()
  await vi.waitFor(() => expect(page.isOpen).toBe(false))
})

test('a sheet that cannot be drawn is gone, and he reads that something went wrong', async () => {
  word.value = undefined
  const sheet = pageStack.open(<Fragile />, { kind: 'sheet' })
  await sheet.closed
  expect(shownMessage.value?.text).toContain('Something went wrong')
})
