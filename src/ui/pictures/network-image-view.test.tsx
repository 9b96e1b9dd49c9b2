/*
 * Renders NetworkImageView into a detached element and plays the browser's part by sending load,
 * error, offline and online events by hand. State changes are drawn a little later, so what
 * follows an event is waited for.
 */
import { render } from 'preact'
import { expect, test, vi } from 'vitest'
import { NetworkImageView } from './network-image-view'

test('the placeholder stands in for a picture that fails, until there is another one', async () => {
  const host = document.createElement('div')
  // Rendering into the same host again keeps the component and its state, so the old address's
  // failure is still stored when the new one is tried.
  const show = (imageUrl: string) => render(<NetworkImageView imageUrl={imageUrl} placeholder="?" />, host)
  show('https://pictures.example/old.png')
  host.querySelector('img')!.dispatchEvent(new Event('error'))
  await vi.waitFor(() => expect(host.querySelector('img')).toBeNull())
  expect(host.textContent).toBe('?')

  show('https://pictures.example/new.png')
  host.querySelector('img')!.dispatchEvent(new Event('load'))
  await vi.waitFor(() => expect(host.textContent).toBe(''))
})

test('a picture that failed comes back with the connection', async () => {
  const host = document.createElement('div')
  render(<NetworkImageView imageUrl="https://pictures.example/a.png" />, host)
  const fail = async () => {
    host.querySelector('img')!.dispatchEvent(new Event('error'))
    await vi.waitFor(() => expect(host.querySelector('img')).toBeNull())
  }
  await fail()
  // A failure is stored with the connection state of its moment, so going offline already outdates
  // the first one; the second, stored offline, is outdated by going online.
  dispatchEvent(new Event('offline'))
  await vi.waitUntil(() => host.querySelector('img'))
  await fail()
  dispatchEvent(new Event('online'))
  await vi.waitUntil(() => host.querySelector('img'))
})

// 'old.png' has neither a scheme nor a leading slash, and the '#' rules out the third.
test.each(['', 'old.png', 'https://pictures.example/#old'])('"%s" is no address and is never asked for', (imageUrl) => {
  const host = document.createElement('div')
  render(<NetworkImageView imageUrl={imageUrl} placeholder="?" />, host)
  expect(host.querySelector('img')).toBeNull()
  expect(host.textContent).toBe('?')
})
