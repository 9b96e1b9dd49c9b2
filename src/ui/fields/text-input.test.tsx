import { signal } from '@preact/signals'
import { render } from 'preact'
import { beforeAll, expect, test, vi } from 'vitest'
import { after } from '../../core/after'
import { switchLanguage } from '../../texts/localization'
import { digitsUpTo, mobileNumber, oneTimeCode } from './digit-formatters'
import type { TextFormatter } from './edits'
import { decimalNumber, decimalNumberUpTo, wholeAmount, wholeNumber } from './number-formatters'
import { TextField } from './text-field'
import { TextFieldError } from './text-field-error'
import { atMost, codeOf, inCapitals, lettersAndDigits, lettersOnly, withSuffix } from './text-formatters'
import { TextInput } from './text-input'

beforeAll(() => switchLanguage('en'))

/** Texts are written with the caret in them: "1,2|34". */
const withCaret = (text: string, caret: number) => `${text.slice(0, caret)}|${text.slice(caret)}`
const place = (field: HTMLInputElement, marked: string) => {
  field.value = marked.replace('|', '')
  field.setSelectionRange(marked.indexOf('|'), marked.indexOf('|'))
}

function edit(field: HTMLInputElement, before: string, after: string) {
  place(field, before)
  field.dispatchEvent(new InputEvent('beforeinput', { bubbles: true }))
  place(field, after)
  field.dispatchEvent(new InputEvent('input', { bubbles: true }))
  return withCaret(field.value, field.selectionStart ?? -1)
}

/** Among the keys, this takes back the one before. */
const backspace = '<'

/** Each key by itself, at the caret. */
function typeKeys(field: HTMLInputElement, before: string, keys: string) {
  let text = before
  for (const key of keys)
    text = edit(field, text, key === backspace ? text.replace(/.\|/, '|') : text.replace('|', `${key}|`))
  return text
}

/** A keyboard that brings its whole word anew with each key, and begins another one where the field has changed it. */
function composeWord(field: HTMLInputElement, before: string, keys: string) {
  place(field, before)
  let [start = '', end = ''] = before.split('|')
  let word = ''
  for (const key of keys) {
    field.setSelectionRange(start.length, start.length + word.length)
    field.dispatchEvent(new InputEvent('beforeinput', { bubbles: true, isComposing: true }))
    if (key !== backspace) word += key
    else if (word) word = word.slice(0, -1)
    else start = start.slice(0, -1)
    place(field, `${start}${word}|${end}`)
    field.dispatchEvent(new InputEvent('input', { bubbles: true, isComposing: true }))
    if (field.value === start + word + end) continue
    ;[start = '', end = ''] = withCaret(field.value, field.selectionEnd!).split('|')
    word = ''
  }
  field.dispatchEvent(new CompositionEvent('compositionend', { bubbles: true }))
  return withCaret(field.value, field.selectionEnd!)
}

type Formatters = readonly TextFormatter[]

test.each<[string, Formatters, string, string, string]>([
  ['a digit behind the others', wholeAmount, '123|', '1234|', '1,234|'],
  ['a digit in the middle', wholeAmount, '1,2|34', '1,29|34', '12,9|34'],
  ['a deletion in the middle', wholeAmount, '12,34,5|67', '12,34,|67', '1,23,4|67'],
  ['backspace behind a comma', wholeAmount, '1,|234', '1|234', '1|,234'],
  ['the last group taken away', wholeAmount, '55,213|', '55,|', '55|'],
  ['a hyphen taken away behind his own comma', wholeAmount, '25,5-|', '25,5|', '25,5|'],
  ['a pasted amount', wholeAmount, '|', '1,250,000|', '12,50,000|'],
  ['a paste with paise', wholeAmount, '1,2|34', '1,21,250.50|34', '1,2|34'],
  ['a paste without paise', wholeAmount, '|', '₹1,250.00|', '1,250|'],
  ['a point behind the rupees', wholeAmount, '1,250|', '1,250.|', '1,250.|'],
  ['paise behind the point', wholeAmount, '1,250.|', '1,250.5|', '1,250.|'],
  ['three zeros behind a point', wholeAmount, '|', '45.000|', '|'],
  ['a rate whose point may group', decimalNumber, '|', '₹2.500|', '|'],
  ['an amount with a mark that nobody sees', wholeAmount, '|', '\u200e₹\u202f5,000|', '5,000|'],
  ['an amount from a message', wholeAmount, '|', '₹ 5,000|', '5,000|'],
  ['an amount as bills write it', wholeAmount, '|', ' Rs. 1,25,000/- |', '1,25,000|'],
  ['an amount in Hindi digits', wholeAmount, '1|', '1२५०|', '1,250|'],
  ['a sum', wholeAmount, '1|', '5000 + 200|', '1|'],
  ['two amounts', wholeAmount, '|', '₹ 5000 ₹ 200|', '|'],
  ['two bare amounts', wholeAmount, '|', '5000 200|', '|'],
  ['commas that group nothing', wholeAmount, '1|', '125,5|', '1|'],
  ['a rate with its sign', decimalNumber, '|', '₹25|', '25|'],
  ['a range of rates', decimalNumber, '|', '1800-2000|', '|'],
  ['decimals in full-width digits', decimalNumber, '12.|', '12.５|', '12.5|'],
  ['one decimal too many', decimalNumber, '12.3|4', '12.35|4', '12.3|4'],
  ['a second point', decimalNumber, '1.2|', '1.2.|', '1.2|'],
  ['a lone point', decimalNumber, '|', '.|', '0.|'],
  ['a number that may stand', decimalNumber, '1|2.34', '15|2.34', '15|2.34'],
  ['a letter between digits', [digitsUpTo(9)], '98|76', '98x|76', '98|76'],
  ['a number in Urdu digits', [digitsUpTo(9)], '|', '۹۸۷۶|', '9876|'],
  ['a number in Tamil digits', [digitsUpTo(9)], '|', '௯௮௭ ௬|', '9876|'],
  ['an account with its blanks', [digitsUpTo(18)], '|', '0012 3456-78|', '0012345678|'],
  ['an account with a point', [digitsUpTo(18)], '|', '1234.5|', '|'],
  ['an account that is too long', [digitsUpTo(6)], '12|', '1234567|', '12|'],
  ['a mobile number with its country', [mobileNumber], '|', '+91 98765 43210|', '9876543210|'],
  ['a number as phones copy it', [mobileNumber], '|', '\u202a+91 98765\u201143210\u202c|', '9876543210|'],
  ['a mobile number with a zero', [mobileNumber], '|', '09876543210|', '9876543210|'],
  ['a mobile number that is too long', [mobileNumber], '|', '987654321012|', '|'],
  ['an eleventh digit', [mobileNumber], '9876543210|', '98765432101|', '9876543210|'],
  ['a code with its message', [oneTimeCode(6)], '|', 'OTP: 123 456|', '123456|'],
  ['a seventh digit', [oneTimeCode(6)], '123456|', '1234567|', '123456|'],
  ['a name with a sign', [lettersOnly], 'Ram|', 'Sharma & Sons|', 'Ram|'],
  ['a letter behind a name that came with a point', [lettersOnly], 'R.K|', 'R.Ku|', 'R.Ku|'],
  ['a deletion in a text that is too long', [atMost(2)], 'abcd|', 'abc|', 'abc|'],
  ['a weekly volume with its commas', decimalNumberUpTo(6), '1,50,00|', '1,50,000|', '150000|'],
  ['a digit too many', decimalNumberUpTo(6), '1234.56|', '1234.567|', '1234.56|'],
  ['a tax card in two parts', codeOf(10), '|', 'ABCDE 1234F|', 'ABCDE1234F|'],
])('%s', async (_, inputFormatters, before, after, taken) => {
  const controller = signal(before.replace('|', ''))
  const onChanged = vi.fn()
  const host = document.createElement('div')
  render(
    <TextInput controller={controller} label="Amount" inputFormatters={inputFormatters} onChanged={onChanged} />,
    host,
  )
  expect(edit(host.querySelector('input')!, before, after)).toBe(taken)
  expect(controller.value).toBe(taken.replace('|', ''))
  expect(onChanged).toHaveBeenCalledExactlyOnceWith(controller.value)
})

test.each<[string, Formatters, string, string]>([
  ['12.5', wholeNumber, '12.', 'Please enter one whole number'],
  ['.5', wholeNumber, '0.', 'Please enter one whole number'],
  ['20 25', decimalNumber, '20 25', 'Please enter one number, with at most two decimals'],
  ['1,250 ', wholeAmount, '1,250 ', ''],
  ['2 5', [...decimalNumber, withSuffix('%')], '2 5%', 'Please enter one number, with at most two decimals'],
  ['25,5', wholeAmount, '25,5', 'Please type the number without commas'],
  ['1,50,0000', wholeAmount, '15,00,000', ''],
  ['1,500,000', wholeAmount, '15,00,000', ''],
  ['₹ 2,500/-', wholeNumber, '2500', ''],
  ['1,50,5,0', wholeAmount, '1,50,5,', 'Please type the number without commas'],
  ['1,850.50', decimalNumber, '1850.50', ''],
  ['25,5', decimalNumber, '25,5', 'Please type the number without commas'],
  ['25,', wholeAmount, '25,', 'Please type the number without commas'],
  ['1800-', decimalNumber, '1800-', 'Please enter one number, with at most two decimals'],
  ['1500.50', wholeAmount, '1,500.', 'Please enter one amount in whole rupees'],
  ['20000.00', wholeAmount, '20,000.00', ''],
  ['12.0', wholeNumber, '12.0', ''],
  ['45.000', wholeAmount, '45.000', 'Please enter one amount in whole rupees'],
  ['45.000<', wholeAmount, '45.00', ''],
  ['45.500', wholeAmount, '45.500', 'Please enter one amount in whole rupees'],
  ['45.5000', wholeAmount, '45.500', 'Please enter one amount in whole rupees'],
  ['1.50,000', wholeAmount, '1.500', 'Please enter one amount in whole rupees'],
  ['1500.500', wholeAmount, '1,500.', 'Please enter one amount in whole rupees'],
  ['1500.000', wholeAmount, '1,500.000', ''],
  ['12.05', wholeNumber, '12.', 'Please enter one whole number'],
  ['12.5<6', wholeNumber, '12.', 'Please enter one whole number'],
  ['12.05<', wholeNumber, '12.0', ''],
  ['1500.50<<00', wholeAmount, '1,500.00', ''],
  ['45.500<<<<500', wholeAmount, '45,500', ''],
  ['1500-1600', wholeAmount, '1,500-', 'Please enter one amount in whole rupees'],
  ['1800-2000', decimalNumber, '1800-', 'Please enter one number, with at most two decimals'],
  ['5000/-', wholeAmount, '5,000', ''],
  ['1234567', [digitsUpTo(6)], '123456', 'At most 6 digits'],
  ['Raví', [lettersOnly], 'Rav', 'Please use English letters'],
  ['S.K. Traders', [lettersOnly], 'SK Traders', 'No dots or other signs here'],
  ['A1 Traders', [lettersOnly], 'A Traders', 'No digits here'],
  ['Raví', [lettersAndDigits], 'Rav', 'Please use English letters'],
  ['+919876543210', [mobileNumber], '9876543210', ''],
  ['1800-<5', wholeAmount, '18,005', ''],
  ['1800,<5', wholeAmount, '18,005', ''],
  ['1800.<5', wholeAmount, '18,005', ''],
  ['2000 <5', wholeAmount, '20,005', ''],
  ['1800 5<<', wholeAmount, '1,800', ''],
  ['1800-<', [...decimalNumber, withSuffix('%')], '1800%', ''],
  ['919876543210', [mobileNumber], '9876543210', ''],
])('"%s" is never closed up, whether its keys come alone or as a word', async (keys, inputFormatters, taken, word) => {
  for (const type of [typeKeys, composeWord]) {
    const host = document.createElement('div')
    render(<TextField controller={signal('')} labelText="Field" inputFormatters={inputFormatters} />, host)
    type(host.querySelector('input')!, '|', keys)
    expect(host.querySelector('input')!.value).toBe(taken)
    await vi.waitFor(() => expect(host.querySelector('[role=alert]')?.textContent ?? '').toBe(word))
  }
})

test.each<[string, Formatters, string, string]>([
  ['1,2|34', wholeAmount, '98', '1,29,8|34'],
  ['1234.|5', decimalNumber, '65', '1234.6|5'],
  ['98|10', [mobileNumber], '7654 32', '98765432|10'],
])('in the middle of %o a word is taken like its keys', (before, inputFormatters, keys, taken) => {
  for (const type of [typeKeys, composeWord]) {
    const host = document.createElement('div')
    const controller = signal(before.replace('|', ''))
    render(<TextInput controller={controller} label="Field" inputFormatters={inputFormatters} />, host)
    expect(type(host.querySelector('input')!, before, keys)).toBe(taken)
    expect(controller.value).toBe(taken.replace('|', ''))
  }
})

test('a word that the keyboard still composes is left to it, though the screen has it as it will be', async () => {
  const controller = signal('')
  const host = document.createElement('div')
  render(<TextInput controller={controller} label="IFSC" inputFormatters={[inCapitals]} />, host)
  const field = host.querySelector('input')!
  for (const composed of ['s', 'sb', 'sbi']) {
    field.value = composed
    field.dispatchEvent(new InputEvent('input', { bubbles: true, isComposing: true }))
    await vi.waitFor(() => expect(controller.value).toBe(composed.toUpperCase()))
    expect(field.value).toBe(composed)
  }
  field.dispatchEvent(new CompositionEvent('compositionend', { bubbles: true }))
  expect(field.value).toBe('SBI')
})

test('why an edit was refused stands there until the next key', async () => {
  const host = document.createElement('div')
  render(<TextFieldError controller={signal('')} labelText="Amount" inputFormatters={wholeAmount} />, host)
  const field = host.querySelector('input')!
  const said = () => host.querySelector('[role=alert]')?.textContent
  edit(field, '|', '5000 + 200|')
  await vi.waitFor(() => expect(said()).toBe('Please enter one amount in whole rupees'))
  edit(field, '|', '5200|')
  await vi.waitFor(() => expect(said()).toBeUndefined())
})

test('a word about what was refused ends when he leaves the field, one about what stands there does not', async () => {
  const host = document.createElement('div')
  const draw = (inputFormatters: Formatters) => {
    render(
      <TextField key={inputFormatters} controller={signal('')} labelText="Field" inputFormatters={inputFormatters} />,
      host,
    )
    return host.querySelector('input')!
  }
  const described = (field: Element) => field.getAttribute('aria-describedby')
  document.body.append(host)

  const name = draw([lettersOnly])
  edit(name, '|', '1|')
  edit(name, '|', 'A|')
  await vi.waitFor(() => expect(document.getElementById(described(name)!)?.textContent).toBe('No digits here'))
  name.dispatchEvent(new FocusEvent('blur'))
  await vi.waitFor(() => expect(host.querySelector('[role=alert]')).toBeNull())
  expect(described(name)).toBeNull()

  const weight = draw(wholeNumber)
  edit(weight, '12|', '12-|')
  edit(weight, '12-|', '12-1|')
  weight.dispatchEvent(new FocusEvent('blur'))
  await after(400)
  expect(document.getElementById(described(weight)!)?.textContent).toBe('Please enter one whole number')
  host.remove()
})

test('"%" stays behind the number, and the screen hears the number alone', () => {
  const controller = signal('')
  const onNumberChanged = vi.fn()
  const host = document.createElement('div')
  render(
    <TextFieldError controller={controller} labelText="Commission" suffixText="%" onNumberChanged={onNumberChanged} />,
    host,
  )
  const field = host.querySelector('input')!
  expect(edit(field, '|', '3|')).toBe('3|%')
  expect(edit(field, '3|%', '35|%')).toBe('35|%')
  expect(edit(field, '35%|', '35|')).toBe('35|%')
  expect(onNumberChanged.mock.calls).toEqual([[3], [35], [35]])
})

test.each([
  ['gives its keyboard room to what he drags', 'search', 'list', false],
  ['stays where he scrolls its own text', 'search', 'field', true],
  ['that is no search stays', 'text', 'list', true],
] as const)('a field %s', async (_, inputMode, dragged, staysInFocus) => {
  const host = document.body.appendChild(document.createElement('div'))
  render(<TextInput controller={signal('')} label="Name" inputMode={inputMode} />, host)
  const field = host.querySelector('input')!
  field.focus()
  const target = dragged === 'list' ? host : field
  target.dispatchEvent(new PointerEvent('pointercancel', { bubbles: true }))
  expect(document.activeElement === field).toBe(staysInFocus)
  host.remove()
})
