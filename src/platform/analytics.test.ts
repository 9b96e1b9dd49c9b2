/*
 * Follows events and user properties from the call to the two places where they come out: `told`
 * collects what the mocked provider is given, `crashes` what goes to the crash log. Both are
 * emptied before each test, and the preferences that steer the sending are set back. The real code
 * in between runs, so the tests see what each receiver gets and which personal details stay out of
 * the log.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { AppPreferences } from '../core/app-preferences'
import { type CrashRecord, receiveCrashRecords } from '../core/crash-records'
import { sendGlobalEvent } from './analytics'
import { updateUserProperties } from './user-properties'

/**
 * Vitest moves `vi.mock` above the imports, so the array that its factory refers to is hoisted
 * along with it.
 */
const told = vi.hoisted(() => [] as { path: string; body: { name: string; properties: Record<string, unknown> } }[])
vi.mock('./providers', () => ({ tellProvider: (path: string, body: never) => told.push({ path, body }) }))

let crashes: CrashRecord[]

beforeEach(() => {
  localStorage.clear()
  // Emptied in place, because the mock holds on to this very array.
  told.length = 0
  crashes = []
  receiveCrashRecords((record) => crashes.push(record))
  AppPreferences.analyticsDisabled = false
  // Without a session the next event has to begin one.
  AppPreferences.sessionId = null
})

it('hands an event to every receiver, with the session that it begins', () => {
  // Null and zero tell the two ways of filling apart: segment keeps `party: null`, the others get
  // an empty string, and `count: 0` stays as it is for all three.
  const eventMap = { screen: 'orders', party: null, count: 0 }
  sendGlobalEvent('app_orders', 'BACKEND', eventMap)
  // Built only after the call, since the session id is null until then. A BACKEND event counts as
  // `page_load`: only CLICK becomes `click`.
  const standard = { funnel: null, session_id: AppPreferences.sessionId, event_type: 'page_load' }
  const filled = { screen: 'orders', party: '', count: 0, ...standard, funnel: '' }
  expect(AppPreferences.sessionId).toMatch(/^[\da-f-]{36}$/)
  // The caller's map has gained the standard keys by now; the segment entry below relies on that
  // when it spreads `eventMap`.
  expect(eventMap).toEqual({ screen: 'orders', party: null, count: 0, ...standard })
  expect(told).toEqual([
    { path: 'analytics/segment', body: { name: 'app_orders', properties: { ...eventMap, version: 'V2' } } },
    { path: 'analytics/firebase', body: { name: 'app_orders', properties: filled } },
    { path: 'analytics/moengage', body: { name: 'app_orders', properties: filled } },
  ])
  expect(crashes[0]?.text).toContain('EventType.BACKEND')
})

it('leaves the names of those with whom he trades out of the crash log', () => {
  // JSON escapes the quotes around Bhau, so leaving out the value only up to the first quote would
  // let the rest of the name through.
  const names = { name: 'Ravi "Bhau" Pawar', business_name: 'Pawar & Sons', loader_name: 'Ravi' }
  sendGlobalEvent('app_party', 'CLICK', { ...names, screen: 'home' })
  // The providers still get the names; only the crash log goes without.
  expect(told[0]?.body.properties).toMatchObject(names)
  expect(crashes[0]?.text).toMatch(/^{"eventName":"app_party",.*"screen":"home"/)
  expect(crashes[0]?.text).not.toMatch(/Ravi|Bhau|Pawar/)
})

const profile = {
  userId: '42',
  firstName: 'Ramesh Kumar Patil',
  username: '9876543210',
  businessName: '',
  role: 'la',
  isFarmer: false,
  kycStatus: 'success',
  zorviAssured: false,
  zorviCreditLeft: 5000,
  paymentCount: 3,
  orderCount: 4,
  displayRating: '4.5',
  cityName: 'Pune',
  stateName: 'Maharashtra',
  district: { lat: '18.5', long: '73.8' },
  commodityNames: ['Onion', 'Potato'],
  languageName: 'Hindi',
}

it('describes the trader, and names what is missing without telling the rest', () => {
  updateUserProperties(profile)
  expect(told.map(({ path }) => path)).toEqual(['analytics/clevertap', 'analytics/firebase', 'analytics/segment'])
  // The name is cut before its first space, which stays with the last name. The credit limit is
  // empty although the profile has 5000 left.
  expect(told[0]?.body.properties).toMatchObject({
    'First Name': 'Ramesh',
    'Last Name': ' Kumar Patil',
    Commodity: 'Onion,Potato,',
    IsKYC: 'yes',
    'Zorvi Credit Limit': '',
  })
  // `businessName` is the empty field of the profile: the log gets its key, but no value of the
  // others.
  expect(crashes[0]).toEqual({ kind: 'key', key: 'user attributes error data', text: 'businessName' })
  expect(JSON.stringify(crashes)).not.toMatch(/Ramesh|9876543210/)
})

it('tells nobody anything when analytics are off for the trader', () => {
  AppPreferences.analyticsDisabled = true
  sendGlobalEvent('app_home', 'CLICK')
  updateUserProperties(profile)
  // The session is still null because `sendGlobalEvent` returns before it would begin one.
  expect([told, crashes, AppPreferences.sessionId]).toEqual([[], [], null])
})
