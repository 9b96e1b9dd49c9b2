import { AppSecretConfig } from '../core/app-secret-config'
import { getMapCheckedString, isJsonMap, type JsonMap } from '../core/json-readers'
import { endChange } from '../core/loading/changes'
import { done, type Outcome } from '../core/outcome'
import { ChangeKeys } from './change-keys'
import { exchange } from './exchange'
import { decryptKey } from './gateway-key'
import { renewGatewayKey } from './rest-client/configuration'

/** The GraphQL service answers nobody without the gateway key, and just after a sign-in the phone has none yet. */
async function findKey() {
  const key = await decryptKey()
  if (key) return key
  await renewGatewayKey()
  return decryptKey()
}

const service = 'GRAPHQL'

/** The keys of each kind of change, by the field with which its mutation begins, such as `createOrder`. */
const keys = new Map<string, ChangeKeys>()

function keysOf(mutation: string) {
  const name = /{\s*(\w+)/.exec(mutation)?.[1] ?? ''
  const held = keys.get(name) ?? new ChangeKeys()
  keys.set(name, held)
  return held
}

const pathOf = (error: unknown): readonly unknown[] => (isJsonMap(error) && Array.isArray(error.path) ? error.path : [])

/** An error in the rows of a list that concerns no amount and no status: the rows can be shown all the same. */
function isBesideRows(error: unknown) {
  const [, part, ...steps] = pathOf(error)
  return part === 'results' && !steps.some((step) => /amount|status/.test(String(step)))
}

/** What can still be read of the data beside these errors; nothing where too much may be missing. */
type Tolerance = (errors: readonly unknown[], data: JsonMap) => JsonMap | undefined

/** What was asked for beside its configuration, such as `getPaymentConfig`, has come though something of that failed. */
const withoutConfig: Tolerance = (errors, data) => {
  const failed = errors.map((error) => String(pathOf(error)[0]))
  const isBeside = failed.every((name) => name.endsWith('Config'))
  return isBeside ? Object.fromEntries(Object.entries(data).filter(([name]) => !failed.includes(name))) : undefined
}

const operation =
  (kind: 'query' | 'mutation', findRest: Tolerance) =>
  /**
   * Put values into the variables, or through `JSON.stringify` into the text. `read` is given the reply's "data".
   * `wishKey` is the key of a `Creation`'s wish: if `read` finds what was created, it exists, whatever errors stand
   * beside it.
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
        const all: readonly unknown[] = Array.isArray(errors) ? errors : errors ? [undefined] : []
        if (all.length === 0) {
          if (!isJsonMap(data)) throw new TypeError('The reply holds no data')
          return done(read(data))
        }
        try {
          const rest = isJsonMap(data) ? (wishKey ? data : findRest(all, data)) : undefined
          if (rest) return done(read(rest))
        } catch {
          // `read` has missed something: the first of the errors says why.
        }
        const [first] = all
        const message = getMapCheckedString(isJsonMap(first) ? first : null, 'message')
        return { status: 'refused', message, code: 0, data }
      },
    )
    if (changeKey) keysOf(query).settle(changeKey, outcome)
    if (changeKey && outcome.status !== 'offline') endChange()
    return outcome
  }

export const queryResult = operation('query', () => undefined)
/** For what is asked for together with its configuration. `read` throws where the rest isn't there. */
export const besideConfigResult = operation('query', withoutConfig)
/** Only for lists that he is shown. It accepts rows with missing parts: they don't tell what exists. */
export const listResult = operation('query', (errors, data) =>
  withoutConfig(
    errors.filter((error) => !isBesideRows(error)),
    data,
  ),
)
export const mutationResult = operation('mutation', () => undefined)
