import { afterEach, expect, it, vi } from 'vitest'
import { shareImageFromUrl } from './share'

afterEach(() => vi.unstubAllGlobals())

const browserWith = (share: (data: ShareData) => Promise<void>) =>
  vi.stubGlobal('navigator', { share, canShare: () => true })

it('never shares an error page as a receipt', async () => {
  const share = vi.fn()
  browserWith(share)
  vi.stubGlobal('fetch', async () => new Response('<h1>Not found</h1>', { status: 404 }))
  expect(await shareImageFromUrl('https://store.in/receipt.jpg')).toEqual({ status: 'failed' })
  expect(share).not.toHaveBeenCalled()
})

it('asks for another tap when fetching took too long for the first', async () => {
  const share = vi.fn<(data: ShareData) => Promise<void>>()
  share.mockRejectedValueOnce(new DOMException('No tap', 'NotAllowedError')).mockResolvedValue()
  browserWith(share)
  vi.stubGlobal('fetch', async () => new Response('picture'))
  const sharing = await shareImageFromUrl('https://store.in/receipt.jpg', { message: 'Paid' })
  expect(sharing.status === 'ready' && (await sharing.share())).toEqual({ status: 'shared' })
  expect(share.mock.lastCall?.[0]).toMatchObject({ text: 'Paid', files: [{ size: 7 }] })
})
