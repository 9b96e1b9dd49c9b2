/*
 * Puts a form above another page and checks what createdOrderIntent leaves on the stack and tells
 * the trader.
 */
import { expect, test } from 'vitest'
import { shownMessage } from '../core/messages'
import { createdOrderIntent } from './order-intents'
import { pageStack } from './page-stack'

test('an order whose id nobody has told is recorded all the same, and its form is over', () => {
  // Plain strings serve as content, since nothing is rendered.
  const market = pageStack.open('The market' as never)
  pageStack.open('The form' as never)
  createdOrderIntent('', 0)
  expect(pageStack.pages.value).toEqual([market])
  expect(shownMessage.value?.text).toBeTruthy()
})
