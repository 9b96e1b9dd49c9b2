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
