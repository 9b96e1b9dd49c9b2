/*
 * Reports to analytics what the trader does in lists of counterparties, while adding or filtering
 * them, and on the page of one of them. Most functions turn their arguments into a map of texts
 * and pass it to send, which puts the user's side of the market into the event name. Some events
 * on a counterparty's page go straight to sendGlobalEvent under a name that is the same for both
 * sides. Names and keys are plain strings that the compiler doesn't check against whatever
 * evaluates them.
 */
import { getUserRoleEnum } from '../../core/app-preferences'
import { type EventMap, type EventType, getRoleByUser, sendGlobalEvent } from '../../platform/analytics'
import { getCommodityName } from '../records/commodity-picker-model'
import { getDisplayAddress } from '../records/district'
import type { UserAgentModel } from '../records/user-agent-model'
import type { FilterModel } from './counterparty-filter'

/** Most events have two names: a supplier's counterparties are buyers, a buyer's are loaders. */
const send = (name: string, type: EventType, map?: EventMap) =>
  sendGlobalEvent(`app_${getUserRoleEnum() === 'la' ? 'buyers' : 'loaders'}_${name}`, type, map)

/**
 * Several screens may share a name, as the payment picker and unsettled orders do. The two
 * logistics pickers are told apart.
 */
const screenNames: Readonly<Record<string, string>> = {
  ezorvi_party_picker: 'ezorvi',
  order_party_picker: 'orders',
  payment_party_picker: 'payments',
  home_party_picker: 'home',
  logistics_party_picker: 'truck_booking',
  logistics_party_picker_new: 'truck_booking_details',
  unsettled_order: 'payments',
}

/** How events name the screen on which a list of counterparties lies. */
export function getScreenName(screenKey: string) {
  // This name depends on the role and so can't stand in the table. It uses the same two words as
  // the event names in send.
  if (screenKey === 'dashboard_agents_tab') return getUserRoleEnum() === 'la' ? 'buyers' : 'loaders'
  // An unlisted key gives an empty text, so a new screen needs an entry above to be recognisable
  // in the events.
  return screenNames[screenKey] ?? ''
}

/**
 * How the trader came to the list. Opening the tab reports each part that is there. Selecting a
 * profile reports them only as a pair, and the click position with them; if either is absent or
 * empty, all three are left out.
 */
interface Way {
  sourcePage?: string | undefined
  landingPage?: string | undefined
}

/**
 * For a user with the role "la" the event is app_buyers_tab_open, for others app_loaders_tab_open.
 */
export const pickerTabsPageEvents = (screenKey: string, { sourcePage, landingPage }: Way = {}) =>
  send('tab_open', 'PAGE_LOAD', {
    tab: 'my_agents',
    screen: getScreenName(screenKey),
    ...(sourcePage && { source_page: sourcePage }),
    ...(landingPage && { landing_page: landingPage }),
  })

/** `position` is that of the row, the first party's being 1. */
export const pickerProfileSelectEvents = (
  party: UserAgentModel,
  screenKey: string,
  position: number,
  { sourcePage, landingPage }: Way = {},
) =>
  send('profile_select', 'CLICK', {
    tab: 'my_agents',
    screen: getScreenName(screenKey),
    agent_id: party.userId,
    ...(sourcePage &&
      landingPage && { source_page: sourcePage, landing_page: landingPage, click_position: String(position) }),
  })

/**
 * These answers are capitalised, unlike the "yes" and "no" of the other events here.
 */
export const pickerSearchClickEvents = (text: string, isSpoken: boolean) =>
  send('search', 'CLICK', { name: text, is_voice_search: isSpoken ? 'Yes' : 'No' })

/**
 * Takes the name as it is to be reported; a screen key has to go through getScreenName first.
 */
export const pickerAddLoaderBuyerClickEvents = (screen: string) => send('add_party', 'CLICK', { screen })
export const pickerAddLoaderBuyerBottomSheetPageLoad = () => send('add_party_manual_popup', 'PAGE_LOAD')
export const pickerAddLoaderBuyerManualClickEvents = () => send('add_party_popup_select', 'CLICK', { type: 'manual' })
export const pickerAddLoaderBuyerSubmitNumberClickEvent = (number: string) =>
  send('add_party_manual_submit', 'CLICK', { phone_no: number })
export const phoneBookContactSelectClickEvents = () => send('phonebook_add', 'CLICK')

/**
 * The screen here is the way the number was entered, not one of the names that getScreenName
 * gives.
 */
export const addExistingContactScreenLoadEvent = (isFromPhoneBook: boolean) =>
  send('add_existing_contact_screen', 'PAGE_LOAD', { screen: isFromPhoneBook ? 'phonebook' : 'manual' })

/** "no" when the trader looked for somebody else than who was found. */
export const addExistingContactSubmitClickEvent = (action: 'yes' | 'no', agentId: string) =>
  send('add_existing_contact_submit', 'CLICK', { action, agent_id: agentId })

export const addNewContactPageLoad = (isFromPhoneBook: boolean) =>
  send('add_new_contact_screen', 'PAGE_LOAD', { screen: isFromPhoneBook ? 'phonebook' : 'manual' })

interface NewParty {
  name: string
  mobileNumber: string
  businessName: string
  location: string
  commodityName: string
}

/**
 * The id comes separately because NewParty has none. The keys differ from the field names:
 * mobileNumber is sent as mobile_no and commodityName as commodity.
 */
export const addedNewBuyersLoadersEvent = (party: NewParty, agentId: string) =>
  send('add_new_contact_submit', 'CLICK', {
    agent_id: agentId,
    name: party.name,
    mobile_no: party.mobileNumber,
    business_name: party.businessName,
    location: party.location,
    commodity: party.commodityName,
  })

export const filterClickEvent = () => send('filter', 'CLICK')
export const filterScreenLoads = () => send('filter_screen', 'PAGE_LOAD')
/**
 * The filter has no rating, so a constant is sent. An absent paymentDue is reported as "no", just
 * like false, whereas an absent commodity or location is sent as null.
 */
export const filterSubmitEvent = ({ paymentDue, commodity, location }: FilterModel) =>
  send('filter_submit', 'CLICK', {
    rating: '0',
    balance_due: paymentDue ? 'yes' : 'no',
    commodity: commodity ? getCommodityName(commodity) : null,
    location: location ? getDisplayAddress(location) : null,
  })

// The page of one counterparty

/** The list from which this page is opened. The events of whatever is begun on the page name it too. */
const screen = 'my_agents'

export const profileLoadEvent = () => send('profile_screen', 'PAGE_LOAD', { screen })

/**
 * The allowed tabs are those of the page; sorting below is limited to orders and payments.
 */
export const profileTabClickEvent = (tab: 'orders' | 'payments' | 'bank_details') =>
  send('profile_tab', 'CLICK', { tab })

export const sortClickEvent = (tab: 'orders' | 'payments', isDescending: boolean) =>
  send('profile_sort', 'CLICK', { tab, sort_by: isDescending ? 'desc' : 'asc' })

/** From the button at the head of the page or the one at its foot. */
export function addOrderClickEvent(place: 'top' | 'bottom') {
  // Built anew for each of the two events, so they share no object. From the button at the head
  // the screen is "my_agents_top".
  const facts = () => ({ screen: `${screen}_${place}`, role: getRoleByUser() })
  // One click sends two events: this one under a name common to both roles, the next under the
  // name for the user's role.
  sendGlobalEvent('app_add_new_order', 'CLICK', facts())
  send('profile_add_order', 'CLICK', facts())
}

export const addPaymentClickEvent = () => send('profile_add_payment', 'CLICK', { screen })

export const paymentReminderClickActionEvent = () => sendGlobalEvent('app_payment_reminder', 'CLICK', { screen })

/**
 * The screen is fixed, so a call begun anywhere else would be reported as coming from this page.
 */
export const counterPartyCallEvent = (party: UserAgentModel) =>
  sendGlobalEvent('app_counterparty_call', 'CLICK', {
    agent_id: party.userId,
    screen,
    managed_client: party.isManagedClient ? 'yes' : 'no',
  })

export const profileShareClickEvent = () => send('profile_share', 'CLICK')
