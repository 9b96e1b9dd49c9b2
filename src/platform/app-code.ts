import { assetStore, isAppFile } from './app-file'

const addStyles = (path: string) =>
  new Promise((onload, onerror) => {
    document.head.append(
      Object.assign(document.createElement('link'), { rel: 'stylesheet', href: path, onload, onerror }),
    )
  })

async function bring(path: string) {
  if (document.querySelector(`[src="${path}"], [href="${path}"]`)) return
  let answer = await fetch(path)
  if (!isAppFile(path, answer)) {
    // The phone may have kept what a server once sent in its place.
    await (await caches.open(assetStore)).delete(path)
    answer = await fetch(path, { cache: 'reload' })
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
