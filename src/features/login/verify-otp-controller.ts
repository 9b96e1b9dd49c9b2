import { computed, signal } from '@preact/signals'
import { knowsKeys } from '../../core/once/keyed-services'
import { Submit } from '../../core/once/submit'
import type { Outcome } from '../../core/outcome'
import { type CodeMessages, isCodeExpected } from './code-messages'

export const codeLength = 6

/** The countdown shows thirty seconds, each for a second. */
const wait = 31

/** What the code is for. */
interface CodeService<Reply> {
  verifyOTP: (mobileNumber: string, code: string) => Promise<Outcome<Reply>>
  resendOTP: (mobileNumber: string) => Promise<Outcome<unknown>>
}

/** Checks the code that was sent to a number, one at a time, and lets another be sent after a while. */
export class VerifyOtpController<Reply> {
  readonly code = signal('')
  /** The last code was refused, and nothing has been typed since. */
  readonly isWrong = signal(false)
  private readonly verification = new Submit(() => this.verify())
  readonly isVerifying = this.verification.isBusy
  /** Until another code can be asked for. */
  readonly secondsLeft = signal(wait)
  readonly canContinue = computed(
    () => this.code.value.length === codeLength && !this.isVerifying.value && !this.isWrong.value,
  )
  /** The last code that the phone has read. */
  private readCode = ''
  /** One that it has read while another was being checked. */
  private nextCode = ''
  /** Nobody knows what has become of it. */
  private doubtfulCode = ''
  private timer?: ReturnType<typeof setInterval>

  constructor(
    readonly mobileNumber: string,
    readonly messages: CodeMessages,
    private readonly service: CodeService<Reply>,
    /** When the last code was asked for. */
    public askedAt = Date.now(),
  ) {}

  /** The phone has read a code; it stays so when one is typed afterwards. */
  get isAutoRead() {
    return this.readCode !== ''
  }

  /** Nothing when there is no code to check, or nothing to say of it. */
  readonly verifyOTP = async () => (this.canContinue.peek() ? this.verification.run() : undefined)

  private async verify(): Promise<Outcome<Reply> | undefined> {
    const code = this.code.peek()
    const outcome = await this.service.verifyOTP(this.mobileNumber, code)
    const { nextCode } = this
    this.nextCode = ''
    if (outcome.status === 'unanswered') this.doubtfulCode = code
    if (outcome.status !== 'refused') return outcome
    if (nextCode && nextCode !== code) {
      this.code.value = nextCode
      return this.verify()
    }
    if (code === this.readCode && this.messages.mayBringOldCode) {
      this.code.value = ''
      return undefined
    }
    // A code works once: the attempt that had no answer may have used it up, and only a new one helps.
    if (code === this.doubtfulCode && !knowsKeys('APP')) {
      // Should he type it once more, it is wrong.
      this.doubtfulCode = ''
      this.code.value = ''
      this.stopTimer()
      this.secondsLeft.value = 0
      return { status: 'unanswered' }
    }
    // He may have typed another one meanwhile.
    this.isWrong.value = code === this.code.peek()
    return outcome
  }

  /** Takes a code from the phone; true when it can be checked now. */
  readonly codeUpdated = (code: string) => {
    this.readCode = code
    if (this.isVerifying.peek()) {
      this.nextCode = code
      return false
    }
    if (this.isWrong.peek() && code === this.code.peek()) return false
    this.isWrong.value = false
    this.code.value = code
    return true
  }

  readonly resendOTP = async () => {
    const outcome = await this.messages.expect(() => this.service.resendOTP(this.mobileNumber))
    if (isCodeExpected(outcome)) {
      if (this.isWrong.peek()) this.code.value = ''
      this.isWrong.value = false
      this.startTimer()
    }
    return outcome
  }

  /**
   * By the clock, since a phone stops counting while the trader looks for the message in another app. The time of day
   * can be set back, and the time since the start may stand still while the phone sleeps: whichever is further counts.
   */
  startTimer(askedAt = Date.now()) {
    this.stopTimer()
    this.askedAt = askedAt
    const start = performance.now()
    const tick = () => {
      const passed = Math.max(performance.now() - start, Date.now() - askedAt)
      this.secondsLeft.value = Math.max(0, Math.round(wait - passed / 1000))
      if (this.secondsLeft.peek() === 0) this.stopTimer()
    }
    tick()
    this.timer = setInterval(tick, 1000)
  }

  stopTimer() {
    clearInterval(this.timer)
  }
}
