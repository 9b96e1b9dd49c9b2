import { signal } from '@preact/signals'
import { render } from 'preact'
import { expect, test, vi } from 'vitest'
import { App } from '../../app'
import { openScreen } from '../../navigation/open-screen'
import { pageStack } from '../../navigation/page-stack'
import { BaseScreen } from './base-screen'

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
