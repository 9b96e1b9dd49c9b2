import type { Outcome } from '../core/outcome'
import { copyConfigToPreferences } from './records/copy-to-preferences'
import type { DashBoardConfigModel } from './records/dash-board-config-model'
import { UserConfigSingleton } from './records/user-config-singleton'
import { getUserConfig } from './rest-client/configuration'

/** What the signed-in trader may do and see, in his language. Every screen finds it without a request. */
export async function loadOwnConfig(): Promise<Outcome<DashBoardConfigModel>> {
  const outcome = await getUserConfig()
  if (outcome.status === 'done') {
    UserConfigSingleton.userData.value = outcome.value
    copyConfigToPreferences(outcome.value)
  }
  return outcome
}
