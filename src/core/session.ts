import { clearPreferences, clearTraderPreferences } from './app-preferences'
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

/** What goes with a trader, in this order. */
const phases = ['prompts', 'topics', 'identity', 'records', 'documents', 'screens', 'preferences', 'database'] as const
type Phase = (typeof phases)[number]

const steps: { phase: Phase; step: () => unknown }[] = [{ phase: 'documents', step: clearDocuments }]

/** Each part of the app says here what of a trader's it holds, and how that is taken down. */
export const onLogOut = (phase: Exclude<Phase, 'preferences'>, step: () => unknown) => void steps.push({ phase, step })

/** Whatever fails, the next step still runs: what stays is stamped with its trader and not shown to the next. */
function takeDown(clearOwnPreferences: () => void) {
  const ordered = phases.flatMap((phase) =>
    phase === 'preferences'
      ? clearOwnPreferences
      : steps.filter((entry) => entry.phase === phase).map(({ step }) => step),
  )
  return Promise.allSettled(ordered.map(async (step) => step()))
}

/** Takes away what the phone holds of another trader, for the one who signs in now. */
export const forgetFormerTrader = () => void takeDown(clearTraderPreferences)

/** Where the app goes when nobody is signed in any more. */
export const signedOut = new Happening()

let loggingOut: Promise<void> | undefined

/** Ends the session, once however many ask for it, and returns to the start. */
export function logOutUser(): Promise<void> {
  loggingOut ??= (async () => {
    renewSession()
    await takeDown(clearPreferences)
    loggingOut = undefined
    signedOut.emit()
  })()
  return loggingOut
}
