import {
  getMapCheckedDouble,
  getMapCheckedInt,
  getMapCheckedList,
  getMapCheckedMap,
  getMapCheckedString,
  getMapCheckedTexts,
  getMapCheckedTruth,
  type JsonMap,
  nonNullNotEmpty,
} from '../../core/json-readers'

/** Finds one member of a record in what the back end sent. */
export type Field<Value> = (map: JsonMap) => Value

type RecordOf<Fields extends Record<string, Field<unknown>>> = {
  readonly [Name in keyof Fields]: ReturnType<Fields[Name]>
}

/** Makes the reader of a record from the table of its members. */
export const recordReader =
  <Fields extends Record<string, Field<unknown>>>(fields: Fields): Field<RecordOf<Fields>> =>
  (map) =>
    Object.fromEntries(Object.entries(fields).map(([name, read]) => [name, read(map)])) as RecordOf<Fields>

/** A text that is sent empty counts as absent. */
export const text =
  (key: string, absent = ''): Field<string> =>
  (map) =>
    getMapCheckedString(map, key) || absent

/** A word of the back end's that the app knows, such as "ca" or "approved", in whichever letters it is sent. */
export const code =
  (key: string, absent = ''): Field<string> =>
  (map) =>
    text(key, absent)(map).toLowerCase()

export const texts =
  (key: string): Field<string[]> =>
  (map) =>
    getMapCheckedTexts(map, key)

export const flag =
  (key: string, absent = false): Field<boolean> =>
  (map) =>
    getMapCheckedTruth(map, key, absent)

/** A number that is sent as a text counts too. */
export const whole =
  (key: string, absent = 0): Field<number> =>
  (map) =>
    getMapCheckedInt(map, key, absent)

export const decimal =
  (key: string): Field<number> =>
  (map) =>
    getMapCheckedDouble(map, key)

/** The same where it matters whether the number was sent: one that is missing is no 0. */
export const toldDecimal =
  (key: string): Field<number | undefined> =>
  (map) => {
    const number = getMapCheckedDouble(map, key, Number.NaN)
    return Number.isNaN(number) ? undefined : number
  }

export const toldWhole =
  (key: string): Field<number | undefined> =>
  (map) => {
    const number = toldDecimal(key)(map)
    return number === undefined ? undefined : Math.trunc(number)
  }

/** One of several values, by the word or number that is sent for it; `other` for a word that the app doesn't know. */
export const choice =
  <Value>(key: string, values: Readonly<Record<string, Value>>, other: Value, absent = other): Field<Value> =>
  (map) => {
    const sent = getMapCheckedString(map, key).toLowerCase()
    if (sent === '') return absent
    return Object.hasOwn(values, sent) ? values[sent]! : other
  }

export const rows =
  <Row>(key: string, read: Field<Row | undefined>): Field<Row[]> =>
  (map) =>
    getMapCheckedList(map, key, read)

/** A member or a whole record that lies in an object of its own. */
export const inside =
  <Value>(key: string, read: Field<Value>): Field<Value> =>
  (map) =>
    read(getMapCheckedMap(map, key))

/** A record that exists only when something was sent for it. */
export const unlessEmpty =
  <Value>(read: Field<Value>): Field<Value | undefined> =>
  (map) =>
    nonNullNotEmpty(map) ? read(map) : undefined

/** For the rows of a list. One without its id is left out: nobody could open it. */
export const rowReader =
  <Name extends string, Row extends Readonly<Record<Name, string>>>(
    read: Field<Row>,
    id: Name,
  ): Field<Row | undefined> =>
  (map) => {
    const row = read(map)
    return row[id] ? row : undefined
  }
