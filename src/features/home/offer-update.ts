import type { DashBoardConfigModel } from '../../backend/records/dash-board-config-model'
import { AppSecretConfig } from '../../core/app-secret-config'
import { currentSession } from '../../core/session'
import { startPrompts } from '../../core/start-prompts'
import { forceUpdateDialogIntent, normalUpdateDialogIntent } from '../../navigation/update-intents'
import { checkForUpdate, launchFlexibleAppUpdate } from '../../platform/app-update'
import { platform } from '../../platform/device'
import { untilHome } from './until-home'

type Way = 'flexible' | 'offered' | 'forced'

/**
 * How the operator wants an update to come, by the number that he sends for it. By the last one it would come at once:
 * it is offered too, since a restart costs the trader what he is about to do.
 */
const ways: Readonly<Record<number, Way>> = { 1: 'flexible', 2: 'offered', 3: 'forced', 4: 'offered' }

async function findWay(config: DashBoardConfigModel): Promise<Way | undefined> {
  const way = ways[config.updateType]
  if (platform === 'ios') return way === 'offered' || way === 'forced' ? way : undefined
  if (!config.isInAppUpdateDisable) return way && (await checkForUpdate()) ? way : undefined
  const { versionCode } = AppSecretConfig.values
  if (versionCode <= 0) return undefined
  if (config.forceAndroidVersion > versionCode) return 'forced'
  return config.versionCodeFromApi > versionCode ? 'offered' : undefined
}

/** Brings up the newer version that the operator announces: once in a run, unless he insists. Tells whether it did. */
export async function offerUpdate(config: DashBoardConfigModel): Promise<boolean> {
  const session = currentSession()
  const way = await findWay(config)
  if (!way || session.isOver) return false
  if (way !== 'forced') {
    if (!startPrompts.mayOfferUpdate) return false
    startPrompts.mayOfferUpdate = false
  }
  if (way === 'flexible') {
    void launchFlexibleAppUpdate()
    return true
  }
  await untilHome()
  if (session.isOver) return false
  const { updateLottieAndroid, updateChangeLogAndroid, updateAndroidVersionName } = config
  const openPage = way === 'forced' ? forceUpdateDialogIntent : normalUpdateDialogIntent
  void openPage(
    updateLottieAndroid,
    updateChangeLogAndroid,
    updateAndroidVersionName,
    AppSecretConfig.values.versionName,
  )
  return true
}
