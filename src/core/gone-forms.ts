import { after } from './after'
import { dayLength } from './day-length'

const store = 'gone'
/** An order waits no longer than this for the browser's database, which may hang. */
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
 * Notes that a form has been sent or left. Removing its copy from `localStorage` isn't enough: if the battery dies
 * within the next minutes, the copy is there again. This note is safe as soon as the promise resolves.
 */
export const noteGone = async (key: string) =>
  void (await ask('readwrite', (gone) => {
    gone.delete(IDBKeyRange.upperBound([Date.now() - dayLength]))
    return gone.put(true, [Date.now(), key])
  }))

/** Whether a form was sent or left after this copy was written: its order may exist then, or its photos are gone. */
export async function isGoneSince(key: string, writtenAt: number) {
  // A note from the same moment doesn't count: a form of which nothing has come is written again at once.
  const gone = await ask('readonly', (all) => all.getAllKeys(IDBKeyRange.lowerBound([writtenAt + 1])))
  return gone?.some((place) => Array.isArray(place) && place[1] === key) === true
}
