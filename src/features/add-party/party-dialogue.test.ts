/*
 * Checks both results of findTrader, its return value and the message it leaves in shownMessage,
 * against stubbed replies of the back end.
 */
import { expect, test, vi } from 'vitest'
import { shownMessage } from '../../core/messages'
import { switchLanguage } from '../../texts/localization'
import { findTrader } from './party-dialogue'

const trader = { user_id: '7', first_name: 'Harpreet Singh' }
const wrong = 'Something went wrong.\n Please try again later.'

// The flag is_party decides: 0 reads as false and gives the trader, "True" shows the back end's
// own message. Without the flag that message is passed over, so "Here he is" gives way to the
// general failure text.
test.each([
  ['nobody is registered', { response_code: 81, ui_message: 'Nobody' }, 'unknown', undefined],
  ['a trader can be linked', { response_code: 80, data: { ...trader, is_party: 0 } }, { userId: '7' }, undefined],
  [
    'he is a counterparty',
    { response_code: 80, ui_message: 'Yours already', data: { ...trader, is_party: 'True' } },
    undefined,
    'Yours already',
  ],
  ['the trader is missing', { response_code: 80, ui_message: 'Here he is' }, undefined, wrong],
  ['there is no telling whether he is a counterparty', { response_code: 80, data: trader }, undefined, wrong],
  ['nobody can be reached', undefined, undefined, 'Please check your network connectivity and try again'],
])('a number is looked up: %s', async (_, reply, found, message) => {
  await switchLanguage('en')
  vi.stubGlobal('fetch', async () => {
    if (!reply) throw new TypeError('Failed to fetch')
    return Response.json(reply)
  })
  // The message outlives a case, so an old one would spoil the cases that expect none.
  shownMessage.value = undefined
  const answer = await findTrader('9000000011')
  if (typeof found === 'object') expect(answer).toMatchObject(found)
  else expect(answer).toBe(found)
  expect(shownMessage.peek()?.text).toBe(message)
})
