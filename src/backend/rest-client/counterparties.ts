import type { RoleEnum } from '../../core/app-preferences'
import { consent, data } from '../envelopes'
import { readOrderPage } from '../orders/order'
import { readPaymentPage } from '../orders/payment-model'
import { pageReader } from '../records/pages'
import { readPartyDetails } from '../records/user-agent-model'
import { get, type Id, path, post, put, type Query } from '../rest'

/** One page of what was done with one counterparty. */
interface WithCounterparty {
  counterpartyId: Id
  role: RoleEnum
  page: number
  sortType: 'descending' | 'ascending'
}

const withCounterparty = ({ counterpartyId, role, page, sortType }: WithCounterparty) => ({
  cp_id: counterpartyId,
  role,
  page,
  sort_type: sortType,
})

export const addParty = post('APP', '/account/add/party', data())

/** Links a trader who is registered already. */
export const addExistingParty = post('APP', '/account/add/counter-party', data())

/** The trader behind a phone number. */
export const getContactDetails = get(
  'APP',
  (mobile: string, role: RoleEnum) => ({ path: '/account/contact/details', query: { mobile, role } }),
  data(),
)

/** The rows stay as they were sent: the phone keeps a copy. */
const readPartyPage = pageReader((party) => party)

/** One page of the trader's commission agents. */
export const getBuyers = get(
  'APP',
  (page: number, filter?: Query) => ({ path: '/account/filter/ca', query: { ...filter, page } }),
  data(readPartyPage),
)

/** One page of the trader's loaders. */
export const getSuppliers = get(
  'APP',
  (page: number, filter?: Query) => ({ path: '/account/filter/la', query: { ...filter, page } }),
  data(readPartyPage),
)

export const getPartyDetails = get(
  'APP',
  (id: Id) => ({ path: path`/account/profile/details/${id}`, asked: { user_id: id } }),
  data(readPartyDetails),
)

export const addPartyNumber = put(
  'APP',
  (id: Id, mobile: string) => ({
    path: path`/account/update/party/contact/${id}`,
    body: { mobile_number: mobile },
  }),
  consent,
)

export const getPartyPayments = get(
  'APP',
  (which: WithCounterparty) => ({
    path: '/v2/order/paginated/individual/payment',
    query: { ...withCounterparty(which), sort_field: 'payment_date' },
  }),
  data(readPaymentPage),
)

export const getPartyOrders = get(
  'APP',
  (which: WithCounterparty) => ({
    path: '/v2/order/paginated/individual/order',
    query: { ...withCounterparty(which), sort_field: 'order_date' },
  }),
  data(readOrderPage),
)

/** Whether the counterparty may be reminded now, of one order or of all he owes. */
export const mayRemindOfPayment = get(
  'APP',
  (counterpartyId: Id, orderId: Id) => ({
    path: '/communication/reminder/allowed',
    query: { cp_id: counterpartyId, order_id: orderId },
  }),
  data(),
)

export const remindOfPayment = post('APP', '/communication/initiate', data())

/** Has customer care remind a managed client. */
export const remindManagedClient = post('APP', '/communication/initiate/managed', data())

/** Has the back end connect and record a call. */
export const connectCall = post(
  'APP',
  (from: string, to: string, source: 'ds_feed' | 'agent_profile' | 'manage' | 'payment' | 'truck_booking_details') => ({
    path: '/v2/account/callRecording/initiate',
    body: { from, to, source },
  }),
  consent,
)
