import type { Database } from '@sqlite.org/sqlite-wasm'
import { createTables, schemaVersion } from './schema'

export type SqlValue = string | number | boolean | null
export type Row = Readonly<Record<string, string | number | null>>

/** An SQL text, run once for each list of values, or once without any. Values are bound, never written into the text. */
export interface Statement {
  sql: string
  rows?: readonly (readonly SqlValue[])[]
}

/** The tables in an open SQLite database. They belong to one trader; for another they are built anew, empty. */
export class TraderTables {
  private owner: string | undefined

  constructor(private readonly database: Database) {
    if (database.selectValue('PRAGMA user_version') === schemaVersion)
      this.owner = database.selectValue('SELECT user_id FROM database_owner') as string | undefined
  }

  /** Runs all of the statements or none, and gives the rows that they found. */
  execute(userId: string, statements: readonly Statement[]): Row[] {
    if (userId !== this.owner) this.handOver(userId)
    return this.database.transaction(() => statements.flatMap((statement) => this.run(statement)))
  }

  private handOver(userId: string) {
    this.database.transaction(() => {
      for (const sql of createTables) this.database.exec(sql)
      this.run({ sql: 'INSERT INTO database_owner VALUES (?)', rows: [[userId]] })
    })
    this.owner = userId
  }

  private run({ sql, rows = [[]] }: Statement): Row[] {
    const statement = this.database.prepare(sql)
    try {
      const found: Row[] = []
      for (const values of rows) {
        if (values.length > 0) statement.bind(values)
        while (statement.step()) found.push(statement.get({}) as Row)
        statement.reset(true)
      }
      return found
    } finally {
      statement.finalize()
    }
  }
}
