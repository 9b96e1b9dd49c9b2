/*
 * Builds a stack above a lone home page, by either route, calls returnToRates, and compares the
 * names and the bottom page left.
 */
import { expect, test } from 'vitest'
import { mandiCommodityListIntent, mandiListIntent, returnToRates } from './mandi-intents'
import { pageStack } from './page-stack'

const openOnions = () =>
  mandiListIntent({ commodity: { id: '2', commodityName: 'Onion', defaultName: 'Onion', imageUrl: '' } })

test.each([
  ['from the rates', [mandiCommodityListIntent, openOnions]],
  ['past them, by a link', [openOnions]],
])('who came %s to one commodity gets to the rates of all, and from there home', (_, steps) => {
  const home = pageStack.openAlone(<p />)
  for (const open of steps) open()
  returnToRates()
  // Home has no name, hence undefined; in the second case the rates replace the commodity's page.
  expect(pageStack.pages.value.map(({ options }) => options.name)).toEqual([undefined, 'Mandi Rates'])
  expect(pageStack.pages.value[0]).toBe(home)
})
