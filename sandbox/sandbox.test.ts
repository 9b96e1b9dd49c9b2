// @vitest-environment node
import { get } from 'node:http'
import { expect, test } from 'vitest'
import type { JsonMap } from '../src/core/json-readers'
import { createSandbox, startSandbox } from './server'
import { gatewayKey } from './settings'

type Headers = Record<string, string>

/**
 * Gives a test its own sandbox, with its own world and traffic, so nothing that one test sets up
 * is seen by another. Requests go straight to the sandbox's fetch and need no port.
 */
function openSandbox() {
  const sandbox = createSandbox()
  const ask = async (request: string, body?: object, headers: Headers = {}) => {
    // Splits at the space, so 'PUT /a/b' becomes method and path; a path that itself contains a
    // space would be cut short.
    const [method, path] = request.split(' ') as [string, string]
    const response = await sandbox.fetch(path, { method, headers, body: body && JSON.stringify(body) })
    // An answer without a body, such as a 204, is read as an empty object, because JSON.parse
    // throws on an empty text.
    return { status: response.status, reply: JSON.parse((await response.text()) || '{}') }
  }
  // The token comes back ready as a header, so a test can spread it into a request or leave it
  // out.
  const newTrader = async (details: object) => {
    const { reply } = await ask('POST /sandbox/traders', details)
    return { id: reply.user_id as string, headers: { authorization: `Token ${reply.token}` } }
  }
  return { ask, newTrader }
}

test('a new number signs in with the code that its phone receives, once, and registers', async () => {
  const { ask } = openSandbox()
  const phone = { 'device-id': 'phone-1' }
  const mobile_number = '9876543210'
  await ask('POST /services/app/account/create_otp', { mobile_number, sign: 'aBcDeF' }, phone)
  const { text } = (await ask('GET /services/providers/sms?device=phone-1')).reply
  const { code } = (await ask(`GET /sandbox/codes/${mobile_number}`)).reply
  // The text must begin with the code and end, after an empty line, with the sign that was sent
  // along; the s flag lets the middle run across line breaks.
  expect(text).toMatch(new RegExp(`^${code} .*\\n\\naBcDeF$`, 's'))

  const signIn = (otp: string) => ask('POST /services/app/account/verify_otp', { mobile_number, otp }, phone)
  // A wrong guess must not use the code up, since the right one is expected to work straight
  // afterwards.
  expect((await signIn('wrong')).reply.response_code).not.toBe(80)
  const user = (await signIn(code)).reply.data
  expect(user).toMatchObject({ username: mobile_number, is_registered: false, user_filled_steps: [] })
  // The second use of the right code fails because the first sign-in has used it up.
  expect((await signIn(code)).reply.response_code).not.toBe(80)

  const headers = { authorization: `Token ${user.auth_token}` }
  // These fields cover the steps that registration needs, so one request is enough to turn
  // is_registered to true. The district goes in as an id and comes back as a name.
  const form = {
    first_name: 'Asha',
    business_name: 'Asha Traders',
    business_items: [2],
    role: 'la',
    district_id: '102',
  }
  const saved = (await ask('PUT /services/app/account/user/form', form, headers)).reply.data
  expect(saved).toMatchObject({ is_registered: true, location_district: 'Nashik' })
})

test('only the token says who asks', async () => {
  const { ask, newTrader } = openSandbox()
  const one = await newTrader({ mobile: '9876543210' })
  const other = await newTrader({ mobile: '9876543211' })
  const stale = { authorization: 'Token nobody' }
  const edit = (user_id: string) => ({ user_id, first_name: 'Changed' })
  const graph = { query: '{ getOrderConfig(role: ca) { unsettled_order_count } }' }
  const key = { 'x-api-key': gatewayKey }
  // Naming another trader's id gives 403, naming one's own passes. The global configuration needs
  // no token, yet a token that nobody holds is still 401. The graph needs both headers: 403
  // without the key, 401 with the key but no token.
  const cases: [request: string, body: object | undefined, headers: Headers, status: number][] = [
    ['PUT /services/app/account/profile/edit', edit(other.id), one.headers, 403],
    ['PUT /services/app/account/profile/edit', edit(one.id), one.headers, 200],
    ['GET /services/app/account/app/config', undefined, stale, 401],
    ['GET /services/app/account/app/config', undefined, {}, 401],
    ['GET /services/app/account/global/app/config', undefined, stale, 401],
    ['GET /services/app/account/global/app/config', undefined, {}, 200],
    ['POST /services/graphql', graph, one.headers, 403],
    ['POST /services/graphql', graph, key, 401],
    ['POST /services/graphql', graph, { ...key, ...one.headers }, 200],
    ['POST /services/providers/push/subscribe', { device: 'phone-1', topic: other.id }, one.headers, 403],
    ['POST /services/providers/push/subscribe', { device: 'phone-1', topic: one.id }, one.headers, 204],
  ]
  // Request and headers stand on both sides of the comparison only so that a failure shows which
  // case broke.
  for (const [request, body, headers, status] of cases)
    expect([request, headers, (await ask(request, body, headers)).status]).toEqual([request, headers, status])
})

test('a trader changes his profile and empties nothing; in a new role he begins without orders', async () => {
  const { ask, newTrader } = openSandbox()
  const { headers } = await newTrader({ mobile: '9876543210', role: 'ca', orders: 2 })
  const edit = async (change: object) =>
    (await ask('PUT /services/app/account/profile/edit', change, headers)).reply.response_code
  // A name made of a blank counts as empty too. Each of these must be refused with 81, the code
  // that refused() gives by default.
  const empty = [{ first_name: ' ' }, { district_id: '' }, { business_items: [] }]
  for (const change of empty) expect([change, await edit(change)]).toEqual([change, 81])

  const read = async () => (await ask('GET /services/app/account/self/profile/details', undefined, headers)).reply.data
  expect(await read()).toMatchObject({ order_count: 2, party_count: 1 })
  expect(await edit({ first_name: 'Asha', role: 'la' })).toBe(80)
  // The new name is kept, but the counts drop from 2 and 1 to 0: orders made in the role ca are
  // not counted for him in the role la.
  expect(await read()).toMatchObject({ first_name: 'Asha', order_count: 0, party_count: 0 })
})

test('changes of a trader are merged into his documents at every depth', async () => {
  const { ask, newTrader } = openSandbox()
  const { headers } = await newTrader({ mobile: '9876543210' })
  const change = (changes: JsonMap) => ask('PATCH /sandbox/traders/9876543210', changes)
  await change({ configuration: { faqs_setting: { is_new: true }, feedback_tags: ['One'] } })
  // This second change names other keys than the first, which must survive it.
  await change({ configuration: { pdf_size_limit: 9 }, profile: { kyc_status: 'success' } })
  const configuration = (await ask('GET /services/app/account/app/config', undefined, headers)).reply.data
  // Three sources meet here: is_visible and max_images_instance are defaults, is_new and the tags
  // come from the first change, and 9 from the second. Objects are merged key by key, but a list
  // is replaced whole: the default tags give way to the single new one.
  expect(configuration).toMatchObject({
    faqs_setting: { is_visible: true, is_new: true },
    feedback_tags: ['One'],
    pdf_size_limit: 9,
    max_images_instance: 8,
  })
  const home = (await ask('GET /services/biz/app-api-gateway/homeconfig', undefined, headers)).reply.data
  expect(home.profile.kyc_status).toBe('success')
})

test('answers name whole addresses when asked to, and know them when they come back', async () => {
  const { ask, newTrader } = openSandbox()
  const { headers } = await newTrader({ mobile: '9876543210', orders: 1 })
  const origin = 'https://zorvi.example'
  const graph = { query: '{ getAllOrders(role: ca) { results { order_id } } }' }
  const orders = await ask('POST /services/graphql', graph, { ...headers, 'x-api-key': gatewayKey })
  const id = orders.reply.data.getAllOrders.results[0].order_id
  // The address serves as image_id and as url, so both carry the origin on their way in.
  const append = (url: string) =>
    ask(`PUT /services/app/order/append/images/${id}`, { images: [{ image_id: url, url }] }, headers)
  const read = async () => (await ask(`GET /services/app/order/details/${id}`, undefined, headers)).reply.data

  await ask('PUT /sandbox/address-origin', { origin })
  await append(`${origin}/services/store/one.png`)
  // Pictures of the sandbox's own and the image just added must both come back with the origin in
  // front.
  expect(await read()).toMatchObject({
    commodity: { url: expect.stringMatching(`^${origin}/pages/pictures/`) },
    images: [{ url: `${origin}/services/store/one.png` }],
  })
  // The same image now reads as a bare path, so an address that came in whole isn't bound to the
  // origin it was sent with.
  await ask('PUT /sandbox/address-origin', { origin: '' })
  expect(await read()).toMatchObject({ images: [{ url: '/services/store/one.png' }] })
})

test('a rule delays, refuses, changes or holds an answer, as often as it says', async () => {
  const { ask, newTrader } = openSandbox()
  const { headers } = await newTrader({ mobile: '9876543210' })
  // Rules apply to the APP service unless the test names another, and the id is needed to take a
  // rule away again.
  const addRule = async (rule: object) => (await ask('POST /sandbox/rules', { service: 'APP', ...rule })).reply.id
  const rename = (first_name: string) => ask('PUT /services/app/account/profile/edit', { first_name }, headers)
  const name = async () =>
    (await ask('GET /services/app/account/self/profile/details', undefined, headers)).reply.data.first_name

  // The star stands for the profile part of the path. The rule answers instead of the service,
  // which is why the name afterwards is not the refused one. With times at 1 it is spent after
  // this request and doesn't touch the next.
  await addRule({ method: 'PUT', path: '/account/*/edit', times: 1, status: 500 })
  expect((await rename('Refused')).status).toBe(500)
  expect(await name()).not.toBe('Refused')

  // The reply is merged into the real answer rather than replacing it: first_name is the rule's,
  // while username still comes from the service.
  await addRule({ path: '/account/profile/edit', times: 1, delay: 60, reply: { data: { first_name: 'Other' } } })
  const start = performance.now()
  expect((await rename('Delayed')).reply.data).toMatchObject({ first_name: 'Other', username: '9876543210' })
  // The limit is a little under the delay of 60, as a timer and this clock may differ by a
  // fraction.
  expect(performance.now() - start).toBeGreaterThan(55)

  const id = await addRule({ method: 'PUT', hold: true })
  let isAnswered = false
  // Not awaited here: the answer comes only once the rule is gone, so waiting now would block the
  // test before it could delete the rule.
  const held = rename('Held').then(() => {
    isAnswered = true
  })
  // The new name shows that the work is done while its answer is held back. Reading it isn't held,
  // because the rule is for PUT alone.
  await expect.poll(name).toBe('Held')
  expect(isAnswered).toBe(false)
  await ask(`DELETE /sandbox/rules/${id}`)
  // Lets the test finish only when the deleted rule has really released the answer.
  await held
})

test('a lost answer leaves the work done and the caller without a word', async () => {
  // Port 0 takes a free one, so runs don't collide, and the silent print keeps the codes out of
  // the test's output. A real connection is needed here to see it break.
  const { port, close } = await startSandbox({ port: 0, print: () => {} })
  const call = (method: string, path: string, body?: object) =>
    fetch(`http://127.0.0.1:${port}${path}`, { method, body: body && JSON.stringify(body) })
  try {
    await call('POST', '/sandbox/rules', { service: 'APP', lost: true })
    // The break may show in the fetch or only while the body is read, so the reading belongs to
    // the promise that must fail.
    await expect(
      call('POST', '/services/app/account/create_otp', { mobile_number: '9876543210' }).then((reply) => reply.text()),
    ).rejects.toThrow()
    // A code exists, so the request was carried out before its answer was lost.
    expect((await (await call('GET', '/sandbox/codes/9876543210')).json()).code).toMatch(/^\d{6}$/)
    // Status 0 marks the request that got no answer. The calls below /sandbox are missing from
    // this list, because only /services is watched.
    expect(await (await call('GET', '/sandbox/requests')).json()).toMatchObject([{ n: 1, status: 0 }])
  } finally {
    // Closes the server even when an expectation fails, so that no open port outlives the test.
    await close()
  }
})

test('nobody reads the one-time codes from elsewhere, nor through a proxy', async () => {
  const { port, close } = await startSandbox({ port: 0, print: () => {} })
  const statusFor = (headers: Headers) =>
    new Promise((resolve, refuse) => {
      const path = '/sandbox/codes/9876543210'
      // The body isn't wanted, but it must be drained to free the connection; resume() does that
      // and returns the reply.
      get({ port, path, headers }, (reply) => resolve(reply.resume().statusCode)).on('error', refuse)
    })
  // Every request here comes from this machine, so the headers alone decide. A local host passes
  // with whatever port, but a name that merely begins with localhost doesn't. A single forwarding
  // header is enough for a 403.
  const cases: [headers: Headers, status: number][] = [
    [{}, 200],
    [{ host: 'localhost:4000' }, 200],
    [{ host: '127.0.0.1:9' }, 200],
    [{ host: '[::1]:4000' }, 200],
    [{ host: 'zorvi.example' }, 403],
    [{ host: 'localhost.zorvi.example' }, 403],
    [{ 'X-Forwarded-For': '203.0.113.7' }, 403],
    [{ 'x-forwarded-host': 'zorvi.example' }, 403],
    [{ forwarded: 'for=203.0.113.7' }, 403],
    [{ 'x-real-ip': '203.0.113.7' }, 403],
    [{ via: '1.1 proxy' }, 403],
  ]
  try {
    for (const [headers, status] of cases) expect([headers, await statusFor(headers)]).toEqual([headers, status])
  } finally {
    await close()
  }
})
