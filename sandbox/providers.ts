/*
 * The outside providers, under /services/providers. Bodies and answers are JSON; where none is named it is 204.
 *
 * GET  remote-config                      {"app_maintenance": "{\"active\":false}", …}: every value is a text
 * GET  sms?device=DEVICE                  {"text": "123456 is your Zorvi code. …\n\nSIGN"}; {"text": ""} after 25 s without one
 * POST push/subscribe    {device, topic}  403 for the id of a trader who is not signed in on the device
 * POST push/unsubscribe  {device, topic}
 * GET  push/messages?device=DEVICE        {"messages": [{"topic": "42", "message": {}}]}; an empty list after 25 s
 * POST notes  {notes}                     what nobody waits for, below
 * GET  caller-identity                    {"usable": false}
 * POST caller-identity                    {"payload", "signature"}: the signed profile for the sign-in; 404 when not usable
 * GET  phone-book                         {"contacts": [{"name": "Anita", "numbers": ["+91 98765 43210"]}]} by given names
 *
 * A note is {path, time, body}, and its path says for whom it is:
 * analytics/RECEIVER    {name, properties}  for segment, firebase, moengage and clevertap
 * crashes               {kind, key, text}   the kind is error, log, event or key; only the last has a key
 * performance           {address, method, requestSize, duration, status, contentType, responseSize}  how a request went
 * attribution/identity  {user}              "" when he has signed out
 *
 * The device is the one of the header device-id. A code's message ends with the signature that the code was asked for
 * with, if any. Each message is delivered once.
 *
 * A pushed message is {"notification": {"title", "body", "image"}, "data": {"notificationId", "screenName", "payload"}};
 * either part may be missing. A phone that has the app closed gets it as push/messages has it: with its topic.
 */

import { Hono } from 'hono'
import {
  getMapCheckedList,
  getMapCheckedMap,
  getMapCheckedString,
  type JsonMap,
  parseJsonMap,
} from '../src/core/json-readers'
import { callerIdentity, signedProfile } from './caller-identity'
import { type Environment, type SandboxContext, traderAsking } from './environment'
import type { Mailbox } from './mailbox'
import { phoneMessages } from './phone-messages'
import { devicesSignedIn, pushMessages, subscribe, unsubscribe } from './push'
import { rateBanners } from './rate-banners'
import { forbidden } from './service'
import { phoneBook } from './world/phone-book'
import { kept } from './world/world'

export const events = kept(() => [] as { receiver: string; name: string; properties: unknown }[])
export const crashes = kept(() => [] as JsonMap[])

export const remoteConfig = kept(() => ({
  values: {
    app_maintenance: { active: false },
    remind_via_whatsapp: false,
    refer_via_whatsapp: false,
    post_sell_commodities_in_between: false,
    payments_list_with_share: false,
    use_network_cache_images: false,
    dsfeed_default_filter_applied: true,
    mandi_rate_banners_config: rateBanners,
  } as JsonMap,
}))

const asText = (value: unknown) => (typeof value === 'string' ? value : JSON.stringify(value))

const bodyOf = async (c: SandboxContext) => parseJsonMap(await c.req.text()) ?? {}

/** Waits for a device's messages, as long as somebody listens. */
function messagesFor<Message>(c: SandboxContext, mailbox: Mailbox<Message>) {
  const patience = AbortSignal.any([AbortSignal.timeout(25_000), c.req.raw.signal, c.var.world.ending])
  return mailbox.collect(c.req.query('device') ?? '', patience)
}

export const providers = new Hono<Environment>()

providers.get('/remote-config', (c) => {
  const { values } = remoteConfig(c.var.world)
  return c.json(Object.fromEntries(Object.entries(values).map(([key, value]) => [key, asText(value)])))
})

providers.get('/sms', async (c) => {
  const mailbox = phoneMessages(c.var.world)
  const messages = await messagesFor(c, mailbox)
  c.set('handOver', () => mailbox.handOver(c.req.query('device') ?? '', messages))
  return c.json({ text: messages.at(-1) ?? '' })
})

providers.post('/push/subscribe', async (c) => {
  const { world } = c.var
  const body = await bodyOf(c)
  const [device, topic] = [getMapCheckedString(body, 'device'), getMapCheckedString(body, 'topic')]
  const asking = traderAsking(c)?.id ?? devicesSignedIn(world).get(device)
  if (world.traderWithId(topic) && topic !== asking) throw forbidden()
  subscribe(world, device, topic)
  return c.body(null, 204)
})

providers.post('/push/unsubscribe', async (c) => {
  const body = await bodyOf(c)
  unsubscribe(c.var.world, getMapCheckedString(body, 'device'), getMapCheckedString(body, 'topic'))
  return c.body(null, 204)
})

providers.get('/push/messages', async (c) => {
  const mailbox = pushMessages(c.var.world)
  const messages = await messagesFor(c, mailbox)
  if (!c.req.raw.signal.aborted) mailbox.handOver(c.req.query('device') ?? '', messages)
  return c.json({ messages })
})

providers.post('/notes', async (c) => {
  for (const note of getMapCheckedList(await bodyOf(c), 'notes', (row) => row)) {
    const [provider, receiver = ''] = getMapCheckedString(note, 'path').split('/')
    const body = getMapCheckedMap(note, 'body')
    if (provider === 'crashes') crashes(c.var.world).push(body)
    if (provider === 'analytics')
      events(c.var.world).push({
        receiver,
        name: getMapCheckedString(body, 'name'),
        properties: body.properties ?? {},
      })
  }
  return c.body(null, 204)
})

providers.get('/caller-identity', (c) => c.json({ usable: callerIdentity(c.var.world).mobile !== '' }))
providers.post('/caller-identity', (c) =>
  callerIdentity(c.var.world).mobile ? c.json(signedProfile(c.var.world)) : c.notFound(),
)

providers.get('/phone-book', (c) => c.json({ contacts: phoneBook }))
