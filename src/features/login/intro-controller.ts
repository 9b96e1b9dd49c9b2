import { LoginFlowRepository } from '../../backend/login-flow-repository'
import { openLogin } from '../../navigation/start-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { CallerIdentity } from '../../platform/caller-identity'
import { nameMissingConnection } from '../../platform/missing-connection'
import { changeWithLoader } from '../../ui/overlays/loader'
import { handleLoginResponse } from './login-response-handler'

/** Signs a trader in by his phone's own number where that can be done, else sends him on to type it. */
export class IntroController {
  /** Asked ahead, so that the tap is answered at once. */
  private readonly isUsable = CallerIdentity.isUsable()
  private isAsking = false

  /** `isThere`: whether he still has the page before him on which he has asked for it. */
  constructor(private readonly isThere: () => boolean) {}

  readonly decideLoginMethod = async () => {
    if (this.isAsking) return
    this.isAsking = true
    try {
      const isUsable = await this.isUsable
      if (!this.isThere()) return
      if (isUsable) await this.tryTrueCallerLogin()
      else openLogin()
    } finally {
      this.isAsking = false
    }
  }

  private async tryTrueCallerLogin() {
    sendGlobalEvent('app_truecaller_popup', 'PAGE_LOAD')
    const answer = await CallerIdentity.requestProfile()
    if (!this.isThere()) return
    const action = answer.kind === 'success' ? 'truecaller' : 'manual'
    sendGlobalEvent('app_truecaller_popup_submit', 'CLICK', { action })
    if (answer.kind === 'failure') openLogin()
    if (answer.kind === 'success')
      handleLoginResponse(
        await changeWithLoader(LoginFlowRepository.trueCallerLogin(answer.profile).then(nameMissingConnection)),
      )
  }
}
