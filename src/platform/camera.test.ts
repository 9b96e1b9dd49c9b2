import { expect, test, vi } from 'vitest'
import { getPdfFile } from './camera'

test('a document is picked before the phone has read it, which takes long where it comes from the network', async () => {
  const onPicked = vi.fn()
  const onRead = vi.fn()
  void getPdfFile(onPicked).then(onRead)
  const chooser = document.querySelector<HTMLInputElement>('input[type=file]')!
  expect(onPicked).not.toHaveBeenCalled()
  const slowFile = { slice: () => ({ text: () => new Promise(() => {}) }) }
  Object.defineProperty(chooser, 'files', { value: [slowFile] })
  chooser.dispatchEvent(new Event('change'))
  await vi.waitFor(() => expect(onPicked).toHaveBeenCalledOnce())
  expect(onRead).not.toHaveBeenCalled()
})
