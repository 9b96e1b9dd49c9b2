import { dayLength } from './day-length'
import { fileStore } from './file-store'

/** How long a file stays on the phone after he has last opened it. */
const lifetime = 10 * dayLength
const room = 100
const keptAt = 'kept-at'

const isFresh = (kept: Response | undefined) => Date.now() - Number(kept?.headers.get(keptAt)) < lifetime

/** A document that the trader has looked at lately; nothing where the phone doesn't have it. */
export async function readKeptFile(address: string): Promise<Blob | undefined> {
  try {
    const kept = await (await caches.open(fileStore)).match(address)
    return isFresh(kept) ? await kept?.blob() : undefined
  } catch {
    return undefined
  }
}

/** Call it with a document that he has opened. The oldest make room for it; a phone that is full keeps none. */
export async function keepFile(address: string, file: Blob) {
  try {
    const store = await caches.open(fileStore)
    await store.put(address, new Response(file, { headers: { [keptAt]: String(Date.now()) } }))
    const all = await store.keys()
    for (const [index, oldest] of all.entries()) {
      if (all.length - index <= room && isFresh(await store.match(oldest))) return
      await store.delete(oldest)
    }
  } catch {
    // He has it before him all the same.
  }
}
