import { knowsKeys } from '../../core/once/keyed-services'
import type { Outcome } from '../../core/outcome'
import { nameMissingConnection } from '../../platform/missing-connection'
import { listenForCode } from '../../platform/sms-code-reader'

type Receive = (code: string) => void

/** Without an answer the code may be on its way all the same, or lie in his messages already. */
export const isCodeExpected = (outcome: Outcome<unknown> | undefined) =>
  outcome?.status === 'done' || outcome?.status === 'unanswered'

/** The codes that the phone reads from its messages while somebody signs in. */
export class CodeMessages {
  private latest = ''
  private receive?: Receive | undefined
  private listening = new AbortController()
  private codesSent = 0

  /** Of several codes only the last is valid, and an older message may come late. */
  get mayBringOldCode() {
    return this.codesSent > 1
  }

  /** Anew before each code is asked for: a phone doesn't listen for ever. */
  readonly listen = () => {
    this.stop()
    this.listening = new AbortController()
    const take = (code: string) => {
      if (this.receive) this.receive(code)
      else this.latest = code
    }
    listenForCode(take, this.listening.signal)
  }

  readonly stop = () => this.listening.abort()

  readonly forget = () => {
    this.latest = ''
  }

  /** Asks for a code. What has come before it is no answer to it. */
  async expect<Reply>(ask: () => Promise<Outcome<Reply>>) {
    const earlier = this.latest
    this.listen()
    const outcome = await ask()
    if (outcome.status !== 'offline' && outcome.status !== 'refused') this.codesSent += 1
    // Where a repeated request is done only once, no other code has been sent: the one that is here still holds.
    if (this.latest === earlier && !knowsKeys('APP')) this.forget()
    return nameMissingConnection(outcome)
  }

  /** Hands over what has come already and what comes from now on; to nobody when there is no receiver. */
  deliverTo(receive?: Receive) {
    this.receive = receive
    const { latest } = this
    this.forget()
    if (latest) receive?.(latest)
  }
}
