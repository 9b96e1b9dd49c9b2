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
  ['a letter between digits', digitsOnly, '98|76', '98x|76', '98|76'],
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
