import { Hono } from 'hono'
import { type JsonMap, parseJsonMap } from '../src/core/json-readers'
import { addressOf, type ServiceName } from './addresses'
import { deviceAsking, type Environment, hasToken, type SandboxContext, traderAsking } from './environment'
import { runDocument } from './graph'
import { devicesSignedIn } from './push'
import { type Ask, languageOf, refused, type SandboxService } from './service'
import { services } from './services'
import { answerIn } from './services/hindi-messages'
import { gatewayKey } from './settings'
import { withPaths } from './whole-addresses'

const unauthorized = (c: SandboxContext) => c.json(refused('Please sign in again', 401), 401)

const askOf = async <Who>(c: SandboxContext, trader: Who): Promise<Ask<Who>> => ({
  trader,
  world: c.var.world,
  params: c.req.param(),
  query: c.req.query(),
  body: parseJsonMap(withPaths(c.var.world, await c.req.text())) ?? {},
  device: deviceAsking(c),
})

/** The operator's REST and GraphQL services. */
export const backEnd = new Hono<Environment>()

/** A token that nobody has is refused everywhere, also where none is needed. */
backEnd.use('/services/*', async (c, next) => {
  const trader = traderAsking(c)
  if (trader) devicesSignedIn(c.var.world).set(deviceAsking(c), trader.id)
  return trader || !hasToken(c) ? next() : unauthorized(c)
})

async function answer<Who>(c: SandboxContext, who: Who, work: (ask: Ask<Who>) => JsonMap | Promise<JsonMap>) {
  const ask = await askOf(c, who)
  return c.json(answerIn(languageOf(ask), await work(ask)))
}

function addRoutes({ open = {}, signedIn = {} }: SandboxService) {
  const add = (route: string, handle: (c: SandboxContext) => Promise<Response>) => {
    const [method, service, path] = route.split(' ') as [string, ServiceName, string]
    backEnd.on(method, `${addressOf(service)}${path}`, handle)
  }
  for (const [route, work] of Object.entries(open)) add(route, (c) => answer(c, traderAsking(c), work))
  for (const [route, work] of Object.entries(signedIn))
    add(route, async (c) => {
      const trader = traderAsking(c)
      return trader ? answer(c, trader, work) : unauthorized(c)
    })
}

services.forEach(addRoutes)

backEnd.post(addressOf('GRAPHQL'), async (c) => {
  if (c.req.header('x-api-key') !== gatewayKey) return c.json({ message: 'Forbidden' }, 403)
  const trader = traderAsking(c)
  return trader ? c.json(await runDocument(await askOf(c, trader))) : unauthorized(c)
})
