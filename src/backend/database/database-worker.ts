import sqlite3InitModule, { type SAHPoolUtil } from '@sqlite.org/sqlite-wasm'
import { databaseDirectory, onceFree } from './database-files'
import { TraderTables } from './trader-tables'
import type { Batch, Reply } from './worker-connection'

const fileName = '/zorvi.db'

const filePool = {
  directory: databaseDirectory,
  // Without this, a page that can't have the files would delete those of the page that has them.
  preserveOnInitFailure: true,
  forceReinitIfPreviouslyFailed: true,
  verbosity: 0,
}

const reply = (message: Reply) => postMessage(message)

function openFile(files: SAHPoolUtil) {
  const database = new files.OpfsSAHPoolDb(fileName)
  try {
    // A write-ahead log makes the many small transactions four times as fast; without shared memory it must be exclusive.
    database.exec('PRAGMA locking_mode = EXCLUSIVE; PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL')
    return new TraderTables(database)
  } catch (error) {
    database.close()
    throw error
  }
}

async function openOrReplaceFile(files: SAHPoolUtil) {
  try {
    return openFile(files)
  } catch {
    // A damaged file holds nothing that can't be fetched again.
    await files.wipeFiles()
    return openFile(files)
  }
}

async function open() {
  const sqlite3 = await sqlite3InitModule()
  try {
    const tables = await openOrReplaceFile(await onceFree(() => sqlite3.installOpfsSAHPoolVfs(filePool)))
    reply({ isKept: true })
    return tables
  } catch {
    reply({ isKept: false })
    return new TraderTables(new sqlite3.oo1.DB(':memory:'))
  }
}

const opening = open()
opening.catch((error) => reply({ openingError: String(error) }))

addEventListener('message', async ({ data: { id, userId, statements } }: MessageEvent<Batch>) => {
  try {
    const tables = await opening
    reply({ id, rows: tables.execute(userId, statements) })
  } catch (error) {
    reply({ id, error: String(error) })
  }
})
