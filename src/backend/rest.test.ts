/*
 * Drives the REST and GraphQL callers with a stubbed `fetch` and checks what outcome each reply,
 * error or silence turns into. A test first says what the stub answers, then makes the call, then
 * looks at the outcome and often at what was sent. Preferences, the connection flag, the session
 * and `localStorage` are shared by the whole module graph, so they are set anew before each test.
 * Tests about deadlines run on a fake clock, which has to be in place before the request starts.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { encipheredGatewayKey } from '../../sandbox/settings'
import { AppPreferences } from '../core/app-preferences'
import { holdBack } from '../core/back-hold'
import { isOnline } from '../core/connection'
import { type CrashRecord, crashLog, receiveCrashRecords } from '../core/crash-records'
import { readDocument } from '../core/document-store'
import type { JsonMap } from '../core/json-readers'
import { rememberKeyed } from '../core/once/keyed-services'
import { done } from '../core/outcome'
import { logOutUser, renewSession, signedOut } from '../core/session'
import { listResult, mutationResult, queryResult } from './graphql-client'
import { createOTP, verifyNumber } from './rest-client/account'
import { getHomeDocument, getUserConfig } from './rest-client/configuration'
import { cancelOrder, createOrder, getOrderDetail } from './rest-client/orders'
import { checkPayViaCredit } from './rest-client/payments'
import { createReferral, getReferralSteps, getReferredTraders } from './rest-client/referral'

/**
 * A string goes out as it stands, so that a test can send a web page or half a JSON text. The body
 * of a `Response` can be read only once, so a test with several requests needs a new one for each.
 */
const answer = (reply: unknown, status = 200) =>
  new Response(typeof reply === 'string' ? reply : JSON.stringify(reply), { status })

/**
 * Stubbed once for all tests; `mockReset` later takes away the answers and the counted calls, but
 * leaves the stub in place.
 */
const server = vi.fn<(url: string, request: RequestInit & { headers: Record<string, string> }) => Promise<Response>>()
vi.stubGlobal('fetch', server)

/** Holds back the next answer until it is given. */
function holdAnswer() {
  // The executor of a promise runs at once, so `give` is set before the function that uses it is
  // returned.
  let give: (response: Response) => void
  server.mockReturnValueOnce(new Promise((resolve) => (give = resolve)))
  return (reply: unknown, status?: number) => give(answer(reply, status))
}
/**
 * A request reaches `fetch` only some promises after the call, so this waits for it. The count
 * runs over the whole test, not from the last check.
 */
const untilAsked = (times = 1) => vi.waitFor(() => expect(server).toHaveBeenCalledTimes(times))

beforeEach(() => {
  // Some tests end with an emptied token or a logged-out trader, so each one starts from a stored
  // state, session and token of its own.
  localStorage.clear()
  renewSession()
  Object.assign(AppPreferences, { apiToken: 'token-1', userId: '42', isUserRegistered: true, userRole: 'ca' })
  isOnline.value = true
  server.mockReset()
})
// Gives the real clock back even where a test fails before its own call to do so.
afterEach(() => vi.useRealTimers())

test('what broke off when the phone went to another network is asked for once more', async () => {
  vi.useFakeTimers()
  const requests: unknown[] = []
  // Only the first request fails. The `HEAD` that follows and the repeated `GET` both get the good
  // reply.
  server.mockImplementation(async (_, { method }) => {
    requests.push(method)
    if (requests.length === 1) throw new TypeError('Failed to fetch')
    return answer({ response_code: 80, data: { order_id: 'ZO7' } })
  })
  expect(await getOrderDetail(7)).toMatchObject({ status: 'done', value: { orderId: 'ZO7' } })
  // The `GET` breaks off, a `HEAD` finds out whether there is a connection, and only then is the
  // `GET` repeated.
  expect(requests).toEqual(['GET', 'HEAD', 'GET'])
  // Whoever asks within a second is told the same of the connection.
  vi.advanceTimersByTime(1000)
  vi.useRealTimers()
})

test('a request says who asks, from where and in which language', async () => {
  server.mockResolvedValue(answer({ response_code: 80 }))
  Object.assign(AppPreferences, { languageCode: 'ta', deviceName: 'मेरा फ़ोन' })
  await createOrder({ total_amount: '12.50' }, 'home')
  const [url, { method, headers, body }] = server.mock.calls[0]!
  // The pattern is anchored at both ends, so it also holds the order: the caller's own `source`
  // first, then what `queryText` adds. `role` is there because the trader is registered and has a
  // role.
  expect(url).toMatch(
    /^\/services\/app\/v2\/order\/create\/new\?source=home&lang=ta&version=[\d.]+&v_code=\d+&role=ca$/,
  )
  expect([method, body]).toEqual(['POST', '{"total_amount":"12.50"}'])
  // A header can't carry Devanagari letters, so the device name has to be percent-encoded.
  expect(headers).toMatchObject({
    authorization: 'Token token-1',
    user_id: '42',
    lang: 'ta',
    'device-name': encodeURIComponent('मेरा फ़ोन'),
    'device-size': expect.stringMatching(/^Size\(\d+\.\d, \d+\.\d\)$/),
  })
  expect(headers).not.toHaveProperty('api_key')
})

test('an id stays one segment of its path', async () => {
  server.mockImplementation(async () => answer({ response_code: 80 }))
  // The slashes become `%2F`, `?` becomes `%3F` and `#` becomes `%23`, so nothing in the id can
  // start a new segment, a query or a fragment.
  await getOrderDetail('../bank/delete/7?x=#')
  expect(server.mock.calls[0]![0]).toContain('/order/details/..%2Fbank%2Fdelete%2F7%3Fx%3D%23?lang=')
  // Encoding leaves dots as they are and an empty text empty, so these three can't be made into a
  // segment. `segment` throws, the endpoint turns that into `failed`, and the count below stays at
  // the one earlier request.
  for (const id of ['', '.', '..']) expect(await getOrderDetail(id)).toMatchObject({ status: 'failed' })
  expect(server).toHaveBeenCalledTimes(1)
})

const order = { id: 7, order_id: 'ZO7' }

// Each row holds a name, a call, the reply and the part of the outcome that matters. Whether a
// code means success depends on the call: 90 refuses an order's details but is fine for a payment
// by credit. The referral service says yes with 1 or "True", and its own `success: 0` outweighs a
// `response_code` of 80. A null among the rows is dropped, whereas null in place of the whole data
// is a failure.
test.each([
  ['yes', getOrderDetail, { response_code: 80, data: order }, { status: 'done', value: { orderNumber: 7 } }],
  [
    'no, with its reason',
    getOrderDetail,
    { response_code: 90, ui_message: 'Not yours', data: order },
    { status: 'refused', code: 90, message: 'Not yours', data: order },
  ],
  ['a further code of success', () => checkPayViaCredit(7, '10'), { response_code: 90 }, { status: 'done', value: {} }],
  [
    'yes from the referral service',
    getReferredTraders,
    { result: { success: 1, data: [{ name: 'Asha' }, null] } },
    { status: 'done', value: [{ name: 'Asha' }] },
  ],
  [
    'yes from the referral service in other words',
    getReferralSteps,
    { result: { success: 'True', data: { headline: 'Invite' } } },
    { status: 'done', value: { headline: 'Invite' } },
  ],
  [
    'no from the referral service',
    getReferralSteps,
    { response_code: 80, result: { success: 0, message: 'Closed' } },
    { status: 'refused', message: 'Closed' },
  ],
  [
    'yes from the referral service, and no amounts',
    getReferralSteps,
    { result: { success: 1, data: null } },
    { status: 'failed' },
  ],
  ['an invitation is taken, without a word of it', createReferral, { result: { success: 1 } }, { status: 'done' }],
  [
    'home cards without a code',
    getHomeDocument,
    { data: { cards: [{ card_type: 7 }] } },
    { status: 'done', value: { cards: [{ card_type: 7 }] } },
  ],
  ['a list where an object belongs', getOrderDetail, { response_code: 80, data: [] }, { status: 'failed' }],
  ['a web page', getOrderDetail, '<html>', { status: 'failed' }],
] as const)('the envelope: %s', async (_, call, reply, outcome) => {
  server.mockResolvedValue(answer(reply))
  // The calls take different arguments, and `never` fits them all; those that need none ignore the
  // 7.
  expect(await call(7 as never)).toMatchObject(outcome)
})

/**
 * One call of each kind, two that read and two that change something, since the same trouble ends
 * differently for them.
 */
const send = {
  GET: () => getOrderDetail(7),
  POST: () => createOrder({}, 'home'),
  query: () => queryResult('\n query { getAllOrders }'),
  mutation: () => mutationResult('mutation { createOrder }'),
}
const lost = async () => {
  throw new TypeError('Failed to fetch')
}
/**
 * The flag falls before the request breaks off, so the caller already finds the phone offline when
 * it handles the error.
 */
const lostWithTheNetwork = () => {
  isOnline.value = false
  return lost()
}

// Reading can simply be done again, so it ends as `offline` or `failed`. A change may have been
// carried out although no usable answer came, and is `unanswered` after a lost connection, a 504,
// a 409 or a cut-off body. A plain 500 counts as an answer, and is `failed` for all four.
test.each([
  ['the connection is lost', lost, { GET: 'offline', POST: 'unanswered', query: 'offline', mutation: 'unanswered' }],
  [
    'the phone goes offline meanwhile',
    lostWithTheNetwork,
    { GET: 'offline', POST: 'unanswered', query: 'offline', mutation: 'unanswered' },
  ],
  [
    'the server fails',
    async () => answer({ response_code: 80, data: {} }, 500),
    { GET: 'failed', POST: 'failed', query: 'failed', mutation: 'failed' },
  ],
  [
    'a gateway gives up on the server',
    async () => answer('', 504),
    { GET: 'failed', POST: 'unanswered', query: 'failed', mutation: 'unanswered' },
  ],
  [
    'the same is being worked on',
    async () => answer('', 409),
    { GET: 'failed', POST: 'unanswered', query: 'failed', mutation: 'unanswered' },
  ],
  [
    'the answer is cut off',
    async () => answer('{"response_co'),
    { GET: 'failed', POST: 'unanswered', query: 'failed', mutation: 'unanswered' },
  ],
] as const)('when %s', async (_, fetching, outcomes) => {
  for (const kind of ['GET', 'POST', 'query', 'mutation'] as const) {
    // `lostWithTheNetwork` leaves the flag down, and without this line the next kind would not be
    // sent at all.
    isOnline.value = true
    server.mockImplementation(fetching)
    // The kind stands beside the status so that a failed check says which of the four it was.
    expect([kind, (await send[kind]()).status]).toEqual([kind, outcomes[kind]])
  }
})

test('offline nothing is sent', async () => {
  isOnline.value = false
  // The comparison is exact: a change that was never sent is `offline` like a read, not
  // `unanswered`.
  for (const call of Object.values(send)) expect(await call()).toEqual({ status: 'offline' })
  expect(server).not.toHaveBeenCalled()
})

test('a request is given up after a minute', async () => {
  vi.useFakeTimers()
  // The answer never comes; the promise settles only when the caller aborts its own signal, as
  // with a real `fetch`.
  server.mockImplementation(
    (_, { signal }) =>
      new Promise((_resolve, reject) => signal!.addEventListener('abort', () => reject(signal!.reason))),
  )
  const settled = vi.fn()
  void createOrder({}, 'home').then(settled)
  // The async form also lets waiting promises run, which the request needs to get going. At 59
  // seconds it is still open, and the sixtieth ends it.
  await vi.advanceTimersByTimeAsync(59_000)
  expect(settled).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1_000)
  expect(settled).toHaveBeenCalledWith({ status: 'unanswered' })
})

test('GraphQL gives the data, or the first of its errors', async () => {
  AppPreferences.appGatewayApiKey = encipheredGatewayKey
  server.mockResolvedValueOnce(answer({ data: { getAllOrders: order } }))
  expect(await queryResult(' query Q { x }', { role: 'ca' })).toMatchObject({ value: { getAllOrders: order } })
  // The space before the query is trimmed away, and the variables travel beside the text.
  expect(JSON.parse(server.mock.calls[0]![1].body as string)).toEqual({
    query: 'query Q { x }',
    variables: { role: 'ca' },
  })
  server.mockResolvedValueOnce(answer({ data: {}, errors: [{ message: 'Sold out' }, { message: 'Other' }] }))
  expect(await mutationResult('mutation { x }')).toMatchObject({ status: 'refused', message: 'Sold out' })
  // An empty list of errors is no error.
  server.mockResolvedValueOnce(answer({ data: { x: 1 }, errors: [] }))
  expect(await mutationResult('mutation { x }')).toEqual(done({ x: 1 }))
  // Each function takes only its own kind of operation. Both calls fail before anything is sent,
  // so the count stays at the three answers above.
  expect(await queryResult('mutation { x }')).toMatchObject({ status: 'failed' })
  expect(await mutationResult('query { x }')).toMatchObject({ status: 'failed' })
  expect(server).toHaveBeenCalledTimes(3)
})

const errorAt = (...path: (string | number)[]) => [{ message: 'Sold out', path }]
/**
 * Rows count from 0, so a path with index 1 points at `ZO8`.
 */
const rows = { getAllOrders: { count: 2, results: [{ order_id: 'ZO7' }, { order_id: 'ZO8' }] } }
const created = { createBooking: { logistics_id: 'L7' } }
/**
 * It throws where `createBooking` is missing, and the row with `{}` expects a plain refusal even
 * so.
 */
const readId = ({ createBooking }: JsonMap) => (createBooking as JsonMap).logistics_id

// The last column is the value expected; a row without it expects a refusal. An error spoils only
// what it touches: a list stands without the party `la` of a row, but not without an amount. A
// configuration with a gap is taken out whole and the rows stay. `queryResult` is stricter than
// `listResult` and refuses the same gap in `la`.
test.each([
  ['what was created exists', () => mutationResult('mutation { x }', {}, readId, 'key'), created, [], 'L7'],
  ['what has no id was not created', () => mutationResult('mutation { x }', {}, readId, 'key'), {}, []],
  ['any other change has failed', () => mutationResult('mutation { x }'), created, []],
  ['a list shows its rows', () => listResult('query { x }'), rows, ['getAllOrders', 'results', 1, 'la'], rows],
  [
    'a list without an amount has failed',
    () => listResult('query { x }'),
    rows,
    ['getAllOrders', 'results', 1, 'unsettled_amount'],
  ],
  [
    'half a configuration is none, and hides no rows',
    () => listResult('query { x }'),
    { ...rows, getLogisticConfig: { agent_count: 3 } },
    ['getLogisticConfig', 'booking_steps'],
    rows,
  ],
  ['what is looked through has failed', () => queryResult('query { x }'), rows, ['getAllOrders', 'results', 1, 'la']],
] as const)('beside an error of GraphQL, %s', async (_, ask, data, path, value?: unknown) => {
  AppPreferences.appGatewayApiKey = encipheredGatewayKey
  server.mockResolvedValueOnce(answer({ data, errors: errorAt(...path) }))
  expect(await ask()).toEqual(
    value ? done(value) : { status: 'refused', message: 'Sold out', code: 0, data: expect.anything() },
  )
})

test('a refused token ends its session once, and no other', async () => {
  const ends = vi.fn()
  const stop = signedOut.listen(ends)
  const answerLate = holdAnswer()
  const oldRequest = getOrderDetail(1)
  // The first request must be out with the old token before the session changes, or it would
  // belong to the new one.
  await untilAsked()
  renewSession()
  AppPreferences.apiToken = 'token-2'
  answerLate({}, 401)
  // The late 401 is about `token-1`, so it ends its own request and leaves `token-2` alone.
  expect(await oldRequest).toEqual({ status: 'ended' })
  expect(AppPreferences.apiToken).toBe('token-2')

  server.mockImplementation(async () => answer({}, 401))
  // Two refusals of the same token arrive together, and still the listener may hear of only one
  // end.
  expect(await Promise.all([getOrderDetail(1), send.query()])).toEqual([
    { status: 'ended', isUndone: true },
    { status: 'ended', isUndone: true },
  ])
  // The token is cleared some time after the calls have returned, hence the wait.
  await vi.waitFor(() => expect(AppPreferences.apiToken).toBe(''))
  // With the token gone there is no session left to end, so this one is `failed` and not `ended`.
  expect(await createOTP({})).toMatchObject({ status: 'failed' })
  expect(ends).toHaveBeenCalledTimes(1)
  // Without this the listener would go on hearing sign-outs in later tests.
  stop()
})

test('a document is kept for the next start only when it is good and its trader still there', async () => {
  const good = { response_code: 80, data: { cards: [] } }
  server.mockResolvedValueOnce(answer(good))
  await getHomeDocument()
  // One is refused, the other has a text where an object belongs. Neither may replace the good
  // document.
  for (const bad of [
    { response_code: 81, data: {} },
    { response_code: 80, data: 'x' },
  ]) {
    server.mockResolvedValueOnce(answer(bad))
    await getHomeDocument()
  }
  // The whole reply is kept, with its code, not just the data.
  expect(readDocument('homeApiKeyGet')).toEqual(good)

  const answerLate = holdAnswer()
  const request = getUserConfig()
  // Three requests for the home document came before, so this one is the fourth.
  await untilAsked(4)
  // The trader leaves while the answer is under way; written afterwards, it would greet whoever
  // logs in next.
  logOutUser()
  answerLate({ response_code: 80, data: {} })
  expect(await request).toEqual({ status: 'ended' })
  expect(localStorage.getItem('userConfigDataKeyGet')).toBeNull()
})

test('a crash report names the last call and nothing private', async () => {
  const records: CrashRecord[] = []
  receiveCrashRecords((record) => records.push(record))
  server.mockResolvedValueOnce(
    answer({ response_code: 81, ui_message: 'ABCDE1234F has 1234 5678 9012', data: { auth_token: 'secret' } }),
  )
  await verifyNumber('9876543210')
  crashLog('Something broke for 9876543210')
  // Records with a key go under that key and others under their kind; a later one replaces an
  // earlier one of the same name.
  const texts = Object.fromEntries(records.map((record) => ['key' in record ? record.key : record.kind, record.text]))
  // The number is masked in the address as well as in the message. Of the reply only code and
  // message are recorded, never its data. The space at the end of `Api Response ` belongs to the
  // key.
  expect(texts).toMatchObject({
    'Api Request': 'GET /services/app/account/contact/exists/***',
    'Api Response ': 'GET /services/app/account/contact/exists/***\n 81\n *** has ***',
    log: 'Something broke for ***',
  })
})

test('a change has a key of its own, and its repeat the same until it is answered', async () => {
  const sent: string[] = []
  // One entry for each request in turn; the fifth finds the list empty and gets a plain success.
  const replies: [status: number, code: number, headers?: object][] = [
    [504, 0],
    [200, 81],
    [200, 80],
    [200, 80],
  ]
  server.mockImplementation(async (_, { headers }) => {
    const key = headers['idempotency-key'] ?? ''
    sent.push(key)
    const [status, code] = replies.shift() ?? [200, 80]
    return new Response(JSON.stringify({ response_code: code }), {
      status,
      // The second answer is a gateway's, which knows nothing of the first.
      headers: sent.length === 2 ? undefined : { 'idempotency-key': key },
    })
  })
  rememberKeyed('APP')
  const outcomes = [
    await cancelOrder(7, 'cancelled'),
    await cancelOrder(7, 'cancelled'),
    await cancelOrder(7, 'cancelled'),
  ]
  // The refusal came without the key in its headers, so it is only hearsay about the change and
  // doesn't settle it.
  expect(outcomes).toMatchObject([{ status: 'unanswered' }, { status: 'refused', isHearsay: true }, { status: 'done' }])
  await cancelOrder(7, 'cancelled')
  await cancelOrder(8, 'cancelled')
  // The first three attempts share one key. The fourth repeats a wish already answered and the
  // fifth is for another order, so five requests carry three keys.
  expect([new Set(sent.slice(0, 3)).size, new Set(sent).size]).toEqual([1, 3])
})

test('whoever is held waits twenty seconds at most, however many requests there are', async () => {
  vi.useFakeTimers()
  server.mockImplementation(
    (_, { signal }) =>
      new Promise((_, refuse) => signal?.addEventListener('abort', () => refuse(new Error('given up')))),
  )
  // The second change starts only when the first has been given up, so its turn comes when the
  // time is already used up.
  const work = async () => [await cancelOrder(7, 'cancelled'), await createOrder({}, 'home')]
  const held = holdBack(work())
  await vi.advanceTimersByTimeAsync(20_000)
  // The first went out and may have been carried out. The second was never sent, so it is known to
  // be undone. Both fit into the same twenty seconds, not twenty each.
  expect(await held).toEqual([{ status: 'unanswered' }, { status: 'failed', isUndone: true, isLate: true }])
  vi.useRealTimers()
})

test('an attempt that never goes out leaves the earlier one its key', async () => {
  vi.useFakeTimers()
  const sent: (string | undefined)[] = []
  // The first request hangs until it is aborted; each later one succeeds at once.
  server.mockImplementation((_, { headers, signal }) => {
    sent.push(headers['idempotency-key'])
    if (sent.length > 1) return Promise.resolve(answer({ response_code: 80 }))
    return new Promise((_, refuse) => signal?.addEventListener('abort', () => refuse(new Error('given up'))))
  })
  const cancel = () => cancelOrder(7, 'cancelled')
  // The first attempt uses up the twenty seconds, so the second is too late to be sent.
  const held = holdBack(cancel().then(cancel))
  await vi.advanceTimersByTimeAsync(20_000)
  expect(await held).toMatchObject({ isLate: true })
  await cancel()
  // Two entries for three attempts: the late one sent nothing, and the last one still carries the
  // key of the first.
  expect(sent).toEqual([sent[0], sent[0]])
  vi.useRealTimers()
})
