import { computed, signal } from '@preact/signals'
import { isValidMobile, LoginFlowRepository } from '../../backend/login-flow-repository'
import { CodeMessages } from './code-messages'

/** The number of whoever wants to sign in, and the request for a code to it. */
export class LoginController {
  readonly mobile = signal('')
  readonly isValid = computed(() => isValidMobile(this.mobile.value))
  readonly messages = new CodeMessages()
  /** The login link from which the number comes, until the trader changes it. */
  private link = ''
  private codeFromLink = ''
  /** He takes the number for a whole one. */
  private readonly isSubmitted = signal(false)

  /** No further digit can mend the number. */
  readonly isWrong = computed(
    () => !this.isValid.value && this.mobile.value !== '' && (this.mobile.value.length >= 10 || this.isSubmitted.value),
  )

  get isFromLink() {
    return this.link !== ''
  }

  /** Fills in the number. Nothing is asked for before a tap: anybody can send a link with a number and code of his own. */
  takeLink(link: string) {
    const query = new URLSearchParams(link.split(/[?#]/)[1])
    const mobile = query.get('mob')
    if (!mobile) return
    this.mobile.value = mobile
    this.link = link
    this.codeFromLink = query.get('otp') ?? ''
    this.isSubmitted.value = true
  }

  /** After every edit: neither a link nor an earlier message is about this number. */
  readonly onTyped = () => {
    this.link = ''
    this.codeFromLink = ''
    this.messages.forget()
    this.isSubmitted.value = false
  }

  /** True when the number is one to which a code can go. */
  submit() {
    this.isSubmitted.value = true
    return this.isValid.peek()
  }

  /** The code that the link has brought, once: whoever comes back to this screen gets a new one. */
  takeCodeFromLink() {
    const code = this.codeFromLink
    this.codeFromLink = ''
    return code
  }

  readonly createOTP = () => this.messages.expect(() => LoginFlowRepository.createOTP(this.mobile.peek(), this.link))
}
