import { render } from 'preact'
import { expect, test, vi } from 'vitest'
import { FloatingButton } from './floating-button'

test.each([
  ['while he scrolls', 300, true],
  ['not where the app has gone back to the beginning of his list', 0, false],
])('the button that adds slides away %s', async (_, scrollTop, isHidden) => {
  const host = document.createElement('div')
  render(
    <div>
      <ul />
      <FloatingButton title="Add" onTap={() => {}} />
    </div>,
    host,
  )
  const list = host.querySelector('ul')!
  Object.defineProperty(list, 'scrollTop', { value: scrollTop })
  list.dispatchEvent(new Event('scroll'))
  await new Promise((later) => setTimeout(later, 20))
  await vi.waitFor(() =>
    expect(host.querySelector('[data-testid=add_new]')!.className.includes('translate')).toBe(isHidden),
  )
})
