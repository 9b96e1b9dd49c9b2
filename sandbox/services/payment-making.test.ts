// @vitest-environment node
import { expect, test } from 'vitest'
import { createSandbox } from '../server'
import { gatewayKey } from '../settings'

const sandbox = createSandbox()

/** A trader of the app in Hindi. */
async function traderWith(mobile: string, wish: object) {
  const { user_id, token } = await sandbox.call('POST', 'traders', { mobile, ...wish })
  const headers = { authorization: `Token ${token}`, 'x-api-key': gatewayKey }
  const ask = async (request: string, body?: object) => {
    const [method, path] = request.split(' ') as [string, string]
    const init = { method, headers, ...(body && { body: JSON.stringify(body) }) }
    return (await sandbox.fetch(`/services/${path}?lang=hi`, init)).json()
  }
  return { id: user_id as string, ask }
}

test('a payment names the account into which it was paid; a second one is refused in the language of who pays', async () => {
  const buyer = await traderWith('9876543210', { role: 'ca', credit: 100_000 })
  const supplier = await traderWith('9876543211', { role: 'la' })
  const addAccount = async (number: string, bank_ifsc_code: string) => {
    const account = { bank_account_holder_name: 'Asha', bank_account_number: number, bank_ifsc_code }
    return (await supplier.ask(`POST app/account/la/bank/list/add/${supplier.id}`, account)).data.id
  }
  const accounts = [await addAccount('30114250120', 'SBIN0001274'), await addAccount('50114250777', 'HDFC0000139')]
  const pay = {
    credit: async (order_id: string, bank_account: string) =>
      buyer.ask('POST app/order/payment/pay/later/create', { order_id, bank_account, amount: '5000' }),
    online: async (order_id: string, bank_account_id: string) => {
      const wish = { order_id, bank_account_id, amount_paise: '500000' }
      const opened = await buyer.ask('POST app/order/payment/live/initiate', wish)
      if (opened.response_code !== 80) return opened
      const { payment_id, razorpay_order_id } = opened.data
      const paid = await buyer.ask('POST gateway/checkout/pay', { order_id: razorpay_order_id })
      const proof = { razorpay_order_id, razorpay_payment_id: paid.payment_id, razorpay_signature: paid.signature }
      await buyer.ask(`PUT app/order/payment/live/validate/${payment_id}`, proof)
      return opened
    },
  }
  for (const way of [pay.credit, pay.online]) {
    const sides = { ca_id: buyer.id, la_id: supplier.id, creator_role: 'ca' }
    const deal = { commodity: '2', total_amount: '5000', received_date: '2024-03-05' }
    const { order_id } = (await buyer.ask('POST app/v2/order/create/new', { ...sides, ...deal })).data
    const { payment_id } = (await way(order_id, accounts[1])).data
    const query = `{ retrievePayment(payment_id: "${payment_id}") { bank_details { bank_account_number bank_name } } }`
    const { retrievePayment } = (await buyer.ask('POST graphql', { query })).data
    expect(retrievePayment.bank_details).toEqual({ bank_account_number: 'XXXXXXXX0777', bank_name: 'HDFC Bank' })
    expect((await way(order_id, accounts[1])).ui_message).toBe('इस ऑर्डर का अब कुछ बकाया नहीं है')
  }
})
