/*
 * Plays edits into a real input element and checks the text that ends up in the signal, then the
 * message for a percentage above the limit. The edits of a case build on each other within one
 * field.
 */
import { signal } from '@preact/signals'
import { render } from 'preact'
import { expect, it, vi } from 'vitest'
import { readEZorviDynamicDataModel } from '../../backend/e-bill/e-zorvi-dynamic-data-model'
import { switchLanguage } from '../../texts/localization'
import { PercentField } from './percent-field'

const page = document.createElement('section')

/** Each edit is the whole text as the browser has it, with "|" for the caret. */
function type(initial: string, edits: string[], config = readEZorviDynamicDataModel({})) {
  // Unmounts the field of the case before. Otherwise Preact would keep the component, and with it
  // the note that its "0.0" was already touched.
  render(null, page)
  const controller = signal(initial)
  render(<PercentField controller={controller} config={config} suffixText="%" enterKeyHint="done" />, page)
  const field = page.querySelector('input')!
  for (const edit of edits) {
    // Sent while the field still holds the old text, in the order of a browser: beforeinput, the
    // change, input.
    field.dispatchEvent(new Event('beforeinput'))
    field.value = edit.replace('|', '')
    field.setSelectionRange(edit.indexOf('|'), edit.indexOf('|'))
    field.dispatchEvent(new Event('input'))
  }
  return controller.value
}

// In the first case "0.05" is one character longer than "0.0", so only the 5 before the caret
// stays. In the fourth, deleting a character first uses up that rule, and 0.05 can be typed.
it.each([
  ['0.0%', ['0.05|%'], '5%'],
  ['0.0%', ['5|0.0%'], '5%'],
  ['0.0%', ['0.0|', '0.0%5|'], '5%'],
  ['0.0%', ['0.|%', '0.0|%', '0.05|%'], '0.05%'],
  ['2.5%', ['2.55|%'], '2.55%'],
  ['2.55%', ['2.555|%'], '2.55%'],
  ['2.5%', ['2.5.|%'], '2.5%'],
  ['2.5%', ['|'], '%'],
  ['0.0%', ['0.01|%', '1,|%', '1,5|%'], '1,5%'],
])('"%s" becomes with %j "%s"', (initial, edits, expected) => {
  expect(type(initial, edits)).toBe(expected)
})

// The row with 0 shows that a limit of zero is a limit, not the lack of one.
it.each([
  [10.5, '10.55|%', 'Maximum: 10.5%'],
  [0, '2.5|%', 'Maximum: 0%'],
])('of at most %s per cent, "%s" is too much', async (max_commission_perc, edit, message) => {
  await switchLanguage('en')
  type('1.0%', [edit], readEZorviDynamicDataModel({ max_commission_perc }))
  await vi.waitFor(() => expect(page.textContent).toContain(message))
})
