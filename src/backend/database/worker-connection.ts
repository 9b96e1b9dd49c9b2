/*
 * Passes batches of statements to a worker and matches each reply to the promise that waits for
 * it, by a running number. Messages about the opening go to the owner's callbacks, all others
 * settle one call. Once the worker fails or `close` is called, every waiting call is rejected and
 * this object is of no more use: the owner has to make a new one.
 */
import type { ConnectionEvents, DatabaseConnection } from './database-helper'
import type { Row, Statement } from './trader-tables'

/** One transaction for one trader. */
export interface Batch {
  id: number
  userId: string
  statements: readonly Statement[]
}

/** First how the opening went, then an answer to each batch. */
export type Reply =
  { isKept: boolean } | { openingError: string } | { id: number; rows: Row[] } | { id: number; error: string }

interface Waiting {
  resolve: (rows: Row[]) => void
  reject: (error: Error) => void
}

/** SQLite in a worker of its own, so that no page waits for the disk. */
export class WorkerConnection implements DatabaseConnection {
  private readonly worker = new Worker(new URL('./database-worker.ts', import.meta.url), { type: 'module' })
  private readonly waiting = new Map<number, Waiting>()
  private lastId = 0

  constructor({ onOpened, onLost }: ConnectionEvents) {
    const lose = (reason: string) => {
      // The owner lets go of this connection first, so a caller that tries again after its
      // rejection gets a new one.
      onLost()
      this.close(reason)
    }
    this.worker.onerror = ({ message }) => lose(message || 'The database could not be loaded')
    this.worker.onmessage = ({ data }: MessageEvent<Reply>) => {
      if ('isKept' in data) onOpened(data.isKept)
      else if ('openingError' in data) lose(data.openingError)
      else this.answer(data)
    }
  }

  execute(userId: string, statements: readonly Statement[]) {
    return new Promise<Row[]>((resolve, reject) => {
      const id = ++this.lastId
      this.worker.postMessage({ id, userId, statements } satisfies Batch)
      // Registering after posting is early enough, as a reply arrives only in a later task. If
      // posting throws, the promise rejects and no entry is left behind.
      this.waiting.set(id, { resolve, reject })
    })
  }

  close(reason = 'The database was closed') {
    this.worker.terminate()
    for (const { reject } of this.waiting.values()) reject(new Error(reason))
    this.waiting.clear()
  }

  private answer(reply: Extract<Reply, { id: number }>) {
    const call = this.waiting.get(reply.id)
    this.waiting.delete(reply.id)
    if ('rows' in reply) call?.resolve(reply.rows)
    else call?.reject(new Error(reply.error))
  }
}
