import { afterEach, expect, it, vi } from 'vitest'
import { isPdfFile, isPictureFile, removeUploadedFile, uploadFile } from './object-store'

afterEach(() => vi.unstubAllGlobals())

const uuid = '[\\da-f]{8}(-[\\da-f]{4}){3}-[\\da-f]{12}'

it.each([
  ['IMG_20240105.jpg', 'image/jpeg', 'jpg'],
  ['bill.a?b', 'application/pdf', 'pdf'],
  ['BILL.PDF', '', 'pdf'],
  ['bill./../x', 'image/png', 'png'],
  ['माल की पर्ची', 'image/jpeg', 'jpeg'],
  ['notes', '', 'bin'],
])('stores %s under a key of its own', async (name, type, extension) => {
  const send = vi.fn(async (_address: string, _request: RequestInit) => new Response(null))
  vi.stubGlobal('fetch', send)
  const address = await uploadFile(new File(['x'], name, { type }))
  expect(address).toMatch(new RegExp(`^${location.origin}/services/store/${uuid}\\.${extension}$`))
  const [sentTo, { method, headers }] = send.mock.calls[0]!
  expect([sentTo, method]).toEqual([address, 'PUT'])
  expect(headers).toMatchObject({ 'x-amz-meta-name': encodeURIComponent(name) })

  await removeUploadedFile(`${address}?signature=1`)
  expect(send).toHaveBeenLastCalledWith(address, { method: 'DELETE' })
})

it.each([
  ['BILL.PDF', 'document'],
  ['https://store.in/a.pdf?signature=1', 'document'],
  ['https://store.in/a.jpg?name=bill.pdf.jpg', 'picture'],
  ['/receipts/7', 'unknown'],
])('%s is taken for: %s', (name, kind) => {
  expect(isPdfFile(name) ? 'document' : isPictureFile(name) ? 'picture' : 'unknown').toBe(kind)
})

it.each([
  ['the store refuses', async () => new Response(null, { status: 403 })],
  ['nothing answers', () => Promise.reject(new TypeError('offline'))],
])('gives no address when %s', async (_why, answer) => {
  vi.stubGlobal('fetch', answer)
  expect(await uploadFile(new File(['x'], 'a.jpg'))).toBe('')
})
