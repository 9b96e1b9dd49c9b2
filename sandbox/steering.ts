/*
 * Lets a test prepare a sandbox and look at what the app did to it, over plain HTTP routes. A
 * check of where the request comes from runs ahead of the routes. Past it, each handler works on
 * what the context carries: the world with its traders and providers, the traffic with its
 * recorded requests and rules, or the call that starts anew. Bodies are read leniently, so a field
 * that is left out mostly falls back to a default instead of failing.
 */
import { type Context, Hono } from 'hono'
import { getMapCheckedInt, getMapCheckedString, isJsonMap, parseJsonMap } from '../src/core/json-readers'
import { callerIdentity } from './caller-identity'
import type { Environment } from './environment'
import { mergedMap } from './merged'
import { objects } from './object-store'
import { crashes, events, remoteConfig } from './providers'
import { push, topics } from './push'
import { changeKyc } from './services/kyc'
import { isMobile, lastCode } from './services/one-time-codes'
import { bringTraders } from './services/referrals'
import { signedInPreferences } from './signed-in-preferences'
import { readRule } from './traffic'
import { addressOrigin } from './whole-addresses'
import { openCreditLine } from './world/credit-lines'
import { furnish, registeredTrader } from './world/demo'
import { approveTrucks, bookTrucks } from './world/trucks'
import { documentNames } from './world/world'

const isThisMachine = (address: string) => /^(::ffff:)?127\.|^::1$/.test(address)

/**
 * The hostname of a URL keeps the brackets around an IPv6 address, unlike the remote address of a
 * socket.
 */
const ownNames = ['localhost', '127.0.0.1', '[::1]']

/** Nor does a proxy on this machine ask for somebody else: a plain one is known only by its old way of speaking. */
function isFromHere({ req, env: { incoming } }: Context<Environment>) {
  // Hono gives header names in lower case, which the pattern below relies on. A request made
  // in-process, without a socket, passes the checks of address and HTTP version, but its host name
  // and headers still count.
  const names = Object.keys(req.header())
  return (
    (!incoming || isThisMachine(incoming.socket.remoteAddress ?? '')) &&
    incoming?.httpVersion !== '1.0' &&
    ownNames.includes(new URL(req.url).hostname) &&
    !names.some((name) => /^(x-)?forwarded|^x-real-ip$|^via$/.test(name))
  )
}

/**
 * An empty body or one that is no JSON map counts as a map without fields.
 */
const bodyOf = async (c: Context<Environment>) => parseJsonMap(await c.req.text()) ?? {}

/** How tests set the scene and look behind it, under /sandbox. */
export const steering = new Hono<Environment>()

// Hono runs handlers in the order they are registered, so this has to stay above the routes: one
// placed before it would answer without the check.
steering.use(async (c, next) => (isFromHere(c) ? next() : c.text('Only from the machine it runs on', 403)))

steering.get('/requests', (c) => c.json(c.var.traffic.requests))
steering.delete('/requests', (c) => {
  // Emptied in place, because the traffic keeps pushing to this same array. Its counter goes on:
  // after three requests and a delete, the next one has n = 4.
  c.var.traffic.requests.length = 0
  return c.json({})
})

steering.post('/rules', async (c) => {
  // Only the service is checked here; the other fields go into the rule as they were sent.
  const rule = readRule(await bodyOf(c))
  return rule ? c.json({ id: c.var.traffic.addRule(rule) }) : c.json({ error: 'Which service?' }, 400)
})
steering.delete('/rules/:id', (c) =>
  c.var.traffic.endRules(c.req.param('id')) ? c.json({}) : c.json({ error: 'There is no such rule' }, 404),
)
steering.delete('/rules', (c) => {
  // Without an id every rule ends, and requests that were held or delayed by one go on.
  c.var.traffic.endRules()
  return c.json({})
})

/** A trader with that much to his name. Whoever had the number before is gone. */
steering.post('/traders', async (c) => {
  const { world } = c.var
  const wish = await bodyOf(c)
  const mobile = getMapCheckedString(wish, 'mobile')
  if (!isMobile(mobile)) return c.json({ error: 'Ten digits, the first from 6 to 9' }, 400)
  const before = world.traderWithMobile(mobile)
  if (before) world.remove(before)
  // Only a literal false makes an unregistered trader. Without the field he is registered, and his
  // role is then ca unless the wish names another.
  const isRegistered = wish.registered !== false
  const role = getMapCheckedString(wish, 'role', isRegistered ? 'ca' : '')
  if (role !== 'ca' && role !== 'la' && role !== '') return c.json({ error: 'The role is ca or la' }, 400)
  const trader = world.addTrader(mobile, { role, ...(isRegistered && registeredTrader(Number(mobile))) })
  furnish(world, trader, {
    parties: getMapCheckedInt(wish, 'parties'),
    orders: getMapCheckedInt(wish, 'orders'),
    payments: getMapCheckedInt(wish, 'payments'),
  })
  const credit = getMapCheckedInt(wish, 'credit')
  // An entry of 0 would still count as a credit line, since hasCreditLine asks whether there is an
  // entry and not how high it is.
  if (credit > 0) openCreditLine(world, trader, credit)
  bringTraders(world, trader, getMapCheckedInt(wish, 'referrals'))
  bookTrucks(world, trader, getMapCheckedInt(wish, 'trucks'))
  const token = world.signIn(trader)
  return c.json({ user_id: trader.id, token, preferences: signedInPreferences(trader, token) })
})

steering.patch('/traders/:mobile', async (c) => {
  const trader = c.var.world.traderWithMobile(c.req.param('mobile'))
  if (!trader) return c.json({ error: 'There is no such trader' }, 404)
  const wish = await bodyOf(c)
  for (const name of documentNames) {
    const change = wish[name]
    // Merged with the earlier changes, so that one patch after another adds up. A value that is no
    // map is passed over.
    if (isJsonMap(change)) trader.changes[name] = mergedMap(trader.changes[name], change)
  }
  if (isJsonMap(wish.kyc)) changeKyc(c.var.world, trader, wish.kyc)
  if (wish.trucks === 'approved') approveTrucks(c.var.world, trader)
  return c.json({})
})

steering.get('/codes/:mobile', (c) => c.json({ code: lastCode(c.var.world, c.req.param('mobile')) }))

steering.get('/events', (c) => c.json(events(c.var.world)))
steering.get('/crashes', (c) => c.json(crashes(c.var.world)))
// The pairs become a plain object first, because JSON would show a Map as {}.
steering.get('/topics', (c) => c.json(Object.fromEntries(topics(c.var.world))))
steering.get('/objects', (c) =>
  c.json([...objects(c.var.world)].map(([key, { name, bytes }]) => ({ key, name, size: bytes.byteLength }))),
)

steering.post('/push', async (c) => {
  const { topic, message } = await bodyOf(c)
  push(c.var.world, String(topic), message ?? {})
  return c.json({})
})

steering.patch('/remote-config', async (c) => {
  const config = remoteConfig(c.var.world)
  config.values = mergedMap(config.values, await bodyOf(c))
  return c.json({})
})

/** `{"mobile": "9876543210"}` makes the caller-identity provider usable, on the phone of that number; "" ends it. */
steering.put('/caller-identity', async (c) => {
  callerIdentity(c.var.world).mobile = getMapCheckedString(await bodyOf(c), 'mobile')
  return c.json({})
})

/** `{"origin": "https://zorvi.example"}` stands before every path that an answer names from then on; "" ends it. */
steering.put('/address-origin', async (c) => {
  addressOrigin(c.var.world).origin = getMapCheckedString(await bodyOf(c), 'origin')
  return c.json({})
})

steering.post('/reset', (c) => {
  c.var.startAnew()
  return c.json({})
})
