/*
 * Gathers the sandbox's services into one list, so that they can be taken from a single place.
 * Each is a SandboxService from a file of its own; home, for example, holds its handlers under
 * signedIn, keyed by method, service name and path.
 */
import type { SandboxService } from '../service'
import { account } from './account'
import { bankAccounts } from './bank-accounts'
import { cashBacks } from './cash-backs'
import { commodities } from './commodities'
import { configuration } from './configuration'
import { counterparties } from './counterparties'
import { eBills } from './e-bills'
import { feed } from './feed'
import { feedback } from './feedback'
import { home } from './home'
import { kyc } from './kyc'
import { mandiRates } from './mandi-rates'
import { orders } from './orders'
import { paidOrders } from './paid-orders'
import { paymentMaking } from './payment-making'
import { payments } from './payments'
import { places } from './places'
import { profile } from './profile'
import { recordedCalls } from './recorded-calls'
import { redemptionServices } from './redemptions'
import { referralCodes } from './referrals'
import { translations } from './translations'
import { trucks } from './trucks'

/**
 * Importing a service does not enlist it: a new one has to be added here as well. The readonly
 * type keeps users of the list from adding to it or reordering it.
 */
export const services: readonly SandboxService[] = [
  account,
  profile,
  configuration,
  home,
  translations,
  commodities,
  places,
  referralCodes,
  redemptionServices,
  cashBacks,
  feedback,
  orders,
  eBills,
  paidOrders,
  payments,
  paymentMaking,
  recordedCalls,
  counterparties,
  bankAccounts,
  kyc,
  feed,
  mandiRates,
  trucks,
]
