import { beforeEach, expect, test, vi } from 'vitest'
import { getCommoditiesList, refreshCommoditiesList } from './commodity-cache'
import { DatabaseHelper } from './database/database-helper'
import { connectInMemory } from './database/memory-connection'

DatabaseHelper.connect = connectInMemory

const server = vi.fn<() => Promise<Response>>()
vi.stubGlobal('fetch', server)

const names = (en: string) => ({ default_lang: en, en })
const category = (name: string, ...ids: number[]) => ({
  category_name: names(name),
  commodities: ids.map((id) => ({
    id,
    category_name: names(name),
    commodity_name: names(`No. ${id}`),
    url: `/${id}.svg`,
  })),
})
const refreshWith = (reply: object, status = 200) => {
  server.mockResolvedValueOnce(new Response(JSON.stringify(reply), { status }))
  return refreshCommoditiesList()
}
const heldIds = async () => (await getCommoditiesList()).map(({ id }) => id)

beforeEach(async () => {
  server.mockReset()
  await DatabaseHelper.clearDatabase()
  await refreshWith({ response_code: 80, data: [category('Fruits', 7, 3), category('Grains', 5)] })
})

test('the phone keeps every commodity in the order of the back end', async () => {
  expect(await heldIds()).toEqual([7, 3, 5])
  expect((await getCommoditiesList())[2]).toEqual({
    id: 5,
    categoryMap: names('Grains'),
    commodityMap: names('No. 5'),
    imageUrl: '/5.svg',
  })
})

test.each([
  ['replaced by a new list', { response_code: 80, data: [category('Fruits', 9)] }, [9]],
  ['replaced by a list without a code', { data: [category('Fruits', 9)] }, [9]],
  ['replaced by what can be read of a list', { data: [null, category('Fruits', 9)] }, [9]],
  ['emptied by an empty list', { response_code: 80, data: [] }, []],
  ['kept when the back end refuses', { response_code: 81, ui_message: 'Not now', data: [] }, [7, 3, 5]],
  ['kept without a list', { response_code: 80 }, [7, 3, 5]],
  ['kept when no category can be read', { response_code: 80, data: ['Fruits'] }, [7, 3, 5]],
  ['kept when no commodity can be read', { response_code: 80, data: [{ commodities: 'Apple' }] }, [7, 3, 5]],
])('the commodities are %s', async (_, reply, held) => {
  await refreshWith(reply)
  expect(await heldIds()).toEqual(held)
})

test('a phone without room for the new commodities keeps the old ones', async () => {
  const transaction = DatabaseHelper.transaction.bind(DatabaseHelper)
  const withoutRoom = vi.spyOn(DatabaseHelper, 'transaction').mockImplementation((statements) => {
    const inserts = statements.some(({ sql }) => sql.includes('INSERT'))
    return transaction(inserts ? [...statements, { sql: 'INSERT INTO nowhere VALUES (1)' }] : statements)
  })
  await refreshWith({ data: [category('Fruits', 9)] })
  withoutRoom.mockRestore()
  expect(await heldIds()).toEqual([7, 3, 5])
})

test('two refreshes at once are one', async () => {
  await Promise.all([refreshWith({ data: [category('Fruits', 9)] }), refreshCommoditiesList()])
  expect(server).toHaveBeenCalledTimes(2)
  expect(await heldIds()).toEqual([9])
})
