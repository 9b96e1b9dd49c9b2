/*
 * Renders the action row twice into the same host, to show that its titles are looked up at each
 * drawing and that wording laid over the built-in texts wins.
 */
import { render } from 'preact'
import { expect, test } from 'vitest'
import { readUserAgentModel } from '../../backend/records/user-agent-model'
import { layTranslations, switchLanguage } from '../../texts/localization'
import { PartyActions } from './party-actions'

test('what he can do with a counterparty is called as the operator words it for this page', async () => {
  await switchLanguage('en')
  const host = document.createElement('div')
  const party = readUserAgentModel({ user_id: '7' })
  render(<PartyActions party={party} isPaymentDue />, host)
  // textContent joins the three titles without spaces. Call, which has no wording laid over it,
  // must stay the same below.
  expect(host.textContent).toBe('Add OrderAdd PaymentCall')
  layTranslations({ en_IN: { add_order_agent_profile: 'New deal', add_payment_agent_profile: 'Settle' } })
  render(<PartyActions party={party} isPaymentDue />, host)
  expect(host.textContent).toBe('New dealSettleCall')
})
