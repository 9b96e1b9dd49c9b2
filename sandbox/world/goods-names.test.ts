/*
 * Checks that names of goods and units reach the user in his own language. The first test goes
 * through the tables directly, language by language; the second asks a running sandbox over its
 * service addresses and looks for Tamil words in the raw answers.
 */
import { expect, test } from 'vitest'
import { languageCodes } from '../../src/texts/languages'
import { createSandbox } from '../sandbox'
import { commodities, commodityItem } from './commodities'
import { unitNames } from './units'

const letters = {
  Latin: /^[a-z]+$/i,
  Devanagari: /^\p{Script=Devanagari}+$/u,
  Tamil: /^\p{Script=Tamil}+$/u,
  Telugu: /^\p{Script=Telugu}+$/u,
  Kannada: /^\p{Script=Kannada}+$/u,
  Gurmukhi: /^\p{Script=Gurmukhi}+$/u,
  // The two differ in two letters.
  Bengali: /^(?:(?![ৰৱ])\p{Script=Bengali})+$/u,
  Assamese: /^(?:(?!র)\p{Script=Bengali})+$/u,
  Gujarati: /^\p{Script=Gujarati}+$/u,
}

/**
 * Hindi and Marathi share a script, so a name in the wrong one of the two passes unnoticed.
 */
const scripts = {
  hi: 'Devanagari',
  en: 'Latin',
  hr: 'Latin',
  mr: 'Devanagari',
  ta: 'Tamil',
  te: 'Telugu',
  kn: 'Kannada',
  pa: 'Gurmukhi',
  bn: 'Bengali',
  as: 'Assamese',
  gu: 'Gujarati',
} as const

test.each(languageCodes)('in %s, each crop and unit has a name of its own, in the letters of the language', (code) => {
  // A missing name becomes an empty string, which fails the letter check below, since each pattern
  // wants at least one letter.
  const crops = commodities.map((commodity) => commodityItem(commodity).commodity_name[code] ?? '')
  const names = [...crops, ...unitNames(code).map(({ value }) => value)]
  expect(new Set(names).size).toBe(names.length)
  // Digits and brackets may stand in any language: "Bag (50 kg)" leaves the words "Bag" and "kg".
  const words = names.flatMap((name) =>
    name
      .replace(/\d+|[()]/g, '')
      .trim()
      .split(/ +/),
  )
  // Comparing the list with an empty one makes a failure show the offending words.
  expect(words.filter((word) => !letters[scripts[code]].test(word))).toEqual([])
})

// Each address already has its question mark, because the language is appended with "&".
test.each([
  ['/services/mandi-rate/prod/commodity/mandilist?from=0&size=50', ['வெங்காயம்', 'குவிண்டால்']],
  ['/services/mandi-rate/prod/commodity/mandidetail?from=0&size=50&commodity=Onion&latitude=1&longitude=1', ['கி.மீ.']],
  ['/services/biz/userservice/commodity/master?search=வெங்', ['வெங்காயம்', 'காய்கறிகள்']],
  ['/services/biz/app-api-gateway/homeconfig?', ['வெங்காயம்']],
  ['/services/app/account/app/config?', ['குவிண்டால்']],
  ['/services/app/v2/account/ezorvi/config?', ['குவிண்டால்']],
])('who asks for %s in Tamil reads them so', async (address, names) => {
  const sandbox = createSandbox()
  const { token } = await sandbox.call('POST', 'traders', { mobile: '9876543210' })
  const answer = await sandbox.fetch(`${address}&lang=ta`, { headers: { authorization: `Token ${token}` } })
  const text = await answer.text()
  for (const name of names) expect(text).toContain(name)
})
