import { pageStack } from './page-stack'

/** The name of the page on which the gateway takes the money. Nothing else may close or cover it. */
export const checkoutPage = 'checkout'

export const isPaying = () => pageStack.pages.value.some(({ options }) => options.name === checkoutPage)
