/*
 * Checks how two answers about one thing are merged, first as plain documents, then as records
 * whose reader remembers what was sent. The tests of records share one reader, and `endChange`
 * moves on a state outside it, so the order of steps within a test matters.
 */
import { expect, test } from 'vitest'
import { endChange, now, readAnswer } from '../../core/loading/changes'
import { flag, inside, recordReader, text, whole } from './fields'
import { mergeDocuments, mergingReader } from './merging'

// Each row holds a label, the earlier document, the later one and the result. Ids are compared as
// texts, so 7 and "7" are one trader and `a` stays, while `city_id` 1 and 2 are two places and
// `pin` is dropped.
test.each([
  ['what only the earlier one names', { la: 'Ravi' }, { id: 7 }, { la: 'Ravi', id: 7 }],
  ['what is null, or empty', { la: 'Ravi', ca: { id: 1 } }, { la: null, ca: {} }, { la: 'Ravi', ca: { id: 1 } }],
  ['an empty text', { status: 'approved' }, { status: '' }, { status: 'approved' }],
  [
    'no, 0 and an empty list as answers',
    { a: true, b: 9, c: [1] },
    { a: false, b: 0, c: [] },
    { a: false, b: 0, c: [] },
  ],
  [
    'what half an object names',
    { la: { id: 7, name: 'R' } },
    { la: { name: 'Ravi' } },
    { la: { id: 7, name: 'Ravi' } },
  ],
  ['one trader whose id is a text', { la: { id: 7, a: 1 } }, { la: { id: '7' } }, { la: { id: '7', a: 1 } }],
  ['nothing of another place', { at: { city_id: 1, pin: 4 } }, { at: { city_id: 2 } }, { at: { city_id: 2 } }],
])('keeps %s', (_, earlier, later, merged) => {
  expect(mergeDocuments(earlier, later)).toEqual(merged)
})

/**
 * The second argument names keys as they are sent, not members: `unsettled_amount`, not `due`.
 */
const deals = mergingReader(
  recordReader({
    payee: inside('la', text('user_id')),
    due: text('unsettled_amount'),
    isPaid: flag('is_paid'),
    photos: whole('image_count'),
  }),
  ['unsettled_amount', 'is_paid'],
)
const listed = { la: { user_id: '7' }, unsettled_amount: '21000', is_paid: true, image_count: 2 }

test('what the list has named is known after a smaller answer, but for what he may have changed since', () => {
  const [earlier, since] = [deals.read(listed), now()]
  const later = deals.merge(earlier, deals.read({ image_count: 0 }))
  expect(later).toEqual({ payee: '7', due: '21000', isPaid: true, photos: 0 })
  // From here on, whatever was asked for earlier is too old to vouch for the changeable keys;
  // `payee` and `photos` still hold.
  endChange()
  const unknown = { payee: '7', due: '', isPaid: false, photos: 0 }
  expect(deals.merge(later, deals.read({}))).toEqual(unknown)
  // The list was asked for before the change, and came after it.
  const late = readAnswer(since, () => deals.read(listed))
  expect(deals.merge(late, deals.read({ image_count: 0 }))).toEqual(unknown)
})

test('a change in the words of the back end leaves everything else known', () => {
  // The changed record keeps the moment of its source, and no change ends before the merge, so "0"
  // survives.
  const paid = deals.change(deals.read(listed), { unsettled_amount: '0' })
  expect(deals.merge(paid, deals.read({ image_count: 3 }))).toMatchObject({ payee: '7', due: '0', photos: 3 })
})
