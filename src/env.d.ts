/**
 * Tells the type checker which build constants and settings exist; nothing here supplies a value
 * at run time.
 */
declare const __VERSION_NAME__: string
declare const __VERSION_CODE__: number

/**
 * Each name is read with the prefix, "FAQ_URL" as `import.meta.env.VITE_FAQ_URL`.
 */
type Setting =
  | 'BASE_URL'
  | 'DS_FEED_BASE_URL'
  | 'MANDI_RATE_BASE_URL'
  | 'BIZ_BASE_URL'
  | 'HOME_CONFIG_BASE_URL'
  | 'LOCALIZE_BASE_URL'
  | 'USER_SERVICE_BASE_URL'
  | 'GRAPHQL_URL'
  | 'API_KEY_CIPHER_KEY'
  | 'STORE_URL'
  | 'PROVIDERS_URL'
  | 'FAQ_URL'
  | 'PRIVACY_URL'
  | 'TERMS_URL'
  | 'REFERRAL_PREFIX'
  | 'HELP_NUMBER'
  | 'STORE_BADGE_URL'
  | 'STORE_PAGE_URL'
  | 'CHECKOUT_URL'
  | 'PAYMENTS_EMAIL'

/** The settings of `.env`. */
interface ImportMetaEnv extends Readonly<Record<`VITE_${Setting}`, string>> {}
