import { AppPreferences } from '../core/app-preferences'
import { platform } from './device'
import { addQuery, isTrustedPage } from './launchers'

/** By this word the operator's pages recognise the app that shows them. */
const linkVersion = 'v2'

export const getUrlWithPlatformParam = (address: string) => addQuery(address, { zorvi_platform: platform })

/** A web page in the trader's language. */
export const getPageAddress = (address: string) => addQuery(address, { lang: AppPreferences.languageCode, linkVersion })

/** A banner's page. The operator's own pages also learn who the trader is. */
export function getBannerPageAddress(address: string, businessName: string): string {
  const { languageCode: lang, userName: name, mobileNumber: phone } = AppPreferences
  const trader: Record<string, string> = isTrustedPage(address) ? { name, phone, business_name: businessName } : {}
  return addQuery(address, { lang, ...trader, linkVersion })
}
