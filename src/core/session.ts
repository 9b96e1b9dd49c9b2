import { clearExpiredPreferences, clearPreferences, clearTraderPreferences } from './app-preferences'
import { clearDocuments } from './document-store'
import { forgetKeptFiles } from './file-store'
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

/** Take it before a request, and drop the answer when `isOver` is true by then. */
export const currentSession = () => current

export const sessionRenewed = new Happening()

export function renewSession() {
  current.end()
  current = new Session()
  sessionRenewed.emit()
}

/** What is taken from the phone at a logout, in this order. */
const phases = ['prompts', 'topics', 'identity', 'records', 'documents', 'preferences', 'database'] as const
type Phase = (typeof phases)[number]

interface Step {
  phase: Phase
  take: () => unknown
}

const steps: Step[] = [
  { phase: 'documents', take: clearDocuments },
  { phase: 'documents', take: forgetKeptFiles },
]

/** Call it once for whatever a file keeps of a trader, with the function that takes it away. */
export const onLogOut = (phase: Exclude<Phase, 'preferences'>, take: () => unknown) => void steps.push({ phase, take })

function takeDown(clearOwnPreferences: () => void) {
  const all: Step[] = [...steps, { phase: 'preferences', take: clearOwnPreferences }]
  for (const { take } of phases.flatMap((phase) => all.filter((step) => step.phase === phase)))
    try {
      take()
    } catch {
      // What can't be taken away lies under its trader's id, and the next trader isn't shown it.
    }
}

/** Takes away what the phone holds of another trader, for the one who signs in now. */
export const forgetFormerTrader = () => takeDown(clearTraderPreferences)

/** Nobody is signed in any more: the app listens, and opens its first page. */
export const signedOut = new Happening()

/** The session is about to end without his doing: what he has open is written down while it is known whose it is. */
export const sessionExpiring = new Happening()

/** He has to sign in again, and doesn't know why. */
export const sessionExpired = new Happening()

function endSession(clearOwnPreferences: () => void) {
  renewSession()
  takeDown(clearOwnPreferences)
  signedOut.emit()
}

/** Ends the session and returns to the start. What else the session has under way hears that it is over. */
export const logOutUser = () => endSession(clearPreferences)

/** The same where he hasn't asked for it: he is told, and finds his forms again when he has signed in. */
export function expireSession() {
  sessionExpiring.emit()
  endSession(clearExpiredPreferences)
  sessionExpired.emit()
}
