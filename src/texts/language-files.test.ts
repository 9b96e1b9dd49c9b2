/*
 * Holds each language file against the English one. The files are loaded eagerly because the test
 * tables are built from them while the module loads. `faultsOf` yields what is wrong with a single
 * text, and the first test gathers this for a whole language, so one run names each fault with its
 * key. The last two tests compare which keys the languages have.
 */
import { expect, test } from 'vitest'
import english from './en.json'
import { languageCodes } from './languages'
import type { Texts } from './localization'

const files = import.meta.glob<Texts>('./*.json', { import: 'default', eager: true })
/**
 * A code without a file gets undefined here, and the first test then throws for that language.
 */
const languages = languageCodes.map((code) => [code, files[`./${code}.json`]!] as const)
const others = languages.filter(([code]) => code !== 'en')

/**
 * Takes the number along with the sign, so "%s1" in place of "%s2", or of "%1$s", counts as a
 * difference.
 */
const placeholder = /%(?:\d\$)?\d?[sd]\d?/g
const mayBeEmpty = [
  'gotIT',
  'account_no:',
  'Why_kyc_failed',
  'logistics_banner_cta',
  'dateOfPayment',
  'pdfSizeLimit',
  'date_and_time_truck_load.ing',
  'alternativeMobileNumberError',
]

/** Where the script of a language begins; each takes 128 characters. */
const scripts: Record<string, number> = {
  hi: 0x900,
  mr: 0x900,
  bn: 0x980,
  as: 0x980,
  pa: 0xa00,
  gu: 0xa80,
  ta: 0xb80,
  te: 0xc00,
  kn: 0xc80,
}
const productNames: Record<string, string> = {
  en: 'Zorvi',
  hr: 'Zorvi',
  hi: 'ज़ोर्वी',
  mr: 'झोर्वी',
  bn: 'জোরভি',
  as: 'জৰভি',
  pa: 'ਜ਼ੋਰਵੀ',
  gu: 'ઝોર્વી',
  ta: 'ஜோர்வி',
  te: 'జోర్వి',
  kn: 'ಜೋರ್ವಿ',
}

/**
 * Tells the two ends apart: " Rate" gives "true,false". How many blanks there are doesn't matter.
 */
const outerBlanks = (text: string) => [text !== text.trimStart(), text !== text.trimEnd()].join()
/** What was searched for follows: English leads on to it with its last word. */
const leadsOn = 'noResultsFoundFor'
const endsWithColon = (text: string) => text.trimEnd().endsWith(':')

function* faultsOf(code: string, key: string, text: string, model: string | undefined) {
  if (text !== text.normalize('NFC')) yield 'is not in the usual Unicode form'
  if (!text && !mayBeEmpty.includes(key)) yield 'is empty'
  // An empty text, or one whose key English lacks, has nothing to be compared with.
  if (!text || model === undefined) return
  const [own, wanted] = [text.match(placeholder) ?? [], model.match(placeholder) ?? []]
  // Sorted, because another language may need another word order: "%2s ( %1s )" agrees with "%1s
  // at %2s".
  if ([...own].sort().join() !== [...wanted].sort().join()) yield `has placeholders ${own}, English ${wanted}`
  if (/&\w+;|\/n|\\n/.test(text) || (text.includes('  ') && !model.includes('  '))) yield 'shows code or doubled blanks'
  if (outerBlanks(text) !== outerBlanks(model)) yield 'begins or ends otherwise than the English text'
  if (endsWithColon(text) !== endsWithColon(model) && key !== leadsOn) yield 'differs from English in its final colon'
  // The name must have the same Unicode form that the first check asks of the text, or equal words
  // would not match.
  const name = productNames[code]!.normalize('NFC').toLowerCase()
  if (model.toLowerCase().includes('zorvi') && !text.toLowerCase().includes(name)) yield 'misspells the product'
  // English and Hinglish have no entry and start from 0, so for them each letter from 0x900 up to
  // 0xcff is foreign.
  const first = scripts[code] ?? 0
  const isForeign = (point: number) => point >= 0x900 && point < 0xd00 && (point < first || point >= first + 128)
  // The two dandas lie in the Devanagari block, but other Indian scripts use them too.
  if ([...text].some((letter) => !'।॥'.includes(letter) && isForeign(letter.codePointAt(0)!)))
    yield 'holds a foreign script'
  // Both languages share one block, so the range above can't tell them apart; these letters can.
  if ((code === 'as' && text.includes('র')) || (code === 'bn' && /[ৰৱ]/.test(text)))
    yield 'mixes Bengali and Assamese letters'
}

test.each(languages)('the %s texts can be filled, read and shown', (code, texts) => {
  const faults = Object.entries(texts).flatMap(([key, text]) =>
    [...faultsOf(code, key, text, (english as Texts)[key])].map((fault) => `${key} ${fault}`),
  )
  expect(faults).toEqual([])
  // The blanks around both make the link's words match whole words only.
  expect(` ${texts.labelTextTermsAndCondition} `).toContain(` ${texts.linkTandC} `)
  expect(texts.today).not.toBe(texts.yesterday)
  expect(texts.ezorvi_type_commission).not.toBe(texts.ezorvi_type_bilti)
})

test('no language has lost a text that the others have', () => {
  const holders = new Map<string, string[]>()
  for (const [code, texts] of others)
    for (const key of Object.keys(texts)) holders.set(key, [...(holders.get(key) ?? []), code])
  // Of the ten languages besides English, five to nine holders mean a lost text. A key with four
  // or fewer may belong to just those languages.
  const lost = [...holders].filter(([, codes]) => codes.length > 4 && codes.length < others.length)
  expect(lost.map(([key]) => key)).toEqual([])
})

test.each(others)('every text that the app can show exists in %s', (_code, texts) => {
  // Checked in one direction only: a language may have keys that English lacks.
  expect(Object.keys(english).filter((key) => !(key in texts))).toEqual([])
})
