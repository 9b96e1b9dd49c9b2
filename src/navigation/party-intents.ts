import type { FilterModel } from '../backend/counterparties/counterparty-filter'
import type { UserAgentModel } from '../backend/records/user-agent-model'
import { openScreen } from './open-screen'
import { pageStack } from './page-stack'

/** For what a counterparty is picked; events and the title follow from it. */
export type PartyPickerKey =
  'order_party_picker' | 'ezorvi_party_picker' | 'logistics_party_picker_new' | 'unsettled_order'

interface Options {
  /** Takes the party instead of the result; the picker stays open below what the opener opens next. */
  onAgentSelected?: ((party: UserAgentModel) => unknown) | undefined
  /** For the events alone: from where the trader comes, and where he is led. */
  sourcePage?: string | undefined
  landingPage?: string | undefined
}

export interface PartyPickerProps extends Options {
  screenKey: PartyPickerKey
}

export const loadCounterpartyTab = () =>
  import('../features/counterparties/counterparties-tab').then(({ CounterpartiesTab }) => CounterpartiesTab)

/** Also for a flow that shows the picker as its own body. */
export const loadPartyPicker = () =>
  import('../features/counterparties/party-picker-screen').then(({ PartyPickerScreen }) => PartyPickerScreen)

export interface PartyDetailsProps {
  partyId: string
  /** As a list has him. */
  party?: UserAgentModel | undefined
  /** Goes on to a payment as soon as he is there. */
  startsPayment?: boolean | undefined
}

export const loadPartyDetails = () =>
  import('../features/party-details/party-details-screen').then(({ PartyDetailsScreen }) => PartyDetailsScreen)

/** The page of one counterparty. Whoever is on it already stays there, unless it is to begin with a payment. */
export function partyDetailsIntent(props: PartyDetailsProps) {
  const name = `party ${props.partyId}`
  const isThere = pageStack.top?.options.name === name
  if (isThere && !props.startsPayment) return
  const way = isThere ? 'replaceTop' : 'open'
  openScreen<void, PartyDetailsProps>(loadPartyDetails, props, {
    name,
    way,
    link: ['counter_party_details', props.partyId],
  })
}

/** Lets the trader pick one of his counterparties; nothing comes back when he leaves without. */
export const pickLoaderIntent = (screenKey: PartyPickerKey, options: Options = {}) =>
  openScreen<UserAgentModel, PartyPickerProps>(loadPartyPicker, { screenKey, ...options }).closed

export const loadPhonebook = () =>
  import('../features/add-party/phonebook-screen').then(({ PhonebookScreen }) => PhonebookScreen)

/** Adds a counterparty from the phone book or by his number. `screen` is the opener's name in the events. */
export const addContactIntent = (screen: string) =>
  openScreen<'success', { screen: string }>(loadPhonebook, { screen }).closed

/** Somebody who is to be added, as far as he is known. */
export interface ContactModel {
  /** "" when only his number was typed. */
  name: string
  mobileNumber: string
  isAddedFromPhonebook: boolean
}

/** The form for a counterparty who has no account yet. */
export const addPartyIntent = (contact: ContactModel) =>
  openScreen<'success', { contact: ContactModel }>(
    () => import('../features/add-party/add-party-screen').then(({ AddPartyScreen }) => AddPartyScreen),
    { contact },
  ).closed

/** Fills in the missing mobile number of a counterparty; true once it is saved. */
export const addNumberIntent = (party: UserAgentModel, { isFromAgentDetail = false } = {}) =>
  openScreen<true, { party: UserAgentModel; isFromAgentDetail: boolean }>(
    () =>
      import('../features/add-party/add-mobile-number-screen').then(
        ({ AddMobileNumberScreen }) => AddMobileNumberScreen,
      ),
    { party, isFromAgentDetail },
  ).closed

/** Lets the trader change what his counterparties are filtered by; nothing comes back when he leaves it as it was. */
export const filterScreenIntent = (filter: FilterModel) =>
  openScreen<FilterModel, { filter: FilterModel }>(
    () => import('../features/add-party/filter-screen').then(({ FilterScreen }) => FilterScreen),
    { filter },
  ).closed
