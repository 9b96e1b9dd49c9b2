/*
 * Takes the handler through the outcomes of a sign-in and checks which page opens and which
 * message is shown. The navigation is replaced by functions that write a name into a shared list,
 * which is emptied before every case.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { readUserAgentModel, type UserAgentModel } from '../../backend/records/user-agent-model'
import { shownMessage } from '../../core/messages'
import { done, type Outcome } from '../../core/outcome'
import { getString, type TextKey } from '../../texts/localization'
import { handleLoginResponse } from './login-response-handler'

const opened = vi.hoisted(() => [] as string[])

vi.mock('../../navigation/start-intents', () => ({
  homeScreenIntent: () => opened.push('home'),
  openFirstScreen: (name: string) => opened.push(name),
  openLogin: () => opened.push('login'),
}))
// Requests made through fetch during a sign-in get an empty reply instead of reaching a network.
vi.stubGlobal('fetch', async () => new Response(null, { status: 204 }))

/**
 * The details go through the real record reader, so they are written with the field names of a
 * server reply.
 */
const user = (details: object) => done(readUserAgentModel({ user_id: '42', ...details }))

beforeEach(() => {
  opened.length = 0
  shownMessage.value = undefined
})

test.each<[string, Outcome<UserAgentModel>, string[], string?]>([
  ['a registered trader', user({ auth_token: 'token', is_registered: true }), ['home']],
  ['a new trader', user({ auth_token: 'token' }), ['onboarding']],
  ['a reply without a token', user({}), ['login'], 'someWentWrong'],
  ['a lost answer', { status: 'unanswered' }, ['login'], 'someWentWrong'],
  ['a refusal', { status: 'refused', code: 81, message: 'Unknown' }, ['login'], 'ui message - Unknown'],
  ['no connection', { status: 'offline' }, [], 'noInternetMessage'],
  ['an ended session', { status: 'ended' }, []],
])('%s leads on', (_, outcome, next, message) => {
  handleLoginResponse(outcome)
  expect(opened).toEqual(next)
  // A row without a message expects undefined, the value set before each case. The text of the
  // refusal is no key, and the case counts on getString giving it back unchanged.
  expect(shownMessage.value?.text).toBe(message && getString(message as TextKey))
})
