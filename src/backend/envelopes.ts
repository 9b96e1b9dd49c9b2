import { type DocumentKey, readDocument, writeDocument } from '../core/document-store'
import {
  getMapCheckedInt,
  getMapCheckedMap,
  getMapCheckedString,
  getMapCheckedTruth,
  isJsonMap,
  type JsonMap,
  readRows,
} from '../core/json-readers'
import { done, type Outcome } from '../core/outcome'

/** Reads a reply: the envelope, which is a code that says yes or no and a message, and the data in it. */
export type ReadReply<Reply> = (reply: JsonMap) => Outcome<Reply>

type Payload<Reply> = (data: unknown) => Reply

const envelope =
  (codeKey: string, messageKey: string, successCode: number, inside = (reply: JsonMap) => reply) =>
  <Reply>(read: Payload<Reply>, furtherCodes: readonly number[] = []): ReadReply<Reply> =>
  (reply) => {
    const fields = inside(reply)
    const code = getMapCheckedInt(fields, codeKey)
    const message = getMapCheckedString(fields, messageKey)
    if (!message && !getMapCheckedString(fields, codeKey)) throw new TypeError('The reply says neither yes nor no')
    return code === successCode || furtherCodes.includes(code)
      ? done(read(fields.data ?? undefined), message)
      : { status: 'refused', message, code, data: fields.data }
  }

const standard = envelope('response_code', 'ui_message', 80)
/** Some services explain a refusal only in the message for developers. */
const explained = envelope('response_code', 'developer_message', 80)
const referral = envelope('success', 'message', 1, (reply) => {
  const result = getMapCheckedMap(reply, 'result')
  return getMapCheckedTruth(result, 'success', false) ? { ...result, success: 1 } : result
})

/** Turns one object into its record. Without a reader the object itself is the record. */
type Read<Reply> = (fields: JsonMap) => Reply
const asItIs = <Reply>(fields: JsonMap) => fields as Reply

const object =
  <Reply>(read: Read<Reply>): Payload<Reply> =>
  (data = {}) => {
    if (!isJsonMap(data)) throw new TypeError('The reply holds no object')
    return read(data)
  }

const list =
  <Row>(read: Read<Row | undefined>): Payload<Row[]> =>
  (data = []) => {
    if (!Array.isArray(data)) throw new TypeError('The reply holds no list')
    return readRows(data, read)
  }

/** An object; some services know further codes of success. */
export const data = <Reply = JsonMap>(read: Read<Reply> = asItIs, ...furtherCodes: number[]) =>
  standard(object(read), furtherCodes)

/** A list of objects; one that can't be read is left out. */
export const rows = <Row = JsonMap>(read: Read<Row | undefined> = asItIs) => standard(list(read))

/** Yes or no, and a message. */
export const consent = standard(() => {})

/** Fails where a reply holds no data: the amounts that are missing would be read as zeros. */
const given =
  <Reply>(read: Payload<Reply>): Payload<Reply> =>
  (data) => {
    if (data === undefined) throw new TypeError('The reply holds nothing')
    return read(data)
  }

/** `data`, `rows` and `consent` for the referral service, which has an envelope of its own. */
export const referralData = <Reply = JsonMap>(read: Read<Reply> = asItIs) => referral(given(object(read)))
export const referralRows = <Row = JsonMap>(read: Read<Row | undefined> = asItIs) => referral(list(read))
export const referralConsent = referral(() => {})

const namedId =
  (key: string): Payload<string> =>
  (data) =>
    isJsonMap(data) ? getMapCheckedString(data, key) : ''

/** The id of what was created, "" when the reply doesn't name it. */
export const createdId = (key: string) => standard(namedId(key))

/** `createdId` and `consent` for services that explain a refusal only in the message for developers. */
export const explainedId = (key: string) => explained(namedId(key))
export const explainedConsent = explained(() => {})

/** A reply that comes without an envelope. */
export const bare =
  <Reply = JsonMap>(read: Read<Reply> = asItIs): ReadReply<Reply> =>
  (reply) =>
    done(read(reply))

/** Keeps the whole reply for the next start, once it could be read. */
export const kept =
  <Reply>(key: DocumentKey, read: ReadReply<Reply>): ReadReply<Reply> =>
  (reply) => {
    const outcome = read(reply)
    if (outcome.status === 'done') writeDocument(key, reply)
    return outcome
  }

/** The reply that `kept` has stored; nothing when there is none or it can't be read. */
export function restored<Reply>(key: DocumentKey, read: ReadReply<Reply>): Reply | undefined {
  try {
    const outcome = read(readDocument(key))
    return outcome.status === 'done' ? outcome.value : undefined
  } catch {
    return undefined
  }
}
