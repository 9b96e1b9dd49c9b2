const env = import.meta.env

/** What a build knows of the world around it: addresses, the gateway cipher key and the app's own version. */
export const AppSecretConfig = {
  flavor: 'PRODUCTION',
  values: {
    faqUrl: env.VITE_FAQ_URL,
    privacyUrl: env.VITE_PRIVACY_URL,
    termsUrl: env.VITE_TERMS_URL,
    baseUrl: env.VITE_BASE_URL,
    dsFeedBaseUrl: env.VITE_DS_FEED_BASE_URL,
    bizBaseUrl: env.VITE_BIZ_BASE_URL,
    homeConfigBaseUrl: env.VITE_HOME_CONFIG_BASE_URL,
    mandiRateBaseUrl: env.VITE_MANDI_RATE_BASE_URL,
    versionName: __VERSION_NAME__,
    versionCode: __VERSION_CODE__,
    graphQlUrl: env.VITE_GRAPHQL_URL,
    storeUrl: env.VITE_STORE_URL,
    providersUrl: env.VITE_PROVIDERS_URL,
    localizeBaseUrl: env.VITE_LOCALIZE_BASE_URL,
    apiKeyCipherKey: env.VITE_API_KEY_CIPHER_KEY,
    userServiceBaseUrl: env.VITE_USER_SERVICE_BASE_URL,
    referralPrefix: env.VITE_REFERRAL_PREFIX,
    checkoutUrl: env.VITE_CHECKOUT_URL,
    paymentsEmail: env.VITE_PAYMENTS_EMAIL,
  },
}

export type AppSecretValues = typeof AppSecretConfig.values
