import { createServer } from 'vite'
import type { Figure, Phone } from './phone'

/** Runs in the page, which has the app's modules from the development server. */
const partiesInDatabase = `(async () => {
  const { DatabaseHelper } = await import('/src/backend/database/database-helper.ts')
  const timed = async (work) => {
    const start = performance.now()
    await work()
    return performance.now() - start
  }
  const rows = Array.from({ length: 5000 }, (_, n) => [String(n), 'Trader ' + n, 'Company ' + (n % 700), 'Nashik'])
  const insert = 'INSERT INTO user_agents_loaders_buyers_table (user_id, firstName, businessName, location)'
  const search = 'SELECT * FROM user_agents_loaders_buyers_table WHERE firstName LIKE ? OR businessName LIKE ? LIMIT 20'
  await DatabaseHelper.query('SELECT 1')
  return [
    await timed(() => DatabaseHelper.transaction([{ sql: insert + ' VALUES (?, ?, ?, ?)', rows }])),
    await timed(() => DatabaseHelper.query(search, ['%4999%', '%4999%'])),
  ]
})()`

export async function measureLocalDatabase({ page }: Phone): Promise<Figure[]> {
  const server = await createServer({ server: { port: 0, hmr: false, watch: null }, logLevel: 'error' })
  await server.listen()
  await page.goto(`${server.resolvedUrls?.local[0]}icon.svg`)
  const [write = Number.NaN, search = Number.NaN] = await page.evaluate<number[]>(partiesInDatabase)
  await server.close()
  return [
    ['Writing 5,000 parties', write, 'ms'],
    ['Searching through them', search, 'ms'],
  ]
}
