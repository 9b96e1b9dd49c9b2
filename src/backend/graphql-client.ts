import { AppSecretConfig } from '../core/app-secret-config'
import { getMapCheckedString, isJsonMap, type JsonMap } from '../core/json-readers'
import { done, type Outcome } from '../core/outcome'
import { ChangeKeys } from './change-keys'
import { exchange } from './exchange'
import { decryptKey } from './gateway-key'
import { renewGatewayKey } from './rest-client/configuration'

/** The endpoint answers nobody without the key, and just after a sign-in the phone has none yet. */
async function findKey() {
  const key = await decryptKey()
  if (key) return key
  await renewGatewayKey()
  return decryptKey()
}

const service = 'GRAPHQL'

/** By the field that a mutation begins with. */
const keys = new Map<string, ChangeKeys>()

function keysOf(mutation: string) {
  const name = /{\s*(\w+)/.exec(mutation)?.[1] ?? ''
  const held = keys.get(name) ?? new ChangeKeys()
  keys.set(name, held)
  return held
}

const operation =
  (kind: 'query' | 'mutation') =>
  /**
   * Values go into the variables, or through `JSON.stringify` into the text. The reader is given the reply's "data". A
   * wish that outlives this request brings its own key.
   */
  async <Reply = JsonMap>(
    document: string,
    variables?: JsonMap,
    read = (data: JsonMap) => data as Reply,
    wishKey?: string,
  ): Promise<Outcome<Reply>> => {
    const query = document.trimStart()
    if (!query.startsWith(kind)) return { status: 'failed', error: new SyntaxError(`Not a ${kind}`) }
    const body = JSON.stringify({ query, variables: variables ?? null })
    const changeKey = kind === 'mutation' ? (wishKey ?? keysOf(query).keyOf(body)) : undefined
    const outcome = await exchange(
      {
        service,
        url: AppSecretConfig.values.graphQlUrl,
        method: 'POST',
        keyHeader: 'x-api-key',
        findKey,
        contentType: 'application/json',
        body,
        changeKey,
      },
      ({ errors, data }) => {
        if (errors) {
          const first: unknown = Array.isArray(errors) ? errors[0] : undefined
          return {
            status: 'refused',
            message: getMapCheckedString(isJsonMap(first) ? first : null, 'message'),
            code: 0,
            data,
          }
        }
        if (!isJsonMap(data)) throw new TypeError('The reply holds no data')
        return done(read(data))
      },
    )
    if (changeKey) keysOf(query).settle(changeKey, outcome)
    return outcome
  }

export const queryResult = operation('query')
export const mutationResult = operation('mutation')
