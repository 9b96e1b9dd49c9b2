import { readDeepLinkModel } from '../backend/records/deep-link-model'
import { isFormBegun } from '../core/forms/open-forms'
import { onFileGone } from '../platform/app-code'
import { replaceVersion } from '../platform/app-update'
import { waitingLinks } from './deep-link'
import { frontTab, type HomeTabName } from './home-intents'
import { pageStack } from './page-stack'
import { untilQuiet } from './until-quiet'

const tabLinks: Record<HomeTabName, string> = {
  home: 'home',
  market: 'ds_feed',
  counterparties: 'counter_party',
  orders: 'orders',
  payments: 'payments',
}

/**
 * The next start leads to the page on which the trader is, or to the nearest below it that a link can name. A form that
 * opens again by itself would be covered by that.
 */
function keepPlace() {
  if (isFormBegun()) return
  const page = pageStack.pages.peek().findLast(({ options }) => options.link)
  const [screenName, id = ''] = page?.options.link ?? [tabLinks[frontTab.peek()]]
  if (waitingLinks.peek().length === 0) waitingLinks.value = [readDeepLinkModel({ screenName, id })]
}

let replacement: Promise<unknown> | undefined

onFileGone(() => {
  replacement ??= replaceVersion(async () => {
    await untilQuiet()
    // Any sooner, the home screen that is still open would follow the link that this leaves for the next start.
    addEventListener('pagehide', keepPlace, { once: true })
  }).finally(() => {
    replacement = undefined
  })
  return replacement
})
