import { signal } from '@preact/signals'
import { render } from 'preact'
import { expect, test, vi } from 'vitest'
import { App } from '../../app'
import { openScreen } from '../../navigation/open-screen'
import { pageStack } from '../../navigation/page-stack'
import { BaseScreen } from './base-screen'
import { ToolBar } from './tool-bar'

const count = signal(1)

class CountScreen extends BaseScreen<{ label: string }> {
  static resumed = vi.fn()
  override onResume = CountScreen.resumed
  override getBody() {
    return (
      <button type="button" onClick={() => this.context?.close('chosen')}>
        {this.props.label} {count.value}
      </button>
    )
  }
}

test('a screen follows its signals, returns its result and hears when it is in front again', async () => {
  const host = document.createElement('div')
  render(<App />, host)
  openScreen(async () => CountScreen, { label: 'below' })
  const above = openScreen<string, { label: string }>(async () => CountScreen, { label: 'above' })
  await vi.waitFor(() => expect(host.textContent).toBe('below 1above 1'))
  count.value = 2
  await vi.waitFor(() => expect(host.textContent).toBe('below 2above 2'))
  host.querySelectorAll('button')[1]?.click()
  expect(await above.closed).toBe('chosen')
  expect(CountScreen.resumed).toHaveBeenCalledOnce()
  expect(pageStack.pages.value).toHaveLength(1)
})

const loaded = signal('')

class LateScreen extends BaseScreen {
  override getPageName() {
    return loaded.value
  }
  override getBody() {
    return <input />
  }
}

class LateBarScreen extends LateScreen {
  override getPageName() {
    return ''
  }
  override getToolBar() {
    return <ToolBar title={loaded.value} />
  }
}

test.each([
  ['the name', LateScreen],
  ['the title', LateBarScreen],
])('%s of a page that comes with its data is read out then, unless he is busy there by now', async (_, Screen) => {
  const host = document.body.appendChild(document.createElement('div'))
  render(<App />, host)
  for (const isBusy of [false, true]) {
    loaded.value = ''
    const page = openScreen(async () => Screen, {})
    const field = await vi.waitUntil(() => host.querySelector('[data-front=true] input') as HTMLInputElement | null)
    await new Promise((later) => setTimeout(later, 50))
    if (isBusy) field.focus()
    loaded.value = 'Onion'
    await vi.waitUntil(() => host.querySelector('[data-front=true] h1'))
    await new Promise((later) => setTimeout(later))
    expect(document.activeElement?.tagName).toBe(isBusy ? 'INPUT' : 'H1')
    page.close()
    await vi.waitUntil(() => !host.querySelector('input'))
  }
  render(null, host)
})
