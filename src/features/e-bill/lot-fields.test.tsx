import { signal } from '@preact/signals'
import { render } from 'preact'
import { expect, it, vi } from 'vitest'
import { readEZorviDynamicDataModel } from '../../backend/e-bill/e-zorvi-dynamic-data-model'
import { switchLanguage } from '../../texts/localization'
import { LotFields } from './lot-fields'
import { LotForm } from './lot-form'

it('a weight that was cut off at its point says so for as long as it stands there', async () => {
  await switchLanguage('en')
  const config = readEZorviDynamicDataModel({ quantity_units: [{ id: 3, value: 'Kg' }] })
  const form = new LotForm(config, signal([]))
  const page = document.createElement('section')
  render(<LotFields form={form} isTentative={false} />, page)
  const said = () => page.querySelector('[role=alert]')?.textContent
  form.texts.weight.value = '12.'
  await vi.waitFor(() => expect(said()).toBe('Please enter one whole number'))
  form.texts.weight.value = '12'
  await vi.waitFor(() => expect(said()).toBeUndefined())
})
