import { AppPreferences } from '../../core/app-preferences'
import { isJsonMap, type JsonMap, nonNullNotEmpty } from '../../core/json-readers'
import { done } from '../../core/outcome'
import { data, kept, type ReadReply, restored } from '../envelopes'
import { gatewayKeyUnreadable } from '../gateway-key'
import { readDashBoardConfigModel } from '../records/dash-board-config-model'
import { readGlobalConfigDataModel } from '../records/global-config-data-model'
import { readLocalizationModel } from '../records/localization-model'
import { get } from '../rest'

const userConfig = data(readDashBoardConfigModel)
/** An empty reply doesn't say that there is nothing to show. */
const homeWithCode = data((document) => {
  if (!nonNullNotEmpty(document)) throw new TypeError('The reply holds no home document')
  return document
})
/** Cards are taken whatever code comes with them. */
const home: ReadReply<JsonMap> = (reply) =>
  isJsonMap(reply.data) && Array.isArray(reply.data.cards) && reply.data.cards.length > 0
    ? done(reply.data)
    : homeWithCode(reply)

/** What holds before anyone signs in. */
export const getGlobalConfig = get('APP', '/account/global/app/config', data(readGlobalConfigDataModel))

/** What the signed-in trader may do and see. */
export const getUserConfig = get('APP', '/account/app/config', kept('userConfigDataKeyGet', userConfig))
export const restoreUserConfig = () => restored('userConfigDataKeyGet', userConfig)

export const getOwnDetails = get('APP', '/account/self/profile/details', data())

/** The cards of the home screen, and what comes with them. */
export const getHomeDocument = get('HOME_CONFIG', '/homeconfig', kept('homeApiKeyGet', home))
export const restoreHome = () => restored('homeApiKeyGet', home)

/** The server's texts in one of the app's languages. */
export const getTranslations = get(
  'LOCALIZE',
  (languageCode: string) => ({ path: '/config/app_ui_config', query: { appLang: `${languageCode}_IN` } }),
  data(readLocalizationModel),
)

async function askForGatewayKey() {
  const outcome = await getUserConfig()
  if (outcome.status === 'done') AppPreferences.appGatewayApiKey = outcome.value.appGatewayApiKey
}

let renewal: Promise<void> | undefined

/** Fetches the gateway key, which comes with the configuration. Whoever asks meanwhile waits for the same answer. */
export function renewGatewayKey(): Promise<void> {
  renewal ??= askForGatewayKey().finally(() => {
    renewal = undefined
  })
  return renewal
}

gatewayKeyUnreadable.listen(renewGatewayKey)
