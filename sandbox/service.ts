import { HTTPException } from 'hono/http-exception'
import { getMapCheckedString, type JsonMap } from '../src/core/json-readers'
import type { ServiceName } from './addresses'
import type { Trader, World } from './world/world'

/** One request as a service sees it. Who asks is told by his token, never by an id that he sends. */
export interface Ask<Who = Trader> {
  trader: Who
  world: World
  /** The parts of the path that the route names, as in `/order/:id`. */
  params: Record<string, string>
  query: Record<string, string>
  body: JsonMap
  /** The phone that asks. */
  device: string
}

/** The sandbox speaks two of the app's languages. */
export type Language = 'en' | 'hi'

export const languageOf = ({ query }: Pick<Ask, 'query'>): Language => (query.lang === 'hi' ? 'hi' : 'en')

interface Routes<Who> {
  [route: `${'GET' | 'POST' | 'PUT' | 'DELETE'} ${ServiceName} /${string}`]: (
    ask: Ask<Who>,
  ) => JsonMap | Promise<JsonMap>
}

/** What one topic of the back end answers to. Add a file for yours, and name it in `services/index.ts`. */
export interface SandboxService {
  /** For everybody, signed in or not. */
  open?: Routes<Trader | undefined>
  /** Only with a token; without one the answer is 401. */
  signedIn?: Routes<Trader>
  graph?: {
    /** Type definitions, in the schema language. */
    types?: string
    /** Fields of the schema's `Query` and `Mutation`. */
    queries?: string
    mutations?: string
    resolvers: Record<string, (args: JsonMap, ask: Ask) => unknown>
  }
}

/** The envelope of nearly every answer. */
export const done = (data: unknown = {}, message = ''): JsonMap => ({
  response_code: 80,
  ui_message: message,
  developer_message: '',
  data,
})

export const refused = (message: string, code = 81): JsonMap => ({
  response_code: code,
  ui_message: message,
  developer_message: '',
  data: {},
})

/** The envelope of the referral services. */
export const referralDone = (data: unknown): JsonMap => ({ result: { success: 1, data, message: '' } })
export const referralRefused = (message: string): JsonMap => ({ result: { success: 0, data: {}, message } })

export const forbidden = (message = 'This is not yours') => new HTTPException(403, { message })

/** An id that a request names beside its token must be the asking trader's own. */
export function refuseForeignId({ trader, body }: Ask, key = 'user_id') {
  const id = getMapCheckedString(body, key)
  if (id && id !== trader.id) throw forbidden()
}
