import { signal } from '@preact/signals'
import { render } from 'preact'
import { expect, test, vi } from 'vitest'
import { TextFieldError } from './text-field-error'
import { amountFilterFormatter, customDecimalFormatter, digitsOnly, type TextFormatter } from './text-formatters'
import { TextInput } from './text-input'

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

const decimals = customDecimalFormatter(2)

test.each<[string, TextFormatter, string, string, string]>([
  ['a digit behind the others', amountFilterFormatter, '123|', '1234|', '1,234|'],
  ['a digit in the middle', amountFilterFormatter, '1,2|34', '1,29|34', '12,9|34'],
  ['a deletion in the middle', amountFilterFormatter, '1,23|4,567', '1,2|4,567', '12|4,567'],
  ['backspace behind a comma', amountFilterFormatter, '1,|234', '1|234', '1|,234'],
  ['a pasted amount', amountFilterFormatter, '|', '12,50,000|', '1,250,000|'],
  ['a paste with paise', amountFilterFormatter, '1,2|34', '1,21,250.50|34', '1,2|34'],
  ['a point behind the rupees', amountFilterFormatter, '1,250|', '1,250.|', '1,250.|'],
  ['paise behind the point', amountFilterFormatter, '1,250.|', '1,250.5|', '1,250.|'],
  ['an amount from a message', amountFilterFormatter, '|', '₹ 5,000|', '5,000|'],
  ['an amount as bills write it', amountFilterFormatter, '|', ' Rs. 1,25,000/- |', '125,000|'],
  ['an amount in Hindi digits', amountFilterFormatter, '1|', '1२५०|', '1,250|'],
  ['a sum', amountFilterFormatter, '1|', '5000 + 200|', '1|'],
  ['two amounts', amountFilterFormatter, '|', '₹ 5000 ₹ 200|', '|'],
  ['two bare amounts', amountFilterFormatter, '|', '5000 200|', '|'],
  ['a letter between digits', digitsOnly, '98|76', '98x|76', '98|76'],
  ['a number in Tamil digits', digitsOnly, '|', '௯௮௭ ௬|', '9876|'],
  ['decimals in full-width digits', decimals, '12.|', '12.５|', '12.5|'],
  ['one decimal too many', decimals, '12.3|4', '12.35|4', '12.3|4'],
  ['a lone point', decimals, '|', '.|', '0.|'],
  ['a number that may stand', decimals, '1|2.34', '15|2.34', '15|2.34'],
])('%s', async (_, formatter, before, after, taken) => {
  const controller = signal(before.replace('|', ''))
  const onChanged = vi.fn()
  const host = document.createElement('div')
  render(<TextInput controller={controller} label="Amount" inputFormatters={[formatter]} onChanged={onChanged} />, host)
  expect(edit(host.querySelector('input')!, before, after)).toBe(taken)
  expect(controller.value).toBe(taken.replace('|', ''))
  expect(onChanged).toHaveBeenCalledExactlyOnceWith(controller.value)
})

test('what is refused is said in a word until something is taken', async () => {
  const host = document.createElement('div')
  render(
    <TextFieldError
      controller={signal('')}
      labelText="Amount"
      inputFormatters={[amountFilterFormatter]}
      refusedError="Whole rupees"
    />,
    host,
  )
  const field = host.querySelector('input')!
  const said = () => host.querySelector('[role=alert]')?.textContent
  edit(field, '|', '5000 + 200|')
  await vi.waitFor(() => expect(said()).toBe('Whole rupees'))
  edit(field, '|', '5200|')
  await vi.waitFor(() => expect(said()).toBeUndefined())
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
