/** What the app leaves for its worker, which runs while the app is closed and can't read the preferences. */
interface Notes {
  /** What this phone hears: what is sent to its trader, to his role and in his language. */
  topics: readonly string[]
  /** What he finds at the app's icon, as the manifest has it. */
  shortcuts: readonly object[]
}

const storeName = 'notes'

const answerTo = <Answer>(request: IDBRequest<Answer>) =>
  new Promise<Answer>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })

async function useNotes<Answer>(mode: IDBTransactionMode, ask: (notes: IDBObjectStore) => IDBRequest<Answer>) {
  const opening = indexedDB.open('worker')
  opening.onupgradeneeded = () => opening.result.createObjectStore(storeName)
  const database = await answerTo(opening)
  try {
    return await answerTo(ask(database.transaction(storeName, mode).objectStore(storeName)))
  } finally {
    database.close()
  }
}

/** A browser that keeps nothing has no worker either. */
export const leaveNote = <Name extends keyof Notes>(name: Name, note: Notes[Name]) =>
  useNotes('readwrite', (notes) => notes.put(note, name)).catch(() => undefined)

/** Empty while there is none. */
export const readNote = async <Name extends keyof Notes>(name: Name): Promise<Notes[Name]> =>
  (await useNotes<Notes[Name] | undefined>('readonly', (notes) => notes.get(name)).catch(() => undefined)) ?? []
