import { buildSchema, graphql, Kind, parse } from 'graphql'
import { getMapCheckedMap, getMapCheckedString, type JsonMap, parseJsonMap } from '../src/core/json-readers'
import type { Ask } from './service'
import { services } from './services'

const graphs = services.flatMap(({ graph }) => graph ?? [])

const rootType = (name: string, fields: string[]) => (fields.length ? `type ${name} {\n${fields.join('\n')}\n}` : '')

const schema = buildSchema(`
  enum Role { ca la }
  ${graphs.map(({ types = '' }) => types).join('\n')}
  ${rootType(
    'Query',
    graphs.flatMap(({ queries }) => queries ?? []),
  )}
  ${rootType(
    'Mutation',
    graphs.flatMap(({ mutations }) => mutations ?? []),
  )}
`)

const resolvers = Object.assign({}, ...graphs.map((graph) => graph.resolvers)) as Record<string, unknown>

/** The fields that the first operation of a request's document begins with. */
export function rootFields(body: string): string[] {
  try {
    const { definitions } = parse(getMapCheckedString(parseJsonMap(body), 'query'))
    const operation = definitions.find((definition) => definition.kind === Kind.OPERATION_DEFINITION)
    return (operation?.selectionSet.selections ?? []).flatMap((field) =>
      field.kind === Kind.FIELD ? field.name.value : [],
    )
  } catch {
    return []
  }
}

export async function runDocument(ask: Ask): Promise<JsonMap> {
  const { data, errors } = await graphql({
    schema,
    source: getMapCheckedString(ask.body, 'query'),
    variableValues: getMapCheckedMap(ask.body, 'variables'),
    rootValue: resolvers,
    contextValue: ask,
  })
  return errors ? { data, errors } : { data }
}
