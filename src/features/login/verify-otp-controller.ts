import { computed, signal } from '@preact/signals'
import { LoginFlowRepository } from '../../backend/login-flow-repository'
import type { UserAgentModel } from '../../backend/records/user-agent-model'
import type { Outcome } from '../../core/outcome'

export const codeLength = 6

/** The countdown shows thirty seconds, each for a second. */
const wait = 31

/** Checks the code that was sent to a number, one at a time, and lets another be sent after a while. */
export class VerifyOtpController {
  readonly code = signal('')
  /** The last code was refused, and nothing has been typed since. */
  readonly isWrong = signal(false)
  readonly isVerifying = signal(false)
  /** Until another code can be asked for. */
  readonly secondsLeft = signal(wait)
  readonly canContinue = computed(
    () => this.code.value.length === codeLength && !this.isVerifying.value && !this.isWrong.value,
  )
  /** The phone has read a code; it stays so when one is typed afterwards. */
  isAutoRead = false
  /** A code that the phone has read while another was being checked. */
  private nextCode = ''
  private timer?: ReturnType<typeof setInterval>

  constructor(readonly mobileNumber: string) {}

  /** Nothing when a code is being checked already. */
  readonly verifyOTP = async (): Promise<Outcome<UserAgentModel> | undefined> => {
    if (this.isVerifying.peek() || this.code.peek().length !== codeLength) return undefined
    this.isVerifying.value = true
    this.isWrong.value = false
    const code = this.code.peek()
    const outcome = await LoginFlowRepository.verifyOTP(this.mobileNumber, code)
    this.isVerifying.value = false
    if (outcome.status !== 'refused') return outcome
    const { nextCode } = this
    this.nextCode = ''
    if (nextCode && nextCode !== code) {
      this.code.value = nextCode
      return this.verifyOTP()
    }
    this.isWrong.value = true
    return outcome
  }

  /** Takes a code from the phone; true when it can be checked now. */
  readonly codeUpdated = (code: string) => {
    this.isAutoRead = true
    if (this.isVerifying.peek()) {
      this.nextCode = code
      return false
    }
    this.isWrong.value = false
    this.code.value = code
    return true
  }

  readonly resendOTP = async () => {
    const outcome = await LoginFlowRepository.resendOTP(this.mobileNumber)
    if (outcome.status === 'done') {
      if (this.isWrong.peek()) this.code.value = ''
      this.isWrong.value = false
      this.startTimer()
    }
    return outcome
  }

  /** By the clock, since a phone stops counting while the trader looks for the message in another app. */
  startTimer() {
    this.stopTimer()
    const end = Date.now() + wait * 1000
    const tick = () => {
      this.secondsLeft.value = Math.max(0, Math.round((end - Date.now()) / 1000))
      if (this.secondsLeft.peek() === 0) this.stopTimer()
    }
    tick()
    this.timer = setInterval(tick, 1000)
  }

  stopTimer() {
    clearInterval(this.timer)
  }
}
