import { AppPreferences } from '../core/app-preferences'
import { AppSecretConfig } from '../core/app-secret-config'
import { getMapCheckedInt, getMapCheckedString, getMapCheckedTruth, parseJsonMap } from '../core/json-readers'
import { platform } from './device'
import { askProvider } from './providers'

/** Who owns the phone, as the service has signed it for the back end. */
export interface CallerProfile {
  payload: string
  signature: string
}

/** How the service's own question to the phone's owner ended. */
export type CallerAnswer =
  | { kind: 'success'; profile: CallerProfile }
  /** He has turned it away, and stays where he is. */
  | { kind: 'dismissed' }
  | { kind: 'failure' }

const dismissals = [2, 13]

/** Signs a trader in by the number of his phone, without a one-time code, where the operator has switched it on. */
export const CallerIdentity = {
  async isUsable(): Promise<boolean> {
    if (platform !== 'android' || !AppPreferences.isTrueCallerEnabled) return false
    return getMapCheckedTruth(await askProvider('caller-identity', 3000), 'usable', false)
  },

  /** Asks the owner for his consent; that takes as long as he takes. */
  async requestProfile(): Promise<CallerAnswer> {
    try {
      const answer = await fetch(`${AppSecretConfig.values.providersUrl}/caller-identity`, { method: 'POST' })
      const reply = parseJsonMap(await answer.text())
      const payload = getMapCheckedString(reply, 'payload')
      const signature = getMapCheckedString(reply, 'signature')
      if (answer.ok && payload && signature) return { kind: 'success', profile: { payload, signature } }
      return { kind: dismissals.includes(getMapCheckedInt(reply, 'errorType')) ? 'dismissed' : 'failure' }
    } catch {
      return { kind: 'failure' }
    }
  },
}
