/** What the crash reporter is told: an error, a line of its log, what he has done, or the latest value under a key. */
export type CrashRecord = { kind: 'error' | 'log' | 'event'; text: string } | { kind: 'key'; key: string; text: string }

type Receiver = (record: CrashRecord) => void

let receiver: Receiver | undefined
const waiting: CrashRecord[] = []
const customData = new Map<string, string>()

/** The reporter may start after the first errors: what came before it is handed over then. */
export function receiveCrashRecords(receive: Receiver) {
  receiver = receive
  waiting.splice(0).forEach(receive)
}

function record(entry: CrashRecord) {
  for (const [key, text] of customData) waiting.push({ kind: 'key', key, text })
  customData.clear()
  waiting.push(entry)
  if (receiver) waiting.splice(0).forEach(receiver)
}

/**
 * Sets a value that goes out with the next error or log line, so that it costs no request of its own. Mask what a
 * request has brought (`maskPrivateValues`); who is signed in is told as it is.
 */
export const setCustomData = (key: string, text: string) => void customData.set(key, text)

/** Phone, identity and account numbers, one-time codes, and whatever is as long as a token. */
const privateValues = /\d(?:[ -]?\d){5,}|\b[a-z]{5}\d{4}[a-z]\b|\b(?=[\w-]*\d)[\w-]{32,}=*/gi

/** In the events that a log holds: whom the trader deals with, for whom he has searched, and where he works. */
const names = /("[\w ]*(?:name|address|search_query)":)"(?:[^"\\]|\\.)*"/g

/** The text as it may leave the phone in a report. */
export const maskPrivateValues = (text: string) => text.replace(names, '$1"***"').replace(privateValues, '***')

export const recordError = (error: unknown) =>
  record({
    kind: 'error',
    text: maskPrivateValues(error instanceof Error ? `${error}\n${error.stack ?? ''}` : String(error)),
  })

export const crashLog = (line: string, kind: 'log' | 'event' = 'log') => record({ kind, text: maskPrivateValues(line) })
