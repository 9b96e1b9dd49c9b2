/*
 * Replaces fetch, so that uploads and removals can be followed call by call: to which address, how
 * often and with what answer. The clock is false too, so the waits between tries cost no real
 * time. Telling kinds of file apart needs only their names.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { finish } from '../../sandbox/bad-connection'
import { isPdfFile, isPictureFile, removeUploadedFile, uploadFile } from './object-store'

// The deadline is reckoned from Date.now, so Date has to move together with the timers.
beforeEach(() => vi.useFakeTimers({ toFake: ['setTimeout', 'Date'] }))

afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
  vi.unstubAllGlobals()
})

const uuid = '[\\da-f]{8}(-[\\da-f]{4}){3}-[\\da-f]{12}'

// An ending counts only when one to five letters or digits close the name: "bill.a?b" has none, so
// "application/pdf" gives "pdf", and "notes" without a type falls back to "bin".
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
  // A header can't carry Devanagari letters as they are, so the name travels percent-encoded.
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
  expect(await finish(uploadFile(new File(['x'], 'a.jpg')))).toBe('')
})

/** How often it was sent, to how many addresses, whether it is stored in the end, and after how many milliseconds. */
async function upload(answer: () => Promise<Response>) {
  const addresses: string[] = []
  vi.stubGlobal('fetch', (address: string) => {
    addresses.push(address)
    return answer()
  })
  const start = Date.now()
  const isStored = (await finish(uploadFile(new File(['x'], 'a.jpg')))) !== ''
  return { sent: addresses.length, addresses: new Set(addresses).size, isStored, time: Date.now() - start }
}

const cut = () => Promise.reject(new TypeError('The connection is gone'))
const reply = (status: number) => async () => new Response(null, { status })

// Once the listed answers are used up the store accepts: two failures make three tries. A refusal
// takes no false time, because the first try has no pause before it.
it.each([
  ['whose connection is cut is sent again, to the same address', [cut], { sent: 2, addresses: 1, isStored: true }],
  ['for which the store has failed is sent again', [reply(500), reply(503)], { sent: 3, isStored: true }],
  ['that is refused fails at once', [reply(403)], { sent: 1, isStored: false, time: 0 }],
])('a photo %s', async (_what, answers, outcome) => {
  expect(await upload(() => (answers.shift() ?? reply(200))())).toMatchObject(outcome)
})

it('all tries together take no longer than a single one may', async () => {
  let patience = 0
  // The false clock doesn't drive the real AbortSignal.timeout, so the time is only noted here,
  // and `cutLate` fails by it.
  vi.spyOn(AbortSignal, 'timeout').mockImplementation((time) => {
    patience = time
    return new AbortController().signal
  })
  // With their pauses the tries start at 0, 70,500 and 142,000 ms; the third has 38,000 left and
  // ends at 180,000, where a fourth no longer fits.
  const cutLate = () => new Promise<never>((_, fail) => setTimeout(fail, Math.min(patience, 70_000)))
  const { sent, time } = await upload(cutLate)
  expect(sent).toBeGreaterThan(1)
  // The false clock goes on in steps.
  expect(time).toBeLessThan(181_000)
})
