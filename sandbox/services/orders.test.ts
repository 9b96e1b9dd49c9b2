// @vitest-environment node
import { expect, test } from 'vitest'
import { createSandbox } from '../server'

test('what one trader records the other sees, until he rejects it', async () => {
  const sandbox = createSandbox()
  const traderWith = async (mobile: string, role: string) => {
    const call = async (method: string, path: string, body?: object, headers = {}) => {
      const response = await sandbox.fetch(path, { method, headers, body: body && JSON.stringify(body) })
      return JSON.parse(await response.text())
    }
    const { user_id, token } = await call('POST', '/sandbox/traders', { mobile, role })
    const ask = (request: string, body?: object) => {
      const [method, path] = request.split(' ') as [string, string]
      return call(method, `/services/app${path}`, body, { authorization: `Token ${token}` })
    }
    return { id: user_id as string, ask }
  }
  const buyer = await traderWith('9876543210', 'ca')
  const supplier = await traderWith('9876543211', 'la')
  const stranger = await traderWith('9876543212', 'la')

  const order = { ca_id: buyer.id, la_id: supplier.id, creator_role: 'ca', commodity: '2', total_amount: '125000' }
  const create = (changes: object) => buyer.ask('POST /v2/order/create/new?source=home', { ...order, ...changes })
  expect((await create({ dispatch_date: '2024-03-05' })).response_code).not.toBe(80)
  const { order_id } = (await create({ received_date: '2024-03-05' })).data
  const image = { orderId: order_id, image_id: 'one', url: '/slip.jpg', index: 0 }
  await buyer.ask(`PUT /order/append/images/${order_id}`, { images: [image] })

  const seen = (await supplier.ask(`GET /order/details/${order_id}`)).data
  expect(seen).toMatchObject({
    received_date: '2024-03-05',
    unsettled_amount: '125000',
    images: [{ image_id: 'one', creator_id: buyer.id }],
    rejection_type: 'rejected',
  })
  expect((await stranger.ask(`GET /order/details/${order_id}`)).response_code).toBe(90)

  const takeBack = (status: string) => supplier.ask(`PUT /v2/order/cancel/order/${order_id}`, { status })
  expect((await takeBack('cancelled')).response_code).not.toBe(80)
  expect((await takeBack('rejected')).response_code).toBe(80)
  expect((await buyer.ask(`GET /order/details/${order_id}`)).data).toMatchObject({
    status: 'rejected',
    unsettled_amount: '0',
    payment_status: '',
    is_paid: false,
    rejection_allowed: false,
  })
})
