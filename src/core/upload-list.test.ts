/*
 * Drives an `UploadList` against a store whose answers the tests control, and checks three things
 * after each step: what is listed, what may be handed on, and what is discarded. The first test
 * covers parallel uploads and a retry, the second files that arrive after the list was replaced,
 * the third leaving and saving a form.
 */
import { expect, it, vi } from 'vitest'
import { storedUpload, type UploadFileModel, UploadList } from './upload-list'

const photo = (name: string) => new File(['x'], name)
const show = ({ file, url, state }: UploadFileModel) => `${file?.name ?? ''} ${url} ${state}`

/** A store in which each file arrives, or doesn't, when the test says so. */
function slowStore() {
  // Filled as soon as `add` or `retry` is called, since both reach `store` before their first
  // wait; so `arrive` may follow at once. A retry of the same name replaces the earlier resolver.
  const arrivals = new Map<string, (url: string) => void>()
  const discard = vi.fn()
  const store = (file: File) => new Promise<string>((resolve) => arrivals.set(file.name, resolve))
  return { arrive: (name: string, url: string) => arrivals.get(name)!(url), discard, store }
}

it('lets files travel side by side, keeps what failed and hands on only what is stored', async () => {
  // Takes `arrive` out, so that what is left fits the options of the list.
  const { arrive, ...store } = slowStore()
  const list = new UploadList({ ...store, maximum: 3, files: [storedUpload('/old')] })
  const added = [list.add(photo('a')), list.add(photo('b'))]
  expect(await list.add(photo('one too many'))).toBe(false)

  // "b" arrives first, yet `added` keeps the order of the calls.
  arrive('b', '/b')
  arrive('a', '')
  expect(await Promise.all(added)).toEqual([false, true])
  expect(list.files.value.map(show)).toEqual([' /old stored', 'a  failed', 'b /b stored'])
  expect(list.stored.value.map(({ url }) => url)).toEqual(['/old', '/b'])
  expect(list.isUploading.value).toBe(false)

  const failed = list.files.value[1]!
  const again = list.retry(failed)
  // `failed` is an outdated copy; the list looks the file up by id and finds it uploading.
  expect(await list.retry(failed)).toBe(false)
  expect(list.isUploading.value).toBe(true)
  arrive('a', '/a')
  expect(await again).toBe(true)
  expect(list.stored.value.map(({ url }) => url)).toEqual(['/old', '/b', '/a'])
})

it('removes nothing that still travels, and takes back what arrives too late', async () => {
  const { arrive, ...store } = slowStore()
  const list = new UploadList({ ...store, maximum: 8 })
  const added = list.add(photo('a'))
  list.remove(list.files.value[0]!)
  expect(list.files.value).toHaveLength(1)

  list.updateImages([storedUpload('/other')])
  arrive('a', '/a')
  expect(await added).toBe(false)
  expect(list.files.value.map(show)).toEqual([' /other stored'])
  expect(store.discard.mock.calls).toEqual([['/a']])

  // "/other" belongs to the record, so removing it discards nothing until `takeOver`.
  list.remove(list.files.value[0]!)
  expect(list.files.value).toEqual([])
  list.takeOver()
  expect(store.discard).toHaveBeenLastCalledWith('/other')
})

it('takes back what was added to a form that is left, and leaves the record its files', async () => {
  const discard = vi.fn()
  const list = new UploadList({
    store: async ({ name }) => `/${name}`,
    discard,
    maximum: 8,
    files: [storedUpload('/old'), storedUpload('/older')],
  })
  const addFiles = () => Promise.all([list.add(photo('a')), list.add(photo('b'))])
  await addFiles()
  list.remove(list.files.value[0]!)
  list.remove(list.files.value.at(-1)!)
  expect(discard.mock.calls).toEqual([['/b']])
  list.drop()
  expect(discard.mock.calls).toEqual([['/b'], ['/a']])

  // After `drop` no file counts as recorded; `takeOver` then records "/a" and "/b", which the
  // second `drop` therefore spares.
  discard.mockClear()
  await addFiles()
  expect(list.takeOver().map(({ url }) => url)).toEqual(['/a', '/b'])
  list.drop()
  expect(discard).not.toHaveBeenCalled()
})
