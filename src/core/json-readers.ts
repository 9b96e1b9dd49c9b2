export type JsonMap = Readonly<Record<string, unknown>>

export const isJsonMap = (value: unknown): value is JsonMap =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

const present = (map: JsonMap | null | undefined, key: string) =>
  map && Object.hasOwn(map, key) ? (map[key] ?? undefined) : undefined

const textForm = (value: unknown) => (typeof value === 'object' ? JSON.stringify(value) : String(value))

export function getMapCheckedString(map: JsonMap | null | undefined, key: string, absent = ''): string {
  const value = present(map, key)
  return value === undefined ? absent : textForm(value)
}

const truths: Readonly<Record<string, boolean>> = { true: true, 1: true, false: false, 0: false }

/** Yes or no, whether it is sent as true, "True", 1 or "1". What is missing or says neither keeps its default. */
export function getMapCheckedTruth<Absent extends boolean | undefined>(
  map: JsonMap | null | undefined,
  key: string,
  absent: Absent,
): boolean | Absent {
  const word = getMapCheckedString(map, key).trim().toLowerCase()
  return Object.hasOwn(truths, word) ? truths[word]! : absent
}

const decimalNumber = /^[+-]?(\d+\.?\d*|\.\d+)(e[+-]?\d+)?$/i

/** The number in a value of any kind. */
export function getMapCheckedDouble(map: JsonMap | null | undefined, key: string, absent = 0): number {
  const value = getMapCheckedString(map, key).trim()
  return decimalNumber.test(value) ? Number(value) : absent
}

/** The same, without its fraction. */
export const getMapCheckedInt = (map: JsonMap | null | undefined, key: string, absent = 0) =>
  Math.trunc(getMapCheckedDouble(map, key, absent)) || 0

/** The object under the key; an empty one when there is none. */
export function getMapCheckedMap(map: JsonMap | null | undefined, key: string): JsonMap {
  const value = present(map, key)
  return isJsonMap(value) ? value : {}
}

/** The rows that could be read; one that can't is left out. */
export function getMapCheckedList<Row>(
  map: JsonMap | null | undefined,
  key: string,
  read: (row: JsonMap) => Row | undefined,
): Row[] {
  const value = present(map, key)
  return Array.isArray(value) ? readRows(value, read) : []
}

export function readRows<Row>(rows: readonly unknown[], read: (row: JsonMap) => Row | undefined): Row[] {
  return rows.flatMap((row) => {
    try {
      const record = isJsonMap(row) ? read(row) : undefined
      return record === undefined ? [] : [record]
    } catch {
      return []
    }
  })
}

export function getMapCheckedTexts(map: JsonMap | null | undefined, key: string): string[] {
  const value = present(map, key)
  return Array.isArray(value) ? value.filter((item) => item !== null).map(textForm) : []
}

/** The members that are texts. */
export const onlyTexts = (map: JsonMap): Readonly<Record<string, string>> =>
  Object.fromEntries(Object.entries(map).filter((entry): entry is [string, string] => typeof entry[1] === 'string'))

/** What a stored or received JSON text says; nothing when it is none. */
export function parseJson(text: string | null | undefined): unknown {
  try {
    return JSON.parse(text ?? '')
  } catch {
    return undefined
  }
}

/** The same for an object. */
export function parseJsonMap(text: string | null | undefined): JsonMap | undefined {
  const value = parseJson(text)
  return isJsonMap(value) ? value : undefined
}

/** The whole number in a text; 0 for anything else, "12.5" included. */
export function typeCastToInt(text: string | null | undefined): number {
  const trimmed = (text ?? '').trim()
  return /^[+-]?(\d+|0x[\da-f]+)$/i.test(trimmed) ? Number(trimmed.replace(/^\+/, '')) || 0 : 0
}

/** Whether there is something in it: a text, list or map that is not empty, a number that is not 0. */
export function nonNullNotEmpty(value: unknown): boolean {
  if (typeof value === 'string' || Array.isArray(value)) return value.length > 0
  if (typeof value === 'number') return value !== 0
  return isJsonMap(value) && Object.keys(value).length > 0
}
