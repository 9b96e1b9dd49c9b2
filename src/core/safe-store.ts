import { after } from './after'

/** Ends with the work, or without it: the browser's database may hang. What goes out waits a second for it. */
export const unlessItHangs = <Result>(work: Promise<Result>, patience = 1000): Promise<Result | undefined> =>
  Promise.race([work, after(patience).then(() => undefined)])

/**
 * A store in the browser's database. `localStorage` reaches the disk up to a minute later, and is lost where the battery
 * dies before: what is written here is safe as soon as the answer comes. Each store has a database of its own.
 */
export class SafeStore {
  constructor(
    private readonly database: string,
    private readonly store: string,
  ) {}

  /** Nothing comes where the database fails, as on a full phone. */
  readonly ask = <Answer>(
    mode: IDBTransactionMode,
    question: (store: IDBObjectStore) => IDBRequest<Answer>,
  ): Promise<Answer | undefined> =>
    new Promise<Answer | undefined>((resolve) => {
      const opening = indexedDB.open(this.database)
      opening.onupgradeneeded = () => opening.result.createObjectStore(this.store)
      opening.onerror = () => resolve(undefined)
      opening.onsuccess = () => {
        const database = opening.result
        const work = database.transaction(this.store, mode, { durability: 'strict' })
        const request = question(work.objectStore(this.store))
        const end = () => {
          database.close()
          resolve(request.error ? undefined : request.result)
        }
        work.oncomplete = end
        work.onabort = end
      }
    }).catch(() => undefined)
}
