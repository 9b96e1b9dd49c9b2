import { Socket } from 'node:net'
import { setTimeout as pause } from 'node:timers/promises'
import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response'
import type { MiddlewareHandler } from 'hono'
import { type JsonMap, parseJsonMap } from '../src/core/json-readers'
import { isServiceName, type ServiceName, serviceAt } from './addresses'
import { type Environment, type SandboxContext, traderAsking } from './environment'
import { rootFields } from './graph'
import { merged } from './merged'
import { refused } from './service'

interface RecordedRequest {
  n: number
  at: number
  service: ServiceName
  method: string
  path: string
  /** The first root field of a GraphQL document. */
  operation: string
  query: Record<string, string>
  headers: Record<string, string>
  body: unknown
  user: string
  /** 0 until it is answered. */
  status: number
  reply: unknown
}

export interface RuleWish {
  service: ServiceName
  method?: string
  /** `*` stands for any text. */
  path?: string
  operation?: string
  times?: number
  delay?: number
  status?: number
  reply?: unknown
  hold?: boolean
  lost?: boolean
  /** Cuts the connection without a word. A browser that has used it before sends the request again by itself. */
  silent?: boolean
  /** After a `status` that tells of a failure, the work is done all the same, so many milliseconds later. */
  late?: number
}

interface Rule extends RuleWish {
  id: string
  used: number
  /** Done when the rule is taken back. */
  ending: AbortController
}

function fitsPattern(text: string, pattern: string) {
  const parts = pattern.split('*').map((part) => part.replace(/[\\^$.+?()[\]{}|]/g, '\\$&'))
  return new RegExp(`^${parts.join('.*')}$`).test(text)
}

/** The requests of the app, and what a test wants done to them. */
export class Traffic {
  readonly requests: RecordedRequest[] = []
  private readonly rules: Rule[] = []
  private requestCount = 0
  private ruleCount = 0

  addRule(wish: RuleWish): string {
    this.ruleCount += 1
    const id = `r${this.ruleCount}`
    this.rules.push({ ...wish, id, used: 0, ending: new AbortController() })
    return id
  }

  /** Takes back one rule, or all, and lets go what it has held. */
  endRules(id?: string) {
    const ended = this.rules.filter((rule) => id === undefined || rule.id === id)
    for (const rule of ended) {
      this.rules.splice(this.rules.indexOf(rule), 1)
      rule.ending.abort()
    }
    return ended.length > 0
  }

  startAnew() {
    this.endRules()
    this.requests.length = 0
    this.requestCount = 0
  }

  readonly watch: MiddlewareHandler<Environment> = async (c, next) => {
    const place = serviceAt(new URL(c.req.url).pathname)
    if (!place) return next()
    const body = place.service === 'STORE' ? '' : await c.req.text()
    const operations = place.service === 'GRAPHQL' ? rootFields(body) : []
    this.requestCount += 1
    const request: RecordedRequest = {
      n: this.requestCount,
      at: Date.now(),
      ...place,
      method: c.req.method,
      operation: operations[0] ?? '',
      query: c.req.query(),
      headers: c.req.header(),
      body: parseJsonMap(body) ?? (body || {}),
      user: traderAsking(c)?.id ?? '',
      status: 0,
      reply: {},
    }
    this.requests.push(request)

    let rule = this.takeRule(request, operations)
    if (!isFailure(rule)) await next()
    else if (rule?.late) setTimeout(doLate, rule.late, c, next)
    // A request that has waited for something may have met its rule meanwhile.
    rule ??= this.takeRule(request, operations)
    if (rule) await obey(rule, c)
    if (rule?.lost || rule?.silent) return
    request.status = c.res.status
    request.reply = await contentOf(c.res)
    if (!c.req.raw.signal.aborted) c.var.handOver?.()
  }

  private takeRule(request: RecordedRequest, operations: readonly string[]) {
    const rule = this.rules.find(
      ({ service, method, path, operation, times = Number.POSITIVE_INFINITY, used }) =>
        service === request.service &&
        (!method || method === request.method) &&
        (!path || fitsPattern(request.path, path)) &&
        (!operation || operations.includes(operation)) &&
        used < times,
    )
    if (rule) rule.used += 1
    return rule
  }
}

const isFailure = (rule: Rule | undefined) => (rule?.status ?? 200) >= 400

/** The JSON of an answer, or its text where a rule has put one that is none. */
async function contentOf(response: Response): Promise<unknown> {
  if (!response.headers.get('content-type')?.includes('json')) return {}
  const text = await response.clone().text()
  return parseJsonMap(text) ?? text
}

const endOf = ({ signal }: AbortController) =>
  new Promise<void>((ended) => {
    if (signal.aborted) ended()
    signal.addEventListener('abort', () => ended())
  })

async function obey(rule: Rule, c: SandboxContext) {
  if (rule.delay) await pause(rule.delay, undefined, { signal: rule.ending.signal }).catch(() => undefined)
  if (rule.hold) await endOf(rule.ending)
  if (rule.lost || rule.silent) {
    if (!rule.silent) await tellOfWork(c)
    if (c.env.incoming?.socket instanceof Socket) c.env.incoming.socket.resetAndDestroy()
    answer(c, new Response(null, RESPONSE_ALREADY_SENT))
  } else if (rule.status || rule.reply !== undefined) answer(c, await changedAnswer(rule, c))
}

/** The answer has long gone out; what the work brings now is for nobody. */
function doLate(c: SandboxContext, next: () => Promise<void>) {
  c.res = undefined
  c.finalized = false
  next().catch(() => undefined)
}

/**
 * A browser repeats a request by itself when a connection that it has used before breaks in silence. It doesn't once
 * it has heard that the request is being worked on.
 */
async function tellOfWork({ env }: SandboxContext) {
  if (!env.outgoing || !('writeProcessing' in env.outgoing)) return
  env.outgoing.writeProcessing()
  await pause(50)
}

function answer(c: SandboxContext, response: Response) {
  c.res = undefined
  c.res = response
}

/** What a rule changes in an answer is still the back end's own word. */
function keyOf({ res }: SandboxContext): Record<string, string> {
  const key = res.headers.get('idempotency-key')
  return key ? { 'idempotency-key': key } : {}
}

async function changedAnswer({ status, reply }: Rule, c: SandboxContext) {
  if (status === 204) return new Response(null, { status })
  const usual = status && status >= 400 ? refused('The service is not available', status) : await contentOf(c.res)
  const body = typeof reply === 'string' ? reply : JSON.stringify(merged(usual, reply ?? {}))
  return new Response(body, {
    status: status ?? c.res.status,
    headers: { ...keyOf(c), 'content-type': 'application/json' },
  })
}

/** Reads a rule as a test sends it; nothing when it names no service of ours. */
export function readRule(wish: JsonMap): RuleWish | undefined {
  const { service } = wish
  return isServiceName(service) ? ({ ...wish, service } as RuleWish) : undefined
}
