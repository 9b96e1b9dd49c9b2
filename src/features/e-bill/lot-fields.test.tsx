import { signal } from '@preact/signals'
import { render } from 'preact'
import { beforeAll, expect, it, vi } from 'vitest'
import { readEZorviDynamicDataModel } from '../../backend/e-bill/e-zorvi-dynamic-data-model'
import { switchLanguage } from '../../texts/localization'
import { LotFields } from './lot-fields'
import { LotForm } from './lot-form'

beforeAll(() => switchLanguage('en'))

function draw() {
  const config = readEZorviDynamicDataModel({ quantity_units: [{ id: 3, value: 'Kg' }] })
  const form = new LotForm(config, signal([]))
  const page = document.createElement('section')
  render(<LotFields form={form} isTentative={false} />, page)
  return { form, page }
}

it('a weight that was cut off at its point says so for as long as it stands there', async () => {
  const { form, page } = draw()
  const said = () => page.querySelector('[role=alert]')?.textContent
  form.texts.weight.value = '12.'
  await vi.waitFor(() => expect(said()).toBe('Please enter one whole number'))
  form.texts.weight.value = '12'
  await vi.waitFor(() => expect(said()).toBeUndefined())
})

it.each([
  ['12.5', '12.', false],
  ['12.05', '12.', false],
  ['12.500', '12.500', false],
  ['12.00', '12', true],
])('of a weight typed as %s he leaves "%s", and its lot can be added: %s', (keys, left, isComplete) => {
  const { form, page } = draw()
  form.texts.packets.value = '1'
  form.texts.rate.value = '25'
  const weight = page.querySelector<HTMLInputElement>('[data-testid=total_weight]')!
  for (const key of keys) {
    weight.setSelectionRange(weight.value.length, weight.value.length)
    weight.dispatchEvent(new InputEvent('beforeinput', { bubbles: true }))
    weight.value += key
    weight.dispatchEvent(new InputEvent('input', { bubbles: true }))
  }
  weight.dispatchEvent(new FocusEvent('blur'))
  expect(form.texts.weight.value).toBe(left)
  expect(form.isComplete.value).toBe(isComplete)
})
