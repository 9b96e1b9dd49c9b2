import { expect, test, vi } from 'vitest'
import { readOrder } from '../../backend/orders/order'
import { checkCredit } from '../../backend/payments/live-payment'
import { done, type Outcome } from '../../core/outcome'
import { LiveController } from './live-controller'
import { NewPayment } from './new-payment'

vi.mock('../../backend/payments/live-payment', () => ({ checkCredit: vi.fn() }))
vi.mock('../../backend/orders/order-news', () => ({ lookUpOrder: async () => ({ status: 'failed' }) }))

const answer = (isAllowed: boolean) => done({ isAllowed, creditLeft: 9000, reason: '' })

const begin = () => {
  const order = readOrder({ order_id: '7', total_amount: '9000', unsettled_amount: '9000' })
  return new LiveController(new NewPayment({ source: 'order_detail', order }))
}

test.each<[string, Outcome<never> | ReturnType<typeof answer>, way: string, canPay: boolean]>([
  ['is allowed', answer(true), 'credit', true],
  ['is refused', answer(false), 'online', true],
  ['has no answer again', { status: 'failed' }, 'credit', false],
])('credit that he taps after its check has failed is what he pays by, if it %s', async (_, outcome, way, canPay) => {
  const controller = begin()
  controller.way.value = 'online'
  vi.mocked(checkCredit).mockResolvedValueOnce({ status: 'offline' }).mockResolvedValueOnce(outcome)
  await controller.checkCredit()
  controller.chooseCredit()
  expect(controller.canPay.value).toBe(false)
  await vi.waitFor(() => expect(controller.creditCheck.value?.isLoading.value).toBe(false))
  await vi.waitFor(() => expect([controller.way.value, controller.canPay.value]).toEqual([way, canPay]))
})

test('credit that he taps while it is asked about is what he pays by, once it is allowed', async () => {
  const controller = begin()
  vi.mocked(checkCredit).mockClear().mockResolvedValueOnce(answer(true))
  const check = controller.checkCredit()
  controller.chooseCredit()
  expect(controller.canPay.value).toBe(false)
  await check
  expect([controller.way.value, controller.canPay.value]).toEqual(['credit', true])
  expect(checkCredit).toHaveBeenCalledOnce()
})
