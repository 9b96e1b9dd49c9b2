import { parseJsonMap } from '../json-readers'

/** The operator's services, by the names under which the phone remembers them. */
export type ServiceName =
  'APP' | 'MANDI_RATE' | 'DS_FEED' | 'LOCALIZE' | 'USER_SERVICE' | 'HOME_CONFIG' | 'BIZ_BASE_URL' | 'GRAPHQL'

/**
 * The services that have sent an `Idempotency-Key` back: they do the work of a key once, however often it is asked for.
 * One that never has may not know what a key is.
 */
const place = 'keyedServices'

/** What a full phone had no room for. */
const unwritten = new Set<ServiceName>()

const readServices = () => parseJsonMap(localStorage.getItem(place)) ?? {}

export const knowsKeys = (service: ServiceName) => unwritten.has(service) || readServices()[service] === true

export function rememberKeyed(service: ServiceName) {
  if (knowsKeys(service)) return
  try {
    localStorage.setItem(place, JSON.stringify({ ...readServices(), [service]: true }))
  } catch {
    // After its next start, the service is treated like one that knows no keys until it has sent one back again.
    unwritten.add(service)
  }
}
