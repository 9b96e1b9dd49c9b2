import { expect, test } from 'vitest'
import { pageStack } from '../../navigation/page-stack'
import { showLoader, withLoader } from './loader'

test('a loader stays when back is pressed, and closes only itself', () => {
  const first = showLoader()
  const second = showLoader()
  pageStack.top?.goBack()
  expect(pageStack.pages.value).toHaveLength(2)
  first.close()
  first.close()
  expect(pageStack.pages.value).toHaveLength(1)
  second.close()
  expect(pageStack.pages.value).toHaveLength(0)
})

test('work that fails takes its loader along', async () => {
  await expect(withLoader(Promise.reject(new Error('cut off')))).rejects.toThrow('cut off')
  expect(pageStack.pages.value).toHaveLength(0)
})
