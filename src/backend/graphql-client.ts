import { AppSecretConfig } from '../core/app-secret-config'
import { getMapCheckedString, isJsonMap, type JsonMap } from '../core/json-readers'
import { done, type Outcome } from '../core/outcome'
import { exchange } from './exchange'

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
