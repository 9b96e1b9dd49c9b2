import { onlyKnownUnits } from '../../backend/e-bill/e-zorvi-dynamic-data-model'
import { loadOwnProfile } from '../../backend/own-profile'
import { UserConfigSingleton } from '../../backend/records/user-config-singleton'
import { getBillConfig } from '../../backend/rest-client/e-bill'
import { done, type Outcome } from '../../core/outcome'
import type { EZorviSetup } from './e-zorvi-draft'

/** Without any of it no bill can be written: who he is, how bills are set up, and units in which to weigh. */
export async function loadSetup(): Promise<Outcome<EZorviSetup>> {
  const [profile, config] = await Promise.all([loadOwnProfile(), getBillConfig()])
  if (profile.status !== 'done') return profile
  if (config.status !== 'done') return config
  const usual = UserConfigSingleton.userData.peek()?.quantityUnits ?? []
  const units = config.value.units.length > 0 ? config.value.units : onlyKnownUnits(usual)
  return units.length > 0 ? done({ creator: profile.value, config: { ...config.value, units } }) : { status: 'failed' }
}
