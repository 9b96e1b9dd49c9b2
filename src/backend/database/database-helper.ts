import { signal } from '@preact/signals'
import { AppPreferences } from '../../core/app-preferences'
import { currentSession, onLogOut } from '../../core/session'
import { removeDatabaseFiles } from './database-files'
import type { Row, SqlValue, Statement } from './trader-tables'
import { WorkerConnection } from './worker-connection'

export interface ConnectionEvents {
  /** `isKept`: the rows are in a file, and there at the next start. Otherwise they go with the page. */
  onOpened: (isKept: boolean) => void
  /** The database couldn't be opened or has broken down: the next call opens it anew. */
  onLost: () => void
}

export interface DatabaseConnection {
  execute(userId: string, statements: readonly Statement[]): Promise<Row[]>
  close(): void
}

/**
 * The rows that the phone keeps of the trader who is signed in. Nothing of SQLite is loaded before the first call.
 * A call fails when the database can't be opened, and with an `AbortError` when its session has ended meanwhile.
 */
class LocalDatabase {
  /** False when the rows live only as long as this page: in a second tab, or in a browser without files. */
  readonly isKept = signal(true)

  private connection: DatabaseConnection | undefined
  private clearing: Promise<unknown> = Promise.resolve()

  /** Tests put `connectInMemory` here, to do without a worker. */
  connect: (events: ConnectionEvents) => DatabaseConnection = (events) => new WorkerConnection(events)

  query<Found = Row>(sql: string, values: readonly SqlValue[] = []): Promise<Found[]> {
    return this.transaction([{ sql, rows: [values] }])
  }

  async run(sql: string, values: readonly SqlValue[] = []): Promise<void> {
    await this.query(sql, values)
  }

  /** All of the statements or none, in one message to the worker; gives the rows that they found. */
  async transaction<Found = Row>(statements: readonly Statement[]): Promise<Found[]> {
    const { ending } = currentSession()
    const { userId } = AppPreferences
    await this.clearing
    ending.throwIfAborted()
    this.connection ??= this.open()
    const rows = await this.connection.execute(userId, statements).finally(() => ending.throwIfAborted())
    return rows as Found[]
  }

  /** Deletes every row with its file; false when that failed. What is left then is shown to nobody else. */
  clearDatabase(): Promise<boolean> {
    this.connection?.close()
    this.connection = undefined
    const cleared = removeDatabaseFiles().then(
      () => true,
      () => false,
    )
    this.clearing = cleared
    return cleared
  }

  private open() {
    return this.connect({
      onOpened: (isKept) => {
        this.isKept.value = isKept
      },
      onLost: () => {
        this.connection = undefined
      },
    })
  }
}

export const DatabaseHelper = new LocalDatabase()

onLogOut('database', () => DatabaseHelper.clearDatabase())
