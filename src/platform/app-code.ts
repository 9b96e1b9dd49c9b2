import { after } from '../core/after'
import { assetStore, isAppFile } from './app-file'

/** It is neither on the phone nor on the server: this version of the app has been replaced by another. */
export class FileGone extends Error {}

/** Some servers send a page in its place. */
const isGone = ({ status, ok, headers }: Response) =>
  status === 404 || (ok && headers.get('content-type')?.startsWith('text/html'))

type Step = () => Promise<unknown>

let takeNewerVersion: Step = async () => {}

/** What is done where a file is gone. It comes to its end only if the app doesn't start anew by it. */
export function onFileGone(step: Step) {
  takeNewerVersion = step
}

/** Nobody waits for longer to read that it has failed. */
const patience = 20_000

function addStyles(path: string) {
  const link = Object.assign(document.createElement('link'), { rel: 'stylesheet', href: path })
  const arrival = new Promise((onload, onerror) => Object.assign(link, { onload, onerror }))
  document.head.append(link)
  return arrival.catch((error) => {
    link.remove()
    throw error
  })
}

async function bring(path: string) {
  if (document.querySelector(`[src="${path}"], [href="${path}"]`)) return
  let answer = await fetch(path)
  if (!isAppFile(path, answer)) {
    // The phone may have kept what a server once sent in its place.
    await (await caches.open(assetStore)).delete(path)
    answer = await fetch(path, { cache: 'reload' })
  }
  if (isGone(answer)) {
    await Promise.race([takeNewerVersion(), after(patience)])
    throw new FileGone(path)
  }
  if (!isAppFile(path, answer)) throw new Error(`${path} did not arrive`)
  await answer.blob()
  if (path.endsWith('.css')) await addStyles(path)
}

const arrivals = new Map<string, Promise<void>>()

/** Has one of the app's own files lie ready, so that the browser finds it when it is used. */
export function fetchAppFile(path: string): Promise<void> {
  const arrival = arrivals.get(path) ?? bring(path)
  arrivals.set(path, arrival)
  arrival.catch(() => arrivals.delete(path))
  return arrival
}

/**
 * The build lets each `import()` pass through here. A browser never asks again for a script that once didn't come, until
 * the page starts anew: so one is imported only when it and all that it needs lie ready.
 */
export async function importWhenThere<File>(load: () => Promise<File>, files: readonly string[] = []): Promise<File> {
  await Promise.all(files.map((file) => fetchAppFile(`/${file}`)))
  return load()
}
