import { after } from './after'

const store = 'sent'
/** Where the browser's database hangs, his order doesn't. */
const patience = 1000

function ask<Answer>(
  mode: IDBTransactionMode,
  question: (sent: IDBObjectStore) => IDBRequest<Answer>,
): Promise<Answer | undefined> {
  const answer = new Promise<Answer | undefined>((resolve) => {
    const opening = indexedDB.open('lastSent')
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

interface Sent {
  key: string
  at: number
}

/**
 * Notes which form has been sent last. What a page removes from its other store is there again when the battery dies
 * within the next minute: this is written down before the promise is kept.
 */
export const noteSent = async (key: string) =>
  void (await ask('readwrite', (sent) => sent.put({ key, at: Date.now() }, 'last')))

/** A copy of this form that was written by then may be an order that exists. */
export async function wasSentSince(key: string, writtenAt: number) {
  const last: Sent | undefined = await ask('readonly', (sent) => sent.get('last'))
  return last?.key === key && last.at >= writtenAt
}
