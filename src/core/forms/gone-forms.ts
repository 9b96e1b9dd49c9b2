import { dayLength } from '../day-length'
import { SafeStore, unlessItHangs } from '../safe-store'

const notes = new SafeStore('goneForms', 'gone')

/** A phone may lie dead for weeks: the copy that is there again then names photos that a saved record has. */
const lifetime = 30 * dayLength

/**
 * Notes that a form has been sent or left. Removing its copy from `localStorage` isn't enough: if the battery dies
 * within the next minutes, the copy is there again. This note is safe as soon as the promise resolves.
 */
export const noteGone = async (key: string) =>
  void (await unlessItHangs(
    notes.ask('readwrite', (gone) => {
      gone.delete(IDBKeyRange.upperBound([Date.now() - lifetime]))
      return gone.put(true, [Date.now(), key])
    }),
  ))

/** Whether a form was sent or left after this copy was written: its order may exist then, or its photos are gone. */
export async function isGoneSince(key: string, writtenAt: number) {
  // A note from the same moment doesn't count: a form of which nothing has come is written again at once.
  const gone = await unlessItHangs(
    notes.ask('readonly', (all) => all.getAllKeys(IDBKeyRange.lowerBound([writtenAt + 1]))),
  )
  return gone?.some((place) => Array.isArray(place) && place[1] === key) === true
}
