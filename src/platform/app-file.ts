/** Where the worker keeps what lies below /assets. */
export const assetStore = 'assets'

/**
 * Whether an answer brings one of the app's own files. The sign-in page of a public network answers every address with
 * "200" and a page of its own; a script of another type is one that no browser runs.
 */
export function isAppFile(path: string, { ok, headers }: Response): boolean {
  const type = headers.get('content-type') ?? ''
  return (
    ok &&
    (path.endsWith('.js') ? /^(text|application)\/(x-)?(java|ecma)script/i.test(type) : !/^text\/html/i.test(type))
  )
}
