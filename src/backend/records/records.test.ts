/*
 * Checks readers of several records against input that is missing, malformed or of an unexpected
 * kind. Most tests are tables, each row giving what was sent and what must come out. Together they
 * fix that bad input leads to a fallback, not an exception.
 */
import { expect, it } from 'vitest'
import { readBannerModel } from './banner-model'
import { readDeepLinkModel } from './deep-link-model'
import { readCashBackItemModel } from './earnings'
import { readLocalizationModel } from './localization-model'
import { getDisplayName, readLocalizedString } from './localized-string'

// Hour 24 and month 13 don't roll over into the next day or year: they give "", as a missing date
// does.
it.each([
  ['2023-04-05 00:00:00', '05-Apr-2023'],
  ['2023-04-05 12:59:59', '05-Apr-2023'],
  ['2023-09-30 23:59:59', '30-Sep-2023'],
  ['2023-04-05 24:10:00', ''],
  ['2023-13-05 10:20:30', ''],
  ['05/04/2023', ''],
  [undefined, ''],
])('shows the cash-back of %s as "%s"', (cashback_date, shown) => {
  expect(readCashBackItemModel({ cashback_date }).cashbackDate).toBe(shown)
})

// An empty or null Hindi text falls back to `default_lang`. English is no fallback, so the last
// row gives "".
it.each([
  [{ hi: 'प्याज', en: 'Onion', default_lang: 'Kanda' }, 'प्याज'],
  [{ hi: '', default_lang: 'Kanda' }, 'Kanda'],
  [{ hi: null, default_lang: 'Kanda' }, 'Kanda'],
  [{ en: 'Onion' }, ''],
])('names %j in Hindi "%s"', (name, shown) => {
  expect(getDisplayName(readLocalizedString(name), 'hi')).toBe(shown)
})

// With eight digits the first pair moves to the end: 8000AF54 becomes #00AF5480. Other lengths and
// letters beyond F give the default color.
it.each([
  ['#1A2B3C', '#1A2B3C'],
  ['##1A2B3C', '#1A2B3C'],
  ['8000AF54', '#00AF5480'],
  ['#FFF', '#00AF54'],
  ['1A2B3C4', '#00AF54'],
  ['ZZ00AF54', '#00AF54'],
  [null, '#00AF54'],
])('paints the button of a banner that says %s in %s', (bg_button, color) => {
  expect(readBannerModel({ bg_button }).buttonColor).toBe(color)
})

// A missing number and an unknown one differ: the first gives NORMAL, the second NONE.
it.each([
  [{}, 'NORMAL', 'CONTENT'],
  [{ type: 7, view_type: 1 }, 'DEEP_LINK', 'IMAGE'],
  [{ type: 40, view_type: 2 }, 'NONE', 'NONE'],
])('reads the banner %j as %s, drawn as %s', (banner, type, viewType) => {
  expect(readBannerModel(banner)).toMatchObject({ type, viewType })
})

it('keeps the texts of a translation whose slides are broken', () => {
  const translation = { localization: { hi_IN: { save: 'सहेजें', count: null }, en_IN: null }, intro: 'none' }
  expect(readLocalizationModel(translation)).toEqual({
    localization: { hi_IN: { save: 'सहेजें' }, en_IN: {} },
    intro: [],
  })
})

it('finds the id of a link under payload first, and again after it was stored', () => {
  const link = readDeepLinkModel({ screenName: 'orders', payload: '77', id: '5' })
  expect(link.id).toBe('77')
  // The stored record has no `payload` key, so its `id`, already "77", is read instead.
  expect(readDeepLinkModel(JSON.parse(JSON.stringify(link)))).toEqual(link)
})
