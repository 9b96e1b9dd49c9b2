import { expect, it, vi } from 'vitest'

/** The browser's database, as slow as it may be after an empty battery. */
function openSlowly(copies: Map<string, unknown>) {
  const waiting: (() => void)[] = []
  const ask = (result?: unknown) => {
    const request = { result, onsuccess: () => {} }
    setTimeout(() => request.onsuccess())
    return request
  }
  const objectStore = () => ({
    get: (place: string) => ask(copies.get(place)),
    put: (copy: unknown, place: string) => ask(copies.set(place, copy)),
  })
  const transaction = () => {
    const work = { objectStore, oncomplete: () => {} }
    setTimeout(() => work.oncomplete(), 5)
    return work
  }
  vi.stubGlobal('indexedDB', {
    open: () => {
      const opening = { result: { transaction, close: () => {} }, onsuccess: () => {} }
      waiting.push(() => opening.onsuccess())
      return opening
    },
  })
  return () => {
    for (const open of waiting.splice(0)) open()
  }
}

it('a session that ends during the start takes the accounts from the newer copy, and brings no older one back', async () => {
  const bankAccount = { 30114250123: { isInDoubt: true } }
  const order = { onions: { key: 'k' } }
  localStorage.setItem('openWishes', JSON.stringify({ 1: { bankAccount }, writtenAt: 1 }))
  const copies = new Map<string, unknown>([['openWishes', { 1: { bankAccount, order }, writtenAt: 2 }]])
  const goOn = openSlowly(copies)
  const { sentWishes } = await import('./sent-wishes')
  const { AppPreferences } = await import('../app-preferences')
  const { logOutUser } = await import('../session')
  AppPreferences.userId = '1'
  logOutUser()
  goOn()
  await sentWishes.restored
  goOn()
  const left = { 1: { order, hadAccountInDoubt: true }, writtenAt: expect.any(Number) }
  await vi.waitFor(() => expect(copies.get('openWishes')).toEqual(left))
  expect(JSON.parse(localStorage.openWishes)).toEqual(left)
  vi.unstubAllGlobals()
})
