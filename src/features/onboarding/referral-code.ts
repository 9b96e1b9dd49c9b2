import { computed, signal } from '@preact/signals'
import { checkReferralCode } from '../../backend/rest-client/referral'
import { AppPreferences } from '../../core/app-preferences'
import { getMapCheckedTruth } from '../../core/json-readers'
import { tellRefusal } from '../../texts/failure-reason'

/** Of an `unchecked` one nobody could say anything. */
export type ReferralStatus = 'open' | 'checking' | 'valid' | 'invalid' | 'unchecked'

const stillUnknown: readonly ReferralStatus[] = ['open', 'checking', 'unchecked']

const shortestCode = 8

/**
 * The code of whoever has invited the trader. What the back end says of it holds for that very text alone: any change
 * makes the question open again, and no code is kept until the new one is confirmed.
 */
export class ReferralCode {
  readonly text = signal(AppPreferences.referredByCode)
  private readonly code = computed(() => this.text.value.trim())
  private readonly answer = signal<{ code: string; status: ReferralStatus }>({
    code: this.code.peek(),
    status: 'valid',
  })
  readonly status = computed(() => {
    const { code, status } = this.answer.value
    return this.code.value && this.code.value === code ? status : 'open'
  })

  /** After every edit. */
  readonly change = () => {
    AppPreferences.referredByCode = ''
    this.answer.value = { code: '', status: 'open' }
    if (this.code.peek().length >= shortestCode) void this.checkIfReferralIsValid()
  }

  /** Whether the trader can go on: with a confirmed code, or with none. What is still open is asked for once more. */
  async settle(): Promise<boolean> {
    const code = this.code.peek()
    if (!code) return true
    if (code.length < shortestCode) this.answer.value = { code, status: 'invalid' }
    else if (stillUnknown.includes(this.status.peek())) await this.checkIfReferralIsValid()
    return this.status.peek() === 'valid'
  }

  private async checkIfReferralIsValid() {
    const code = this.code.peek()
    this.answer.value = { code, status: 'checking' }
    const outcome = await checkReferralCode(code)
    if (code !== this.code.peek() || outcome.status === 'ended') return
    const isAnswered = outcome.status === 'done' || outcome.status === 'refused'
    const isValid = outcome.status === 'done' && getMapCheckedTruth(outcome.value, 'valid', false)
    this.answer.value = { code, status: isValid ? 'valid' : isAnswered ? 'invalid' : 'unchecked' }
    if (isValid) AppPreferences.referredByCode = code
    if (!isAnswered) tellRefusal(outcome)
  }
}
