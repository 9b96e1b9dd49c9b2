/*
 * Checks where a text is looked up, how the server's texts lie over the built-in ones, and how the
 * language changes. The tests share the module's signals and the preferences: only the language is
 * set back before each one, while the server's texts stay until others are laid.
 */
import { beforeEach, expect, test } from 'vitest'
import { AppPreferences } from '../core/app-preferences'
import { changeLanguage, keepTranslations } from './app-language'
import {
  currentLanguage,
  getServerChosenString,
  getString,
  Localization,
  layTranslations,
  switchLanguage,
} from './localization'

beforeEach(() => switchLanguage('hi'))

test('a text comes from the chosen language, then from English, then from the extra table, then the key', async () => {
  expect(getString('done')).not.toBe('DONE')
  layTranslations({ en_IN: { only_in_english: 'Sold' } })
  expect(getServerChosenString('only_in_english')).toBe('Sold')
  // `no_internet` falls back to the text of another key.
  expect(getString('no_internet')).toBe(getString('noInternetMessage'))
  expect(getServerChosenString('nobody_has_this')).toBe('nobody_has_this')
  // Each plain object inherits a `constructor`; only a table's own keys may count as texts.
  expect(getServerChosenString('constructor')).toBe('constructor')
  await switchLanguage('en')
  expect(getString('managedClient')).toBe('Managed Client')
})

test("the server's texts win key by key, also over a language that is loaded later, and an empty one is a text", async () => {
  // The Kannada file isn't loaded yet. A bare `hi` is looked up as well, after `hi_IN`.
  layTranslations({ kn_IN: { done: '', yes: 'ok' }, hi: { nobody_has_that: 'x' } })
  await changeLanguage('kn')
  expect([getString('done'), getString('yes')]).toEqual(['', 'ok'])
  expect(getString('noInternetMessage')).not.toBe('noInternetMessage')
  expect(AppPreferences.languageCode).toBe('kn')
  await changeLanguage('hi')
  expect(getServerChosenString('nobody_has_that')).toBe('x')
})

test('a text that the server has withdrawn is ours again at once', () => {
  const ours = getString('yes')
  keepTranslations({ hi_IN: { yes: 'ji', done: 'ho gaya' } })
  // Replaces the earlier table as a whole, so the server's "ji" is gone and the built-in text
  // shows.
  keepTranslations({ hi_IN: { done: 'ho gaya' } })
  expect([getString('yes'), getString('done')]).toEqual([ours, 'ho gaya'])
})

test('a language changes without stored texts, with broken ones, and not at all for an unknown code', async () => {
  AppPreferences.languageStrings = '{"ta_IN": 5'
  await changeLanguage('ta')
  expect(document.documentElement.lang).toBe('ta')
  // Refused before anything is stored, so the preference keeps `ta`.
  await changeLanguage('fr-<script>')
  expect(AppPreferences.languageCode).toBe('ta')
  keepTranslations({ ta_IN: { yes: 'aam' } })
  expect(getString('yes')).toBe('aam')
})

test('of two languages chosen one after the other the later stays, however late the first one comes', async () => {
  // Both calls note their choice before they wait for a file, so `te` finds `en` chosen and leaves
  // the language alone.
  await Promise.all([switchLanguage('te'), switchLanguage('en')])
  expect(currentLanguage.value).toBe('en')
})

test('the whole table is newly made for each caller', async () => {
  const table = await Localization.keys()
  expect(Object.keys(table)).toHaveLength(11)
  // Writes to a copy; the next call copies the built-in texts afresh.
  table.en_IN.done = 'changed'
  expect((await Localization.keys()).en_IN.done).toBe('DONE')
})
