import { Info } from 'lucide-preact'
import { AppPreferences } from '../../core/app-preferences'
import { AppSecretConfig } from '../../core/app-secret-config'
import { fill } from '../../texts/fill'
import { getString } from '../../texts/localization'
import { PrimaryButton } from '../../ui/buttons/button'
import { TextWithIcon } from '../../ui/cards/text-with-icon'
import { installUpdate } from '../../ui/overlays/install-update'

/** Whether the operator has announced a version above this one. */
function isOutdated() {
  const { versionCode } = AppSecretConfig.values
  return versionCode > 0 && AppPreferences.versionCodeFromApi > versionCode
}

/** Which version the trader has, and the way to a newer one. */
export const AppVersion = () => {
  const { versionName, versionCode } = AppSecretConfig.values
  const version = fill(getString('textAboutUsAppVersion'), versionName)
  const build = fill(getString('build'), versionCode)
  return (
    <footer class="flex flex-col items-center gap-4 px-4 py-6">
      {isOutdated() && (
        <>
          <p class="subTitle1_16ptMedium text-ink">{getString('newUpdateAvailable')}</p>
          <PrimaryButton id="btnUpdateNow" title={getString('btnUpdateNow')} onTap={installUpdate} />
        </>
      )}
      <TextWithIcon title={`${version} | ${build}`} icon={<Info size={16} strokeWidth={1.5} class="shrink-0" />} />
    </footer>
  )
}
