import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { after } from '../core/after'
import { fetchFile } from './download'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

/** A server that sends these parts, with a pause before each. */
function serve(parts: readonly string[], pause: number) {
  vi.stubGlobal('fetch', async (_: string, { signal }: RequestInit) => {
    const left = [...parts]
    const body = new ReadableStream({
      start: (file) => signal!.addEventListener('abort', () => file.error(signal!.reason)),
      async pull(file) {
        await after(pause)
        const part = left.shift()
        if (part === undefined) file.close()
        else if (!signal!.aborted) file.enqueue(new TextEncoder().encode(part))
      },
    })
    return new Response(body, { headers: { 'content-type': 'application/pdf' } })
  })
}

test('a file is fetched for as long as something comes', async () => {
  serve(['%PDF', '-1.4', ' end'], 50_000)
  const file = fetchFile('/bill.pdf')
  await vi.advanceTimersByTimeAsync(200_000)
  expect([await (await file).text(), (await file).type]).toEqual(['%PDF-1.4 end', 'application/pdf'])
})

test.each<[string, leave: (leaving: AbortController) => void, waits: number]>([
  ['nothing has come for a minute', () => {}, 60_000],
  ['he has left it', (leaving) => leaving.abort(), 0],
])('it is given up when %s', async (_, leave, waits) => {
  serve(['%PDF'], 70_000)
  const leaving = new AbortController()
  const failed = expect(fetchFile('/bill.pdf', leaving.signal)).rejects.toThrow()
  await vi.advanceTimersByTimeAsync(0)
  leave(leaving)
  await vi.advanceTimersByTimeAsync(waits)
  await failed
})
