/*
 * Drives the party details controller through a stubbed fetch, so that real parsing and merging
 * run on made-up answers. Most cases start from a party as a list knew it, reload, and check which
 * values the server's answer replaces and which survive it. The others cover the events for an
 * unknown party and a wanted payment, the reminder, and the news sent back to a list. Each test
 * sets the server's answer before the reload that is to meet it.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { followParties } from '../../backend/counterparties/party-news'
import {
  isVirtualAccountVisible,
  readParty,
  readUserAgentModel,
  type UserAgentModel,
} from '../../backend/records/user-agent-model'
import { AppPreferences } from '../../core/app-preferences'
import { endChange } from '../../core/loading/changes'
import { PagedList } from '../../core/loading/paged-list'
import { done } from '../../core/outcome'
import { PartyDetailsController } from './party-details-controller'

const profile = { user_id: '7', first_name: 'Asha', role: 'ca', total_due: 1200.5 }
/**
 * The same person as a list knows him: 900 pending instead of the profile's 1200.5, and a number
 * marked invalid.
 */
const listed = readUserAgentModel({
  ...profile,
  total_due: undefined,
  pending_amount: '900.0',
  has_invalid_number: true,
})

const server = vi.fn<(path: string, body?: unknown) => Response>()
// Cuts off whatever comes before /account or /communication, so the tests can compare short paths:
// '/x/communication/initiate' becomes '/communication/initiate'.
vi.stubGlobal('fetch', async (url: string, { body }: { body?: string }) =>
  server(
    new URL(url, location.href).pathname.replace(/^.*?(?=\/account|\/communication)/, ''),
    body && JSON.parse(body),
  ),
)
/**
 * Called afresh for each request, because the body of a Response can be read just once.
 */
const answer = (data: object) => Response.json({ response_code: 80, data })
const refusal = () => Response.json({ response_code: 90, ui_message: 'Not yours' })
const failure = () => new Response('', { status: 500 })

beforeEach(() => {
  // mockReset also drops the answer set by the test before, so each test begins with the plain
  // profile.
  server.mockReset().mockImplementation(() => answer(profile))
  AppPreferences.userRole = 'ca'
})

const stateOf = ({ dues, isPaymentDue, party }: PartyDetailsController) => [
  Number(dues.value),
  isPaymentDue.value,
  party.failure.value?.message,
]

test('what is due is as his list had it until he himself has been asked for, and stays when he can not be', async () => {
  const controller = new PartyDetailsController({ partyId: '7', party: listed })
  server.mockImplementation(refusal)
  await controller.party.reload()
  expect(stateOf(controller)).toEqual([900, true, 'Not yours'])
  // A due of 0 is an answer, not a gap: it must win over the 900.0 that comes along with it.
  server.mockImplementation(() => answer({ ...profile, total_due: 0, pending_amount: '900.0' }))
  await controller.party.reload()
  expect(stateOf(controller)).toEqual([0, false, undefined])
  // An answer with nobody in it is a failure, and the 0 confirmed before stays.
  server.mockImplementation(() => answer({}))
  await controller.party.reload()
  expect(stateOf(controller)).toEqual([0, false, ''])
})

test('what his list has named stays known where he himself is silent about it', async () => {
  const [role, items] = ['ca', [{ id: 2, commodity_name: { en: 'Onion' } }]]
  const party = readParty({ user_id: '7', role, business_items: items, pending_amount: '900.0' })!
  const controller = new PartyDetailsController({ partyId: '7', party })
  // Id, role, commodities and amount are all absent here, so they must come from the list's party.
  server.mockImplementation(() => answer({ first_name: 'Asha', ca_rating: '4.5' }))
  await controller.party.reload()
  expect(stateOf(controller)).toEqual([900, true, undefined])
  expect(controller.party.value.value).toMatchObject({ userId: '7', firstName: 'Asha', businessItems: [{ id: 2 }] })
})

test('nobody pays into an account that a supplier had, though his list and a change of his own name it', async () => {
  const account = { account_number: '98', is_visible: true }
  const supplier = { user_id: '7', role: 'la', business_name: 'Asha Farms', virtual_account: account }
  const controller = new PartyDetailsController({ partyId: '7', party: readParty(supplier)! })
  const shown = () => {
    const party = controller.party.value.value!
    return [party.businessName, isVirtualAccountVisible(party)]
  }
  server.mockImplementation(() => answer({ first_name: 'Asha' }))
  await controller.party.reload()
  expect(shown()).toEqual(['Asha Farms', true])
  // Null differs from a missing key for the account, which is taken away, but not for the business
  // name, which is kept.
  server.mockImplementation(() => answer({ business_name: null, virtual_account: null }))
  await controller.party.reload()
  expect(shown()).toEqual(['Asha Farms', false])
  // The account must not come back with a reload after endChange either.
  endChange()
  await controller.party.reload()
  expect(shown()).toEqual(['Asha Farms', false])
})

test('a trader who is no counterparty is told of once, and leads to no payment', async () => {
  const controller = new PartyDetailsController({ partyId: '7', startsPayment: true })
  // Both are listened to before the reload, since that is when the events are sent.
  const [unknown, paymentWanted] = [vi.fn(), vi.fn()]
  controller.unknown.listen(unknown)
  controller.paymentWanted.listen(paymentWanted)
  server.mockImplementation(refusal)
  await controller.party.reload()
  expect(unknown.mock.calls).toEqual([['Not yours']])
  expect(paymentWanted).not.toHaveBeenCalled()
})

test.each([
  { due: 1200.5, times: 1 },
  { due: 0, times: 0 },
  { due: undefined, times: 1 },
])('whoever comes to pay $due is led on $times times, once the counterparty is there', async ({ due, times }) => {
  const controller = new PartyDetailsController({ partyId: '7', startsPayment: true })
  const paymentWanted = vi.fn()
  controller.paymentWanted.listen(paymentWanted)
  server.mockImplementation(failure)
  await controller.party.reload()
  expect(paymentWanted).not.toHaveBeenCalled()
  server.mockImplementation(() => answer({ ...profile, total_due: due }))
  await controller.party.retry()
  // A second successful load, to show that the payment isn't started again.
  await controller.party.reload()
  expect(paymentWanted).toHaveBeenCalledTimes(times)
  expect(controller.isPaymentDue.value).toBe(times > 0)
})

test.each([
  { isManaged: false, path: '/communication/initiate', reply: {} },
  { isManaged: true, path: '/communication/initiate/managed', reply: { allowed: false } },
])('a buyer is asked once for all that he owes, by $path', async ({ isManaged, path, reply }) => {
  const controller = new PartyDetailsController({ partyId: '7', party: { ...listed, isManagedClient: isManaged } })
  controller.reminder.isAllowed.value = true
  server.mockImplementation(() => answer(reply))
  // Both calls begin before a reply can arrive, yet a single request may go out.
  await Promise.all([controller.remind(), controller.remind()])
  const body = { type: 'PAYMENT_REMINDER_BUYER', data: { order_id: null, cp_id: '7' } }
  expect(server.mock.calls).toEqual([[path, body]])
  expect(controller.reminder.isAllowed.value).toBe(false)
})

test('the list from which he was opened learns what is due and that his number is there', async () => {
  const load = async () => done({ rows: [listed], isLast: true })
  const list = new PagedList<UserAgentModel>(load, { keyOf: ({ userId }) => userId })
  await list.reload()
  const stop = followParties(list)
  await new PartyDetailsController({ partyId: '7', party: listed }).party.reload()
  // The row must have changed by the time the reload is over, for after this no more news arrives.
  stop()
  expect(list.rows.value).toMatchObject([{ firstName: 'Asha', pendingAmount: '1200.5', hasInvalidNumber: false }])
})
