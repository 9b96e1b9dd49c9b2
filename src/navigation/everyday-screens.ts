import { after } from '../core/after'
import { fetchScreen } from './lazy-screen'
import { loadMarketTab } from './market-intents'
import { loadAddPhotoScreen, loadCreateOrder, loadOrderDetails, loadOrderTab } from './order-intents'
import { loadCounterpartyTab, loadPartyDetails, loadPartyPicker, loadPhonebook } from './party-intents'
import { loadPaymentDetails, loadPaymentTab } from './payment-intents'

/** What a trader opens day by day, in the order in which he is likely to get there from his home screen. */
const everydayScreens = [
  loadCreateOrder,
  loadPartyPicker,
  loadOrderTab,
  loadOrderDetails,
  loadCounterpartyTab,
  loadPartyDetails,
  loadPaymentTab,
  loadPaymentDetails,
  loadMarketTab,
  loadPhonebook,
  loadAddPhotoScreen,
]

const nothingToDo = () =>
  'requestIdleCallback' in window ? new Promise<unknown>((go) => requestIdleCallback(go)) : after(200)

/** Fetches their code, one after the other and while nothing else is to be done. */
export async function prefetchEverydayScreens() {
  for (const load of everydayScreens) {
    await nothingToDo()
    await fetchScreen<unknown>(load).catch(() => {})
  }
}
