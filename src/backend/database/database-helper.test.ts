/*
 * Runs the shared `DatabaseHelper` against SQLite in memory and checks binding, rollback, the
 * separation of traders, ended sessions, logouts and reopening. A mock takes the place of the
 * worker connection, and two tests swap in a connection of their own for a single opening.
 * `DatabaseHelper` and `AppPreferences` are state that all tests share, so each one relies on the
 * reset that runs before it.
 */
import sqlite3InitModule from '@sqlite.org/sqlite-wasm'
import { beforeEach, expect, test, vi } from 'vitest'
import { AppPreferences } from '../../core/app-preferences'
import { logOutUser, renewSession } from '../../core/session'
import { type ConnectionEvents, DatabaseHelper } from './database-helper'
import { connectInMemory } from './memory-connection'
import { TraderTables } from './trader-tables'

const connect = vi.fn<(events: ConnectionEvents) => ReturnType<typeof connectInMemory>>(connectInMemory)
DatabaseHelper.connect = connect

const insertPost = 'INSERT INTO visible_ds_posts VALUES (?, ?)'
const posts = () => DatabaseHelper.query<{ postId: string }>('SELECT * FROM visible_ds_posts')

beforeEach(async () => {
  // Drops the open connection too, so the next call opens a new, empty database in memory.
  await DatabaseHelper.clearDatabase()
  connect.mockClear()
  AppPreferences.userId = '42'
})

test('a logout opens no database that was never used', () => {
  logOutUser()
  expect(connect).not.toHaveBeenCalled()
})

test('values are bound, whatever they hold', async () => {
  const name = `Ram'); DROP TABLE visible_ds_posts; --`
  await DatabaseHelper.run(insertPost, [name, null])
  expect(await posts()).toEqual([{ postId: name, timestamp: null }])
})

test('a transaction is done as a whole or not at all', async () => {
  const rows = [['1', 'a'], ['2']] as const
  const twice = [
    { sql: insertPost, rows: [['3', 'c']] },
    { sql: insertPost, rows: [['3', 'd']] },
  ]
  await DatabaseHelper.transaction([{ sql: insertPost, rows }])
  // The first statement stores '3', the second breaks the primary key with the same '3', and the
  // rollback takes both away.
  await expect(DatabaseHelper.transaction(twice)).rejects.toThrow('UNIQUE')
  expect((await posts()).map((post) => post.postId)).toEqual(['1', '2'])
})

test('nobody finds the rows of another trader', async () => {
  await DatabaseHelper.run(insertPost, ['1', 'a'])
  AppPreferences.userId = '43'
  expect(await posts()).toEqual([])
  // The query for 43 has already rebuilt the tables, and coming back to 42 rebuilds them again:
  // the old row is gone, not just hidden.
  AppPreferences.userId = '42'
  expect(await posts()).toEqual([])
})

test('what an ended session still asks for is neither stored nor answered', async () => {
  const early = posts()
  const late = DatabaseHelper.run(insertPost, ['1', 'a'])
  // Both calls took hold of their session before their first wait. They check it again after that
  // wait, so they end before anything is opened.
  renewSession()
  await expect(early).rejects.toThrow(expect.objectContaining({ name: 'AbortError' }))
  await expect(late).rejects.toThrow(expect.objectContaining({ name: 'AbortError' }))
  expect(await posts()).toEqual([])
})

test('a call that a logout breaks off has not failed', async () => {
  let breakOff = () => {}
  connect.mockImplementationOnce(() => ({
    execute: () =>
      new Promise((_, reject) => {
        breakOff = () => reject(new Error('closed'))
      }),
    close: () => breakOff(),
  }))
  const brokenOff = expect(posts()).rejects.toThrow(expect.objectContaining({ name: 'AbortError' }))
  // `transaction` waits before it connects. A logout before that point would end the call early
  // and leave `close` with nothing to break off.
  await vi.waitFor(() => expect(connect).toHaveBeenCalled())
  logOutUser()
  await brokenOff
})

test('rows are gone after a logout, and the tables can be used at once', async () => {
  await DatabaseHelper.run(insertPost, ['1', 'a'])
  logOutUser()
  AppPreferences.userId = '42'
  await DatabaseHelper.run(insertPost, ['2', 'b'])
  expect((await posts()).map((post) => post.postId)).toEqual(['2'])
})

test('after a failed opening the next call tries again', async () => {
  connect.mockImplementationOnce(({ onLost }) => ({
    execute: async () => {
      // Makes `DatabaseHelper` forget this connection. Without it the next call would go to the
      // same broken one.
      onLost()
      throw new Error('no file')
    },
    close: () => undefined,
  }))
  await expect(posts()).rejects.toThrow('no file')
  expect(await posts()).toEqual([])
})

test.each([0, 23])('a file of version %i is built anew', async (version) => {
  const sqlite3 = await sqlite3InitModule()
  const database = new sqlite3.oo1.DB(':memory:')
  database.exec(`CREATE TABLE visible_ds_posts (other TEXT); PRAGMA user_version = ${version}`)
  new TraderTables(database).execute('42', [{ sql: insertPost, rows: [['1', 'a']] }])
  // The second `TraderTables` finds the right version and owner 42 in the database, so it keeps
  // the row instead of building anew.
  expect(new TraderTables(database).execute('42', [{ sql: 'SELECT postId FROM visible_ds_posts' }])).toHaveLength(1)
})
