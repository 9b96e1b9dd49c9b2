/*
 * Renders `WebFrame` with one address after another and reads from the markup whether a frame
 * appears and which sandbox rights it has. Addresses on the app's own origin, relative ones
 * included, must go without `allow-same-origin`.
 */
import { render } from 'preact'
import { afterEach, expect, test } from 'vitest'
import { WebFrame } from './web-frame'

/**
 * Never attached to the document, so the frames don't load their addresses.
 */
const host = document.createElement('div')
const own = location.origin

afterEach(() => render(null, host))

test.each([
  { address: 'https://example.com/offer', isShown: true, keepsItsOrigin: true },
  { address: '/pages/terms/', isShown: true, keepsItsOrigin: false },
  { address: `${own}/store/a.html`, isShown: true, keepsItsOrigin: false },
  { address: 'javascript:alert(1)', isShown: false, keepsItsOrigin: false },
  { address: 'data:text/html,<script>alert(1)</script>', isShown: false, keepsItsOrigin: false },
  { address: '', isShown: false, keepsItsOrigin: false },
])('no page reaches the app: $address', ({ address, isShown, keepsItsOrigin }) => {
  render(<WebFrame address={address} title="Offer" />, host)
  const frame = host.querySelector('iframe')
  expect(frame !== null).toBe(isShown)
  // Without a frame the list is empty, which fits the rows that expect no origin.
  const rights = frame?.getAttribute('sandbox')?.split(' ') ?? []
  expect(rights.includes('allow-same-origin')).toBe(keepsItsOrigin)
  expect(rights.filter((right) => right.startsWith('allow-top-navigation'))).toEqual([])
})
