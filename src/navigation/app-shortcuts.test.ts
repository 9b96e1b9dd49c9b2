/*
 * Gives listShortcuts a configured list and reads the shortcut and its screen back out of each
 * address.
 */
import { expect, test } from 'vitest'
import { listShortcuts } from './app-shortcuts'
import { linkedScreens } from './linked-screens'

const all = ['truck_booking', 'add_payment', 'add_order', 'add_party', 'create_ezorvi', 'market', 'mandi_rates']

test('shortcuts come in the order that the operator has chosen, and each leads to a screen', () => {
  // The name unknown and the number 7 have no shortcut and must drop out without a gap.
  const shortcuts = listShortcuts([...all, 'unknown', 7], 'ca').map(
    ({ url }) => new URL(url, location.href).searchParams,
  )
  expect(shortcuts.map((query) => query.get('shortcut'))).toEqual(all)
  for (const query of shortcuts) expect(linkedScreens).toHaveProperty(query.get('screenName')!)
})
