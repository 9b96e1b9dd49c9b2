import { computed, signal } from '@preact/signals'
import { isValidMobile, LoginFlowRepository } from '../../backend/login-flow-repository'

/** The number of whoever wants to sign in, and the request for a code to it. */
export class LoginController {
  readonly mobile = signal('')
  readonly isValid = computed(() => isValidMobile(this.mobile.value))
  /** A code that came with the link. */
  otpFromLink = ''

  /** Takes number and code from a login link; false when it has no number. */
  takeLink(link: string): boolean {
    if (!URL.canParse(link, location.href)) return false
    const { searchParams } = new URL(link, location.href)
    this.mobile.value = searchParams.get('mob') ?? ''
    this.otpFromLink = searchParams.get('otp') ?? ''
    return this.mobile.peek() !== ''
  }

  readonly createOTP = (link = '') => LoginFlowRepository.createOTP(this.mobile.peek(), link)
}
