/*
 * Checks fetching a file and handing it to the phone's share dialog, with `fetch` and `navigator`
 * stubbed.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { fetchToShare, shareFile } from './share'

afterEach(() => vi.unstubAllGlobals())

it('never takes an error page for a receipt', async () => {
  vi.stubGlobal('fetch', async () => new Response('<h1>Not found</h1>', { status: 404 }))
  expect(await fetchToShare('https://store.in/receipt.jpg', 'jpg')).toMatchObject({ status: 'failed' })
})

it('asks for another tap when fetching took too long for the first', async () => {
  const share = vi.fn<(data: ShareData) => Promise<void>>()
  // Browsers reject `share` with this error when no recent tap allows it. The second call, made
  // through the `share` of the `ready` result, succeeds.
  share.mockRejectedValueOnce(new DOMException('No tap', 'NotAllowedError')).mockResolvedValue()
  vi.stubGlobal('navigator', { share, canShare: () => true })
  vi.stubGlobal('fetch', async () => new Response('picture'))
  const file = await fetchToShare('https://store.in/receipt.jpg', 'jpg')
  const sharing = file.status === 'done' && (await shareFile(file.value, 'Paid'))
  expect(sharing && sharing.status === 'ready' && (await sharing.share())).toEqual({ status: 'shared' })
  // The 7 bytes of `picture` show that the second try still has the fetched file.
  expect(share.mock.lastCall?.[0]).toMatchObject({ text: 'Paid', files: [{ size: 7 }] })
})
