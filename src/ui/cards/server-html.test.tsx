/*
 * Tests `ServerHtml` with the sanitizer replaced by a mock, which each test sets up for itself:
 * once to pass the markup through, once to fail. Since the component first shows plain words and
 * puts the cleaned content in later, the tests wait before they look at the result.
 */
import { render } from 'preact'
import { afterEach, expect, test, vi } from 'vitest'
import * as launchers from '../../platform/launchers'
import { ServerHtml } from './server-html'

/** The library needs a real browser; here it lets everything through, so that only our own rules are seen. */
const sanitize = vi.hoisted(() => vi.fn())
vi.mock('dompurify', () => ({ default: { sanitize } }))

const host = document.createElement('div')
/**
 * Gives a `DocumentFragment`, the form in which the component asks the sanitizer for its result.
 */
const asContent = (html: string) => document.createRange().createContextualFragment(html)

// Unmounts the component, so that the next test mounts a new one and `componentDidMount` fills it
// again.
afterEach(() => render(null, host))

test('a link is opened only through the address rules', async () => {
  const launch = vi.spyOn(launchers, 'launchURL').mockReturnValue(true)
  sanitize.mockImplementation(asContent)
  const addresses = ['javascript:alert(1)', 'file:///etc/passwd', 'https://example.com/a', 'tel:123']
  render(<ServerHtml html={addresses.map((address) => `<a href="${address}">x</a>`).join('')} />, host)
  await vi.waitFor(() => expect(host.querySelectorAll('a')).toHaveLength(4))
  for (const link of host.querySelectorAll('a')) link.click()
  // The first two addresses lost their `href` during cleaning, so a tap on them finds no link and
  // launches nothing.
  expect(launch.mock.calls.flat()).toEqual(['https://example.com/a', 'tel:123'])
})

test('without the library the words are there, and nothing else', async () => {
  sanitize.mockImplementation(() => {
    throw new Error('No connection')
  })
  render(<ServerHtml html="<b>Onion</b> &amp; garlic<script>alert(1)</script><img src=x onerror=alert(1)>" />, host)
  await vi.waitFor(() => expect(sanitize).toHaveBeenCalled())
  expect(host.textContent).toBe('Onion & garlic')
  expect(host.querySelector('b, img, script')).toBeNull()
})
