import { getUserRoleEnum, type RoleEnum } from '../../core/app-preferences'
import {
  convertDate,
  ddMMMyyyy,
  formattedDateFromDateTime,
  getDateFromString,
  getDay,
  getMMYYYYDate,
} from '../../core/dates'
import { getDisplayAddress } from '../records/district'
import type { Order } from './order'

/** The buyer dates an order by the arrival of the goods, the supplier by their dispatch. */
const dating = {
  ca: { dateKey: 'received_date', label: 'labelArrivalDate', own: 'receivedDate', other: 'dispatchDate' },
  la: { dateKey: 'dispatch_date', label: 'labelDispatchDate', own: 'dispatchDate', other: 'receivedDate' },
} as const

const datingOf = (creatorRole: string) => dating[creatorRole === 'ca' ? 'ca' : 'la']

/** Under which key a new order carries its date. */
export const getCreateOrderDateKey = (creatorRole: string) => datingOf(creatorRole).dateKey

/** "Arrival Date" or "Dispatch Date" */
export const getCreateOrderDisplayDateLabel = (creatorRole: string) => datingOf(creatorRole).label

/** Something of the trader's own and of his counterparty's, as buyer (`ca`) and supplier (`la`). */
export const getSides = <Value>(own: Value, counterparty: Value): Record<RoleEnum, Value> =>
  getUserRoleEnum() === 'ca' ? { ca: own, la: counterparty } : { ca: counterparty, la: own }

/** The trader on the other side of an order. */
export const getCounterPartyUser = (order: Order) => (getUserRoleEnum() === 'ca' ? order.la : order.ca)

/** 05-Jan-2024, as lists show it. */
export function getOrderDate(order: Order) {
  const { own, other } = datingOf(order.creatorRole)
  return convertDate(order[own] || order[other], ddMMMyyyy)
}

/** 5-Jan-2024, as the order itself shows it; without that date, the day on which it was recorded. */
export function getArrivalDispatchDateFormatted(order: Order) {
  const day = getDay(order[datingOf(order.creatorRole).own]) ?? getDateFromString(order.orderCreationDate)
  return day ? formattedDateFromDateTime(day, 'd-MMM-yyyy') : ''
}

/** March 2024, or "" when the order has no date. */
export function getOrderMonth({ dispatchDate, receivedDate }: Order) {
  const date = dispatchDate || receivedDate
  return getDay(date) ? getMMYYYYDate(date) : ''
}

const addressOf = (district: Order['sourceDistrict']) => (district ? getDisplayAddress(district) : '')

/** The goods travel from the supplier's place to the buyer's, unless the order names others. */
export const getDisplaySourceLocation = ({ sourceDistrict, la }: Order) => addressOf(sourceDistrict ?? la?.district)
export const getDisplayDestinationLocation = ({ targetDistrict, ca }: Order) =>
  addressOf(targetDistrict ?? ca?.district)
