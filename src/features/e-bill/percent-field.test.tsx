import { signal } from '@preact/signals'
import { render } from 'preact'
import { expect, it } from 'vitest'
import { readEZorviDynamicDataModel } from '../../backend/e-bill/e-zorvi-dynamic-data-model'
import { PercentField } from './percent-field'

const config = readEZorviDynamicDataModel({})

/** Each edit is the whole text as the browser has it, with "|" for the caret. */
function type(initial: string, edits: string[]) {
  const page = document.createElement('section')
  const controller = signal(initial)
  render(<PercentField controller={controller} config={config} suffixText="%" enterKeyHint="done" />, page)
  const field = page.querySelector('input')!
  for (const edit of edits) {
    field.value = edit.replace('|', '')
    field.setSelectionRange(edit.indexOf('|'), edit.indexOf('|'))
    field.dispatchEvent(new Event('input'))
  }
  return controller.value
}

it.each([
  ['0.0%', ['0.05|%'], '5%'],
  ['0.0%', ['5|0.0%'], '5%'],
  ['0.0%', ['0.0|', '0.0%5|'], '5%'],
  ['0.0%', ['0.|%', '0.0|%', '0.05|%'], '0.05%'],
  ['2.5%', ['2.55|%'], '2.55%'],
  ['2.55%', ['2.555|%'], '2.55%'],
  ['2.5%', ['2.5.|%'], '2.5%'],
  ['2.5%', ['|'], '%'],
])('"%s" becomes with %j "%s"', (initial, edits, expected) => {
  expect(type(initial, edits)).toBe(expected)
})
