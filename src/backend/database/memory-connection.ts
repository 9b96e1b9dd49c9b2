import sqlite3InitModule from '@sqlite.org/sqlite-wasm'
import type { DatabaseConnection } from './database-helper'
import { TraderTables } from './trader-tables'

/** The same tables in the memory of this process, for tests: `DatabaseHelper.connect = connectInMemory`. */
export function connectInMemory(): DatabaseConnection {
  const opening = sqlite3InitModule().then((sqlite3) => new TraderTables(new sqlite3.oo1.DB(':memory:')))
  return {
    execute: async (userId, statements) => (await opening).execute(userId, statements),
    close: () => undefined,
  }
}
