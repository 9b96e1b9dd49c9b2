import { clearPreferences } from './app-preferences'
import { clearDocuments } from './document-store'
import { Happening } from './happening'

/** One stay in the app: from a sign-in, or an unsigned start, to the next logout or sign-in. */
export class Session {
  private readonly life = new AbortController()

  /** Aborted when the session is over: hand it to whatever should stop then. */
  readonly ending = this.life.signal

  get isOver() {
    return this.ending.aborted
  }

  end() {
    this.life.abort()
  }
}

let current = new Session()

/** Ask before a request and again after it: an answer for a session that is over is dropped, not stored. */
export const currentSession = () => current

export const sessionRenewed = new Happening()

export function renewSession() {
  current.end()
  current = new Session()
  sessionRenewed.emit()
}

/** What a logout takes down, in this order; whatever fails, the next step still runs. */
const phases = ['prompts', 'topics', 'identity', 'records', 'documents', 'screens', 'preferences', 'database'] as const
type Phase = (typeof phases)[number]

const steps: { phase: Phase; step: () => unknown }[] = [
  { phase: 'documents', step: clearDocuments },
  { phase: 'preferences', step: clearPreferences },
]

/** Each part of the app says here what of a trader's it holds. */
export const onLogOut = (phase: Phase, step: () => unknown) => void steps.push({ phase, step })

/** Where the app goes when nobody is signed in any more. */
export const signedOut = new Happening()

let loggingOut: Promise<void> | undefined

/** Ends the session, once however many ask for it, and returns to the start. */
export function logOutUser(): Promise<void> {
  loggingOut ??= takeDown().finally(() => {
    loggingOut = undefined
  })
  return loggingOut
}

async function takeDown() {
  renewSession()
  for (const phase of phases)
    for (const { step } of steps.filter((entry) => entry.phase === phase))
      try {
        await step()
      } catch {
        // What can't be taken down is stamped with its trader and not shown to the next.
      }
  signedOut.emit()
}
