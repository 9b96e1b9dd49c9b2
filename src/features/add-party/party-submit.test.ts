/*
 * Runs PartySubmit against a sandboxed back end and an in-memory database, to show that lost calls
 * neither double a counterparty nor count him twice. Rules posted to the sandbox make chosen calls
 * fail, and finish brings a run to its outcome while setTimeout is faked. A fresh buyer is signed
 * in through AppPreferences before each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { finish } from '../../../sandbox/bad-connection'
import { createSandbox } from '../../../sandbox/sandbox'
import { getUserAgentsFromDB } from '../../backend/counterparties/counterparty-cache'
import { DatabaseHelper } from '../../backend/database/database-helper'
import { connectInMemory } from '../../backend/database/memory-connection'
import { addParty, addPartyNumber, getSuppliers } from '../../backend/rest-client/counterparties'
import { AppPreferences } from '../../core/app-preferences'
import { getMapCheckedString } from '../../core/json-readers'
import { mapOutcome } from '../../core/outcome'
import { PartySubmit } from './party-submit'

DatabaseHelper.connect = connectInMemory

const sandbox = createSandbox()
const adding = { service: 'APP', path: '/account/add/party', times: 1 }

/**
 * Counts up at each use, so that no two traders in the shared sandbox have the same number.
 */
let mobile = 9_700_000_000

beforeEach(async () => {
  vi.stubGlobal('fetch', sandbox.fetch)
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  const buyer = await sandbox.call('POST', 'traders', { mobile: `${mobile++}`, role: 'ca' })
  Object.assign(AppPreferences, { apiToken: buyer.token, userId: buyer.user_id, userRole: 'ca' })
})
afterEach(() => vi.useRealTimers())

// In the last case the first run ends unanswered and the same addition is run again, which has to
// end as done. The closing check takes exactly one row, so a second entry would fail it.
test.each([
  { name: 'nothing goes wrong', rules: [], outcomes: ['done'] },
  { name: 'the answer is lost', rules: [{ ...adding, lost: true }], outcomes: ['done'] },
  { name: 'the request is lost', rules: [{ ...adding, lost: true, status: 500 }], outcomes: ['done'] },
  { name: 'nobody answers', rules: [{ ...adding, lost: true, times: 4 }], outcomes: ['unanswered', 'done'] },
])('a party is added once and is on the phone: $name', async ({ rules, outcomes }) => {
  for (const rule of rules) await sandbox.call('POST', 'rules', rule)
  const mobileNumber = `${mobile++}`
  // The form is built inside the sender, at each sending, so a name changed between two runs
  // reaches the later request.
  let userName = 'Ram Lal'
  const addition = new PartySubmit((key) => {
    const form = { user_name: userName, mobile_number: mobileNumber, commodity_id: '2', district_id: '103', role: 'la' }
    return addParty(form, key)
  })
  for (const status of outcomes) {
    expect(await finish(addition.run({ mobileNumber }))).toMatchObject({ status })
    // Another name in the form makes no other party of him.
    userName = 'Ram Lal Yadav'
  }
  expect(await getUserAgentsFromDB({}, [])).toMatchObject([{ username: mobileNumber }])
})

test('a counterparty who gets his number is not counted again', async () => {
  const buyer = await sandbox.call('POST', 'traders', { mobile: `${mobile++}`, role: 'ca', parties: 1 })
  // The count starts at 1, matching the one party the buyer was given; counting him again would
  // make it 2.
  Object.assign(AppPreferences, { apiToken: buyer.token, loaderOrBuyerTotalCount: 1 })
  const list = await getSuppliers(1)
  const [party] = list.status === 'done' ? list.value.results : []
  const userId = getMapCheckedString(party, 'user_id')
  await sandbox.call('POST', 'rules', { service: 'APP', path: '/account/update/party/contact/*', times: 1, lost: true })
  const mobileNumber = `${mobile++}`
  const send = async () => mapOutcome(await addPartyNumber(userId, mobileNumber), () => ({}))
  // With isNewParty false, PartySubmit leaves out keepOnPhone, which would store the party with a
  // total of 1 + 1. The userId makes its lookup accept this counterparty only.
  const outcome = await finish(new PartySubmit(send, { isNewParty: false }).run({ mobileNumber, userId }))
  expect(outcome).toMatchObject({ status: 'done' })
  expect(AppPreferences.loaderOrBuyerTotalCount).toBe(1)
})
