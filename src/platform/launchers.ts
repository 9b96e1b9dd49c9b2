import { AppPreferences } from '../core/app-preferences'
import { AppSecretConfig } from '../core/app-secret-config'

/** What the phone's own apps are handed: calls, messages, payments and the app's page in the store. */
const phoneSchemes = ['tel:', 'sms:', 'mailto:', 'whatsapp:', 'upi:', 'market:', 'itms-apps:']

/** Addresses come from links, pushes and banners: a whole one, or a path of our own pages. */
function parseAddress(address: string): URL | undefined {
  try {
    return address.startsWith('/') ? new URL(address, location.href) : new URL(address)
  } catch {
    return undefined
  }
}

/** Who may open an address: the browser as a page, another app of the phone, or nobody. */
export function whoOpens(address: string): 'browser' | 'phone' | 'nobody' {
  const scheme = parseAddress(address)?.protocol ?? ''
  if (scheme === 'https:' || scheme === 'http:') return 'browser'
  return phoneSchemes.includes(scheme) ? 'phone' : 'nobody'
}

/** Hands an address to the browser or to the app that it is for, right after a tap. False when it is refused. */
export function launchURL(address: string): boolean {
  const opener = whoOpens(address)
  if (opener === 'nobody') return false
  const link = document.createElement('a')
  link.href = address
  if (opener === 'browser') {
    link.target = '_blank'
    link.rel = 'noopener'
  }
  link.click()
  return true
}

/** Opens the dialler. Only digits get there: with "*" and "#" a number could change the phone's settings. */
export function launchPhoneIntent(number: string | null | undefined) {
  const digits = number?.replace(/\D/g, '')
  if (digits) launchURL(`tel:${number?.trim().startsWith('+') ? '+' : ''}${digits}`)
}

/** Opens the app's page in the store, once the configuration has named it. */
export const launchMarketPlace = () => void launchURL(AppPreferences.appLink ?? '')

/** Whether a page is the operator's own: only such a page may learn the trader's name and number. */
export function isTrustedPage(address: string): boolean {
  const { faqUrl, privacyUrl, termsUrl } = AppSecretConfig.values
  const trusted = ['/', faqUrl, privacyUrl, termsUrl].map((own) => parseAddress(own)?.origin)
  return whoOpens(address) === 'browser' && trusted.includes(parseAddress(address)?.origin)
}

/** The address with these values in its query, behind those that it has already. */
export function addQuery(address: string, values: Readonly<Record<string, string | number>>): string {
  const [, page = '', fragment = ''] = /^([^#]*)(.*)$/s.exec(address) ?? []
  const added = Object.entries(values).map((entry) => entry.map(encodeURIComponent).join('='))
  if (added.length === 0) return address
  const joint = page.includes('?') ? (/[?&]$/.test(page) ? '' : '&') : '?'
  return `${page}${joint}${added.join('&')}${fragment}`
}
