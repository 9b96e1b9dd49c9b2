import { AppPreferences } from '../core/app-preferences'
import { AppSecretConfig, type AppSecretValues } from '../core/app-secret-config'
import { maskPrivateValues, setCustomData } from '../core/crash-records'
import { isJsonMap, type JsonMap, nonNullNotEmpty } from '../core/json-readers'
import { endChange } from '../core/loading/changes'
import type { ServiceName } from '../core/once/keyed-services'
import type { Outcome } from '../core/outcome'
import { measuredFetch } from '../platform/http-metrics'
import { ChangeKeys } from './change-keys'
import type { ReadReply } from './envelopes'
import { exchange } from './exchange'
import { mergeDocuments } from './records/merging'

const baseUrls = {
  APP: 'baseUrl',
  MANDI_RATE: 'mandiRateBaseUrl',
  DS_FEED: 'dsFeedBaseUrl',
  LOCALIZE: 'localizeBaseUrl',
  USER_SERVICE: 'userServiceBaseUrl',
  HOME_CONFIG: 'homeConfigBaseUrl',
  BIZ_BASE_URL: 'bizBaseUrl',
} satisfies Record<Exclude<ServiceName, 'GRAPHQL'>, keyof AppSecretValues>

export type BaseUrlType = keyof typeof baseUrls

export type Id = string | number

type QueryValue = string | number | boolean | null | undefined
export type Query = Readonly<Record<string, QueryValue | readonly QueryValue[]>>

interface Request {
  path: string
  query?: Query
  body?: object
  contentType?: string
  /** The key of a wish that outlives this request, as that of a `Creation` does. Any other change gets one here. */
  changeKey?: string | undefined
  /** What was asked for, by the keys of the answer: it needn't be repeated there. */
  asked?: JsonMap
}

/** A reply that holds something holds it of what was asked for. */
const withAsked = (reply: JsonMap, asked: JsonMap = {}) =>
  isJsonMap(reply.data) && nonNullNotEmpty(reply.data) ? { ...reply, data: mergeDocuments(asked, reply.data) } : reply

/** A path whose values stay one segment each, whatever a link or a typed code holds. */
export const path = (texts: TemplateStringsArray, ...values: Id[]) =>
  String.raw({ raw: texts }, ...values.map((value) => segment(String(value))))

function segment(value: string) {
  if (['', '.', '..'].includes(value)) throw new RangeError('An empty or relative path segment')
  return encodeURIComponent(value)
}

function queryText(query: Query = {}) {
  const { languageCode, isUserRegistered, userRole } = AppPreferences
  const { versionName, versionCode } = AppSecretConfig.values
  const parameters = new URLSearchParams()
  const all = {
    ...query,
    lang: languageCode,
    version: versionName,
    v_code: versionCode,
    ...(isUserRegistered && userRole && { role: userRole }),
  }
  for (const [key, value] of Object.entries(all))
    for (const item of [value].flat()) parameters.append(key, String(item ?? ''))
  return parameters
}

type Call<Args extends unknown[], Reply> = (...args: Args) => Promise<Outcome<Reply>>

/** One row of the tables in `rest-client/`. A plain path is enough where the body is what the caller hands over. */
interface Endpoint<Plain extends unknown[]> {
  <Reply>(base: BaseUrlType, path: string, read: ReadReply<Reply>): Call<Plain, Reply>
  <Args extends unknown[], Reply>(
    base: BaseUrlType,
    request: (...args: Args) => Request,
    read: ReadReply<Reply>,
  ): Call<Args, Reply>
}

/** `isChange`: lists and pages that the trader is shown may look different afterwards, and are fetched anew. */
const endpoint =
  <Plain extends [body?: object, changeKey?: string]>(
    method: 'GET' | 'POST' | 'PUT',
    { isChange = method !== 'GET' } = {},
  ): Endpoint<Plain> =>
  <Args extends unknown[], Reply>(
    base: BaseUrlType,
    request: string | ((...args: Args) => Request),
    read: ReadReply<Reply>,
  ): Call<Args, Reply> => {
    const keys = new ChangeKeys()
    return async (...args) => {
      try {
        const plain = (path: string): Request => ({ path, body: args[0] as object, changeKey: args[1] as string })
        const {
          path,
          query,
          body = {},
          contentType = 'application/json; charset=utf-8',
          changeKey: wishKey,
          asked,
        } = typeof request === 'string' ? plain(request) : request(...args)
        const address = `${AppSecretConfig.values[baseUrls[base]].replace(/\/$/, '')}/${path.replace(/^\//, '')}`
        const content = method === 'GET' ? undefined : JSON.stringify(body)
        const changeKey = content && (wishKey ?? keys.keyOf(`${address} ${content}`))
        const outcome = await exchange(
          {
            service: base,
            url: `${address}?${queryText(query)}`,
            method,
            keyHeader: 'api_key',
            contentType,
            body: content,
            changeKey,
            send: measuredFetch,
          },
          (reply) => read(withAsked(reply, asked)),
        )
        if (changeKey) keys.settle(changeKey, outcome)
        if (isChange && outcome.status !== 'offline') endChange()
        recordCall(`${method} ${address}`, outcome)
        return outcome
      } catch (error) {
        return { status: 'failed', error, isUndone: true }
      }
    }
  }

export const get = endpoint<[]>('GET')
export const post = endpoint<[body: object, changeKey?: string]>('POST')
export const put = endpoint<[body: object, changeKey?: string]>('PUT')
/** For logs, checks and one-time codes, which change nothing that the trader is shown. */
export const postNote = endpoint<[body: object, changeKey?: string]>('POST', { isChange: false })
export const putNote = endpoint<[body: object, changeKey?: string]>('PUT', { isChange: false })

/** A crash report says what was asked last and how that ended, and nothing of what was in it. */
function recordCall(call: string, outcome: Outcome<unknown>) {
  const tell = (key: string, ...parts: unknown[]) => setCustomData(key, maskPrivateValues(parts.join('\n ')))
  tell('Api Request', call)
  if (outcome.status === 'done') tell('Api Response ', call, outcome.message)
  else if (outcome.status === 'refused') tell('Api Response ', call, outcome.code, outcome.message)
  else {
    tell('Api Response ', '-')
    tell('Api Error', call, outcome.status, 'error' in outcome ? outcome.error : '')
  }
}
