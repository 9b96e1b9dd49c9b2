/*
 * Checks how a push message turns into a notification: where its words are found, and which tag
 * and address it carries.
 */
import { expect, test } from 'vitest'
import type { JsonMap } from '../core/json-readers'
import { readNotification } from './push-message'

const words = { title: 'Payment received', body: '₹ 5,000' }
const shown = 'Payment received: ₹ 5,000'

// The message's own part wins and needs only a title or a body, with the app's name as the title
// if there is none. Words among the data need both, so `Alone` without a body is passed over for
// the alert.
test.each<[form: string, message: JsonMap, text: string | undefined]>([
  ['a part of its own', { notification: words, data: { title: 'Other', body: 'words' } }, shown],
  ['only a body there', { notification: { body: '₹ 5,000' } }, 'Zorvi: ₹ 5,000'],
  ['its data', { data: words }, shown],
  ['an object among its data, as text', { notification: {}, data: { notification: JSON.stringify(words) } }, shown],
  ['the form for iPhones', { data: { title: 'Alone', aps: { alert: words } } }, shown],
  ['nothing to say', { data: { screenName: 'orders' } }, undefined],
])('a message with %s becomes a notification', (_, message, text) => {
  const notification = readNotification(message)
  expect(notification && `${notification.title}: ${notification.options.body}`).toBe(text)
})

const target = { screenName: 'order_details', payload: 'A&7', id: 'n1' }

test.each<[string, JsonMap]>([
  ['its data', { ...target, notificationId: 1234567801 }],
  ['an own part of them', { data: JSON.stringify(target), notificationId: '1234567801' }],
])('it carries its whole number and the way to the screen that %s name', (_, data) => {
  // The tag comes from the outer data even when the target is nested. `payload` becomes `id`, with
  // its `&` escaped, and `id` becomes `notification`.
  const { tag, data: address } = readNotification({ notification: words, data })!.options
  expect([tag, address]).toEqual(['1234567801', '/?screenName=order_details&id=A%267&notification=n1'])
})
