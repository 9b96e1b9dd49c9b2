import { after } from '../core/after'
import { AppSecretConfig } from '../core/app-secret-config'

/** A photo over a weak connection takes its time; after this nobody believes in it any more, however often it was sent. */
const uploadPatience = 180_000

/** Before each try. Photos travel longest, so their connection is cut most often. */
const pausesToUpload = [0, 500, 1500, 5000]

/** The file's own ending, or the one that its type suggests. What else stands in a name never gets into an address. */
export const extensionOf = (name: string, type = '') =>
  (/\.([a-z\d]{1,5})$/i.exec(name)?.[1] ?? /\/([a-z\d]{1,5})(?:$|[+;])/i.exec(type)?.[1] ?? 'bin').toLowerCase()

/** So far as a name or an address tells, which may be signed. */
export const isPdfFile = (nameOrAddress: string) => /\.pdf($|[?#])/i.test(nameOrAddress)
export const isPictureFile = (nameOrAddress: string) => /\.(png|jpe?g|webp)($|[?#])/i.test(nameOrAddress)

/** The address without what only belongs to one visit: query and fragment. */
export const getImageUrl = (address: string) => address.replace(/[?#].*$/s, '')

/** The key under which the object of a stored address lies. */
export const objectKey = (address: string) => getImageUrl(address).split('/').at(-1) ?? ''

/** Whether the file is among these, on whatever host and however signed it is named there. */
export const hasFile = (addresses: readonly string[], address: string) =>
  addresses.some((other) => objectKey(other) === objectKey(address))

/** The keys of files that a record has, or may have. */
const protectedFiles = new Set<string>()

/**
 * Call it before stored files go out with a record: from then on they stay in the store, whoever wants them removed.
 * Call the function that it returns when it is certain that the record hasn't got them.
 */
export function protectFiles(addresses: readonly string[]) {
  const added = addresses.map(objectKey).filter((key) => !protectedFiles.has(key))
  for (const key of added) protectedFiles.add(key)
  return () => {
    for (const key of added) protectedFiles.delete(key)
  }
}

const addressOf = (key: string) =>
  new URL(`${AppSecretConfig.values.storeUrl}/${encodeURIComponent(key)}`, location.href).href

/** Puts a file into the object store. The answer is its address there, "" when it could not be stored. */
export async function uploadFile(file: Blob & { name: string }): Promise<string> {
  const address = addressOf(`${crypto.randomUUID()}.${extensionOf(file.name, file.type)}`)
  const end = Date.now() + uploadPatience
  for (const pause of pausesToUpload) {
    const left = end - Date.now() - pause
    if (left <= 0) break
    if (pause) await after(pause)
    const reply = await fetch(address, {
      method: 'PUT',
      headers: {
        'content-type': file.type || 'application/octet-stream',
        'x-amz-meta-name': encodeURIComponent(file.name),
      },
      body: file,
      signal: AbortSignal.timeout(left),
    }).catch(() => undefined)
    if (reply && reply.status < 500) return reply.ok ? getImageUrl(address) : ''
  }
  return ''
}

/** Takes a stored file away again, unless a record may have it. One that stays harms nobody: a failure is not told. */
export async function removeUploadedFile(address: string) {
  const key = objectKey(address)
  if (key && !protectedFiles.has(key)) await fetch(addressOf(key), { method: 'DELETE' }).catch(() => undefined)
}
