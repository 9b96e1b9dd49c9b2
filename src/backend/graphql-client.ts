import { AppSecretConfig } from '../core/app-secret-config'
import { getMapCheckedString, isJsonMap, type JsonMap } from '../core/json-readers'
import { done, type Outcome } from '../core/outcome'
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

const operation =
  (kind: 'query' | 'mutation') =>
  /** Values go into the variables, never into the document. The reader is given the reply's "data". */
  async <Reply = JsonMap>(
    document: string,
    variables?: JsonMap,
    read = (data: JsonMap) => data as Reply,
  ): Promise<Outcome<Reply>> => {
    const query = document.trimStart()
    if (!query.startsWith(kind)) return { status: 'failed', error: new SyntaxError(`Not a ${kind}`) }
    return exchange(
      {
        url: AppSecretConfig.values.graphQlUrl,
        method: 'POST',
        keyHeader: 'x-api-key',
        findKey,
        contentType: 'application/json',
        body: JSON.stringify({ query, variables: variables ?? null }),
        changes: kind === 'mutation',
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
  }

export const queryResult = operation('query')
export const mutationResult = operation('mutation')
