import { render } from 'preact'
import { expect, it } from 'vitest'
import { readEZorviDynamicDataModel } from '../../backend/e-bill/e-zorvi-dynamic-data-model'
import { readUserAgentModel } from '../../backend/records/user-agent-model'
import { readUserProfileData } from '../../backend/records/user-profile-data'
import { PageContext, pageStack } from '../../navigation/page-stack'
import { AddLotsScreen } from './add-lots-screen'
import { EZorviDraft } from './e-zorvi-draft'

it('a further lot that he types from the review outlives its page, unless he goes back', () => {
  const config = readEZorviDynamicDataModel({ quantity_units: [{ id: 3, value: 'Kg' }] })
  const draft = new EZorviDraft('bilti', { config, creator: readUserProfileData({ user_id: '1' })! })
  draft.party.value = readUserAgentModel({ user_id: '2' })
  pageStack.openAlone(<p />)
  const page = pageStack.open(<p />)
  const body = document.createElement('section')
  render(
    <PageContext.Provider value={page}>
      <AddLotsScreen draft={draft} />
    </PageContext.Provider>,
    body,
  )
  const weight = body.querySelector<HTMLInputElement>('[data-testid=total_weight]')!
  weight.value = '7'
  weight.dispatchEvent(new InputEvent('input', { bubbles: true }))
  expect(draft.getKept()).toMatchObject({ weight: '7' })
  page.goBack()
  expect(draft.getKept()).toMatchObject({ weight: '' })
})
