import type { SandboxService } from '../service'
import { account } from './account'
import { bankAccounts } from './bank-accounts'
import { commodities } from './commodities'
import { configuration } from './configuration'
import { counterparties } from './counterparties'
import { feed } from './feed'
import { home } from './home'
import { kyc } from './kyc'
import { orders } from './orders'
import { paidOrders } from './paid-orders'
import { paymentMaking } from './payment-making'
import { payments } from './payments'
import { places } from './places'
import { profile } from './profile'
import { recordedCalls } from './recorded-calls'
import { referralCodes } from './referrals'
import { translations } from './translations'

export const services: readonly SandboxService[] = [
  account,
  profile,
  configuration,
  home,
  translations,
  commodities,
  places,
  referralCodes,
  orders,
  paidOrders,
  payments,
  paymentMaking,
  recordedCalls,
  counterparties,
  bankAccounts,
  kyc,
  feed,
]
