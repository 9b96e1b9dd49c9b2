import { render } from 'preact'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { feedStore } from '../../backend/market/feed-store'
import { readDSMasterDataModel } from '../../backend/records/ds-master-data-model'
import { switchLanguage } from '../../texts/localization'
import { OwnLists } from './own-lists'

const host = document.createElement('div')

beforeEach(() => switchLanguage('en'))

afterEach(() => {
  render(null, host)
  feedStore.forget()
})

test.each([
  [{ contacted_count: 0, posts_count: 0 }, []],
  [{ contacted_count: 0, posts_count: 3 }, ['Contacted (0)', 'My Posts (3)']],
  [{ contacted_count: 0 }, ['Contacted (0)', 'My Posts']],
  [{}, ['Contacted', 'My Posts']],
])('where the back end says %j, the ways to his own lists are %j', (answer, ways) => {
  feedStore.value.value = readDSMasterDataModel(answer)
  render(<OwnLists kind="SUPPLY" />, host)
  expect([...host.querySelectorAll('button')].map((button) => button.textContent)).toEqual(ways)
})
