/*
 * Tells whether a trader may remind one of his buyers of a debt, and notes the time when he does.
 * No message is sent from here.
 */
import { getMapCheckedMap, getMapCheckedString } from '../../src/core/json-readers'
import { type Ask, done, refused, type SandboxService } from '../service'
import { kept, type Order } from '../world/world'

const untilNext = 24 * 3_600_000

/** When each buyer was last reminded, of one order or of all that he owes. */
const lastReminders = kept(() => new Map<string, number>())

/**
 * Without an order id the last part of the key is empty, so a reminder of everything owed is
 * counted apart from one about a single order.
 */
const subjectOf = ({ trader }: Ask, partyId: string, orderId: string) => `${trader.id} ${partyId} ${orderId}`

function answer({ world }: Ask, subject: string) {
  // Without an earlier reminder this is 0, so one is allowed at once. Otherwise it is the last
  // time plus 24 hours, in milliseconds, while next_reminder is given in seconds.
  const next = (lastReminders(world).get(subject) ?? -untilNext) + untilNext
  return { allowed: Date.now() >= next, next_reminder: Math.trunc(Math.max(next, 0) / 1000) }
}

function remind(ask: Ask) {
  const { trader, world, body } = ask
  const data = getMapCheckedMap(body, 'data')
  const partyId = getMapCheckedString(data, 'cp_id')
  const orderId = getMapCheckedString(data, 'order_id')
  const subject = subjectOf(ask, partyId, orderId)
  if (trader.role !== 'la' || !world.partiesOf(trader).some(({ id }) => id === partyId))
    return refused('Only your own buyers can be reminded')
  const isDue = (order: Order) => order.displayId === orderId && world.unsettledAmount(order) > 0
  if (orderId && !world.ordersOf(trader).some(isDue)) return refused('Nothing is due for this order')
  if (!answer(ask, subject).allowed) return refused('You have reminded this buyer today')
  // Set before answering, so the reply already says that no further one is allowed and when the
  // next can follow.
  lastReminders(world).set(subject, Date.now())
  return done(answer(ask, subject))
}

export const reminders: SandboxService['signedIn'] = {
  'GET APP /communication/reminder/allowed': (ask) =>
    done(answer(ask, subjectOf(ask, ask.query.cp_id ?? '', ask.query.order_id ?? ''))),
  'POST APP /communication/initiate': remind,
  'POST APP /communication/initiate/managed': remind,
}
