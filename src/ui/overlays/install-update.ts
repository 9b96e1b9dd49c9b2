import { showToast } from '../../core/messages'
import { installNewestVersion } from '../../platform/app-update'
import { getString } from '../../texts/localization'
import { changeWithLoader } from './loader'

/** Installs the newest version, with which the app starts anew. False when there is none: then the trader is told. */
export async function installUpdate(): Promise<boolean> {
  const isInstalled = await changeWithLoader(installNewestVersion())
  if (!isInstalled) showToast(getString('updateNotHere'))
  return isInstalled
}
