export type ServiceName =
  | 'APP'
  | 'MANDI_RATE'
  | 'DS_FEED'
  | 'HOME_CONFIG'
  | 'USER_SERVICE'
  | 'LOCALIZE'
  | 'BIZ_BASE_URL'
  | 'GRAPHQL'
  | 'STORE'
  | 'SMS'
  | 'GATEWAY'

/** Where each service lies on this origin. Two share an address: the translations are told by the path behind it. */
const addresses: { service: ServiceName; address: string; within?: string }[] = [
  { service: 'APP', address: '/services/app' },
  { service: 'MANDI_RATE', address: '/services/mandi-rate/prod' },
  { service: 'DS_FEED', address: '/services/ds-feed/prod' },
  { service: 'HOME_CONFIG', address: '/services/biz/app-api-gateway' },
  { service: 'USER_SERVICE', address: '/services/biz/userservice' },
  { service: 'LOCALIZE', address: '/services/biz', within: '/config' },
  { service: 'BIZ_BASE_URL', address: '/services/biz' },
  { service: 'GRAPHQL', address: '/services/graphql' },
  { service: 'STORE', address: '/services/store' },
  { service: 'SMS', address: '/services/providers/sms' },
  { service: 'GATEWAY', address: '/services/gateway' },
]

export const isServiceName = (name: unknown): name is ServiceName => addresses.some(({ service }) => service === name)

export const addressOf = (name: ServiceName) => addresses.find(({ service }) => service === name)!.address

/** The service that a request means, and the path behind that service's address. */
export function serviceAt(pathname: string) {
  const found = addresses.find(({ address, within = '' }) => `${pathname}/`.startsWith(`${address}${within}/`))
  return found && { service: found.service, path: pathname.slice(found.address.length) || '/' }
}
