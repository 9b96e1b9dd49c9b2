// @vitest-environment node
import { expect, test } from 'vitest'
import { createSandbox } from '../server'

const sandbox = createSandbox()

async function call(method: string, path: string, body?: object, headers = {}) {
  const response = await sandbox.fetch(path, { method, headers, body: body && JSON.stringify(body) })
  return JSON.parse(await response.text())
}

async function traderWith(mobile: string, role: 'ca' | 'la') {
  const { user_id, token } = await call('POST', '/sandbox/traders', { mobile, role })
  const headers = { authorization: `Token ${token}` }
  const at = (service: string) => (request: string, body?: object) => {
    const [method, path] = request.split(' ') as [string, string]
    return call(method, `/services/${service}${path}`, body, headers)
  }
  return { id: user_id as string, headers, feed: at(`ds-feed/prod/${user_id}`), app: at('app') }
}

const offer = {
  commodity_name: 'Dragon fruit',
  commodity_id: '',
  contact_name: 'Asha',
  contact_organisation: 'Asha Farms',
  contact_phonenumber: '9812345678',
  commodity_quantity_id: '',
  commodity_quantity_value: '',
  district_id: '102',
  min_price: '120.5',
  max_price: '',
  rate_range_id: '3',
  images: ['/one.jpg'],
}

test('what one trader publishes the other finds, calls about and sees in his list', async () => {
  const supplier = await traderWith('9876543210', 'la')
  const buyer = await traderWith('9876543211', 'ca')
  expect((await buyer.feed('POST /supply', offer)).response_code).toBe(81)
  expect((await supplier.feed('POST /supply', { ...offer, contact_phonenumber: '98-12' })).response_code).toBe(81)
  expect((await supplier.feed('POST /supply', offer)).response_code).toBe(80)

  const { count, results } = (await buyer.feed('GET /supply?page=1&search_value=dragon')).data
  const [post] = results
  expect(count).toBe(1)
  expect(post).toMatchObject({ min_price: 120.5, images: ['/one.jpg'], user_data: { user_id: supplier.id } })
  expect((await supplier.feed('GET /supply?page=1&search_value=dragon')).data.count).toBe(0)

  const initiate = { from: '9876543211', to: offer.contact_phonenumber, source: 'ds_feed' }
  expect((await buyer.app('POST /v2/account/callRecording/initiate', initiate)).response_code).toBe(80)
  await buyer.feed('POST /contacted', { post_id: post.u_id })
  expect((await buyer.feed('GET /contacted/merged?page=1')).data.results).toMatchObject([{ u_id: post.u_id }])
  expect((await buyer.feed('GET /config')).data).toMatchObject({ contacted_count: 1, posts_count: 0 })
  expect((await supplier.feed('GET /config')).data).toMatchObject({ contacted_count: 0, posts_count: 1 })
})

test('nobody reads or writes under the id of another', async () => {
  const one = await traderWith('9876543212', 'la')
  const other = await traderWith('9876543213', 'la')
  const status = async (path: string, method = 'GET') =>
    (await sandbox.fetch(path, { method, headers: one.headers })).status
  expect(await status(`/services/ds-feed/prod/${one.id}/post/all`)).toBe(200)
  expect(await status(`/services/ds-feed/prod/${other.id}/post/all`)).toBe(403)
  expect(await status(`/services/biz/logmanager/audit/ds-feed?user_id=${other.id}`, 'POST')).toBe(403)
})

test('an order on a managed client’s post keeps its terms, and has no highest amount', async () => {
  const supplier = await traderWith('9876543214', 'la')
  const posts = (await supplier.feed('GET /demand/merged?page=1&limit=200')).data.results as Record<string, string>[]
  const post = posts.find(({ is_mq }) => is_mq)!
  const owner = post.user_data as unknown as { user_id: string }
  const order = {
    ca_id: owner.user_id,
    la_id: supplier.id,
    creator_role: 'la',
    commodity: post.commodity_id,
    dispatch_date: '2026-03-05',
    total_amount: '25000000',
    images: ['/slip.jpg'],
    quantity: 20.5,
    quantity_unit: '1',
    buying_rate: 2450,
    buying_rate_unit: '2',
  }
  const create = (changes: object) => supplier.app('POST /v2/order/create/new?source=dsfeed', { ...order, ...changes })
  expect((await create({})).response_code).toBe(81)
  const { order_id } = (await create({ post_id: post.u_id })).data
  expect((await supplier.app(`GET /order/details/${order_id}`)).data).toMatchObject({
    is_mq: true,
    post_id: post.u_id,
    feed_html_data: post.html_data,
    quantity: '20.5',
    quantity_unit: '1',
    buying_rate: '2450',
    images: [{ url: '/slip.jpg' }],
  })
})
