import { render } from 'preact'
import { expect, test } from 'vitest'
import { readOrder } from '../../backend/orders/order'
import { ShareDetail } from './share-detail'

test('a shared order shows each side as it is rated in this trade, and nobody as a zero', () => {
  const la = { user_id: '1', la_rating: '4.5', ca_rating: '2.0' }
  const ca = { user_id: '2', la_rating: '3.0', ca_rating: '0.0' }
  const host = document.createElement('div')
  render(<ShareDetail order={readOrder({ la, ca })} />, host)
  const ratings = host.querySelectorAll('[data-testid=tv_rating_value]')
  expect([...ratings].map(({ textContent }) => textContent)).toEqual(['4.5', '--'])
})

test('whoever is sent an order that was called off reads how', () => {
  const host = document.createElement('div')
  const getMark = (status: string) => {
    render(<ShareDetail order={readOrder({ status })} />, host)
    return host.querySelector('[data-testid=order_status]')?.textContent
  }
  expect(['approved', 'rejected', 'cancelled'].map(getMark)).toEqual([undefined, 'ORDER REJECTED', 'CANCELLED'])
})
