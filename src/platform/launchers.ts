import { AppPreferences } from '../core/app-preferences'
import { AppSecretConfig } from '../core/app-secret-config'

const pageSchemes = ['https:', 'http:']

/** What the phone's own apps are handed: calls, messages, payments and the app's page in the store. */
const phoneSchemes = ['tel:', 'sms:', 'mailto:', 'whatsapp:', 'upi:', 'market:', 'itms-apps:']

/** Addresses come from links, pushes and banners: a whole one, or a path of our own pages. */
export function parseAddress(address: string): URL | undefined {
  try {
    return address.startsWith('/') ? new URL(address, location.href) : new URL(address)
  } catch {
    return undefined
  }
}

/** Only digits and a leading "+" get to the dialler: a code with "*" and "#" could forward the trader's calls. */
function dialling(number: string) {
  const [first = ''] = number.split(/[,;]/)
  const digits = first.replace(/\D/g, '')
  return digits ? `tel:${first.trim().startsWith('+') ? '+' : ''}${digits}` : undefined
}

/** The address as it may be opened; nothing when nobody may open it. */
export function getSafeAddress(address: string): string | undefined {
  const { protocol = '', pathname = '' } = parseAddress(address) ?? {}
  if (protocol === 'tel:') return dialling(pathname.replace(/%2b/gi, '+').replace(/%../g, ' '))
  return [...pageSchemes, ...phoneSchemes].includes(protocol) ? address : undefined
}

/** Who may open an address: the browser as a page, another app of the phone, or nobody. */
export function whoOpens(address: string): 'browser' | 'phone' | 'nobody' {
  if (getSafeAddress(address) === undefined) return 'nobody'
  return pageSchemes.includes(parseAddress(address)!.protocol) ? 'browser' : 'phone'
}

/** Hands an address to the browser or to the app that it is for, right after a tap. False when it is refused. */
export function launchURL(address: string): boolean {
  const safeAddress = getSafeAddress(address)
  if (safeAddress === undefined) return false
  const link = document.createElement('a')
  link.href = safeAddress
  if (whoOpens(safeAddress) === 'browser') {
    link.target = '_blank'
    link.rel = 'noopener'
  }
  link.click()
  return true
}

/** Opens the dialler. */
export const launchPhoneIntent = (number: string | null | undefined) => void launchURL(dialling(number ?? '') ?? '')

/** Opens the app's page in the store, once the configuration has named it. */
export const launchMarketPlace = () => void launchURL(AppPreferences.appLink ?? '')

/** Whether a page is the operator's own: only such a page may learn the trader's name and number. */
export function isTrustedPage(address: string): boolean {
  const { faqUrl, privacyUrl, termsUrl } = AppSecretConfig.values
  const trusted = ['/', faqUrl, privacyUrl, termsUrl].map((own) => parseAddress(own)?.origin)
  return whoOpens(address) === 'browser' && trusted.includes(parseAddress(address)?.origin)
}

/** Whether an address leads to the app's own origin, the back end or the store: nobody else learns who has asked for it. */
export function isOwnAddress(address: string): boolean {
  const { href = '', origin } = parseAddress(address) ?? {}
  const { storeUrl, ...values } = AppSecretConfig.values
  const services = Object.entries(values).filter(([name]) => /baseUrl$/i.test(name))
  const origins = ['/', ...services.map(([, own]) => String(own))].map((own) => parseAddress(own)?.origin)
  // Others may have stores on the same host.
  return origins.includes(origin) || href.startsWith(`${parseAddress(storeUrl)?.href.replace(/\/$/, '')}/`)
}

/** The address with these values in its query, behind those that it has already. */
export function addQuery(address: string, values: Readonly<Record<string, string | number>>): string {
  const [, page = '', fragment = ''] = /^([^#]*)(.*)$/s.exec(address) ?? []
  const added = Object.entries(values).map((entry) => entry.map(encodeURIComponent).join('='))
  if (added.length === 0) return address
  const joint = page.includes('?') ? (/[?&]$/.test(page) ? '' : '&') : '?'
  return `${page}${joint}${added.join('&')}${fragment}`
}
