import { after } from '../../core/after'

export const databaseDirectory = '.zorvi-database'

const isHeld = (error: unknown) => error instanceof DOMException && error.name === 'NoModificationAllowedError'

/** Waits a little for the files: a page or worker that has just ended may still hold them. */
export async function onceFree<T>(task: () => Promise<T>, triesLeft = 9): Promise<T> {
  try {
    return await task()
  } catch (error) {
    if (!isHeld(error) || triesLeft === 0) throw error
    await after(100)
    return onceFree(task, triesLeft - 1)
  }
}

/** Deletes the database without loading SQLite, so that a logout downloads nothing. */
export async function removeDatabaseFiles() {
  const root = await navigator.storage?.getDirectory?.()
  await onceFree(async () => {
    try {
      await root?.removeEntry(databaseDirectory, { recursive: true })
    } catch (error) {
      if ((error as DOMException).name !== 'NotFoundError') throw error
    }
  })
}
