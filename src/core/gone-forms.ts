import { after } from './after'
import { dayLength } from './day-length'

const store = 'gone'
/** Where the browser's database hangs, his order doesn't. */
const patience = 1000

function ask<Answer>(
  mode: IDBTransactionMode,
  question: (gone: IDBObjectStore) => IDBRequest<Answer>,
): Promise<Answer | undefined> {
  const answer = new Promise<Answer | undefined>((resolve) => {
    const opening = indexedDB.open('goneForms')
    opening.onupgradeneeded = () => opening.result.createObjectStore(store)
    opening.onerror = () => resolve(undefined)
    opening.onsuccess = () => {
      const database = opening.result
      const work = database.transaction(store, mode, { durability: 'strict' })
      const request = question(work.objectStore(store))
      const end = () => {
        database.close()
        resolve(request.error ? undefined : request.result)
      }
      work.oncomplete = end
      work.onabort = end
    }
  })
  return Promise.race([answer, after(patience).then(() => undefined)]).catch(() => undefined)
}

/**
 * Notes that a form has been sent or left. What a page removes from its other store is there again when the battery
 * dies within the next minutes: this is written down before the promise is kept.
 */
export const noteGone = async (key: string) =>
  void (await ask('readwrite', (gone) => {
    gone.delete(IDBKeyRange.upperBound([Date.now() - dayLength]))
    return gone.put(true, [Date.now(), key])
  }))

/** A copy of this form that was written by then may be an order that exists, or has lost its photos. */
export async function isGoneSince(key: string, writtenAt: number) {
  // Not in the same moment: one that has come to nothing is written again at once.
  const gone = await ask('readonly', (all) => all.getAllKeys(IDBKeyRange.lowerBound([writtenAt + 1])))
  return gone?.some((place) => Array.isArray(place) && place[1] === key) === true
}
