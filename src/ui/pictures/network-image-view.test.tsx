import { render } from 'preact'
import { expect, test, vi } from 'vitest'
import { NetworkImageView } from './network-image-view'

test('the placeholder stands in for a picture that fails, until there is another one', async () => {
  const host = document.createElement('div')
  const show = (imageUrl: string) => render(<NetworkImageView imageUrl={imageUrl} placeholder="?" />, host)
  show('https://pictures.example/old.png')
  host.querySelector('img')!.dispatchEvent(new Event('error'))
  await vi.waitFor(() => expect(host.querySelector('img')).toBeNull())
  expect(host.textContent).toBe('?')

  show('https://pictures.example/new.png')
  host.querySelector('img')!.dispatchEvent(new Event('load'))
  await vi.waitFor(() => expect(host.textContent).toBe(''))
})

test.each(['', 'old.png', 'https://pictures.example/#old'])('"%s" is no address and is never asked for', (imageUrl) => {
  const host = document.createElement('div')
  render(<NetworkImageView imageUrl={imageUrl} placeholder="?" />, host)
  expect(host.querySelector('img')).toBeNull()
  expect(host.textContent).toBe('?')
})
