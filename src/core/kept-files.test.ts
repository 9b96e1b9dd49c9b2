import { beforeEach, expect, test, vi } from 'vitest'
import { dayLength } from './day-length'
import { keepFile, readKeptFile } from './kept-files'
import { logOutUser } from './session'

/** A browser's store of answers, in the order in which they came. */
function addStore() {
  const stores = new Map<string, Map<string, Response>>()
  const open = async (name: string) => {
    const answers = stores.get(name) ?? new Map<string, Response>()
    stores.set(name, answers)
    return {
      match: async (address: string) => answers.get(address)?.clone(),
      put: async (address: string, answer: Response) => {
        answers.delete(address)
        answers.set(address, answer)
      },
      keys: async () => [...answers.keys()],
      delete: async (address: string) => answers.delete(address),
    }
  }
  vi.stubGlobal('caches', { open, delete: async (name: string) => stores.delete(name) })
}

beforeEach(() => {
  addStore()
  vi.useFakeTimers({ toFake: ['Date'] })
  return () => {
    vi.useRealTimers()
    vi.unstubAllGlobals()
  }
})

const read = async (name: string) => (await readKeptFile(`/${name}.pdf`))?.text()

test('a document lies on the phone for ten days after he has looked at it, and only the last hundred do', async () => {
  await keepFile('/old.pdf', new Blob(['old']))
  vi.advanceTimersByTime(9 * dayLength)
  expect(await read('old')).toBe('old')
  for (let number = 1; number <= 100; number++) await keepFile(`/${number}.pdf`, new Blob([`${number}`]))
  expect([await read('old'), await read('1'), await read('100')]).toEqual([undefined, '1', '100'])
  vi.advanceTimersByTime(10 * dayLength)
  expect(await read('100')).toBeUndefined()
})

test('a logout takes them away, and a phone without room for them does without', async () => {
  await keepFile('/1.pdf', new Blob(['1']))
  logOutUser()
  expect(await read('1')).toBeUndefined()
  vi.stubGlobal('caches', undefined)
  await keepFile('/1.pdf', new Blob(['1']))
  expect(await read('1')).toBeUndefined()
})
