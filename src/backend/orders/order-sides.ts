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
  ca: { dateKey: 'received_date', label: 'labelArrivalDate', own: 'receivedDate' },
  la: { dateKey: 'dispatch_date', label: 'labelDispatchDate', own: 'dispatchDate' },
} as const

const datingOf = (creatorRole: string) => dating[creatorRole === 'ca' ? 'ca' : 'la']

/** Under which key a new order carries its date. */
export const getCreateOrderDateKey = (creatorRole: string) => datingOf(creatorRole).dateKey

/** "Arrival Date" or "Dispatch Date" */
export const getCreateOrderDisplayDateLabel = (creatorRole: string) => datingOf(creatorRole).label

/** Puts the trader's own value and his counterparty's under `ca`, the buyer, and `la`, the supplier. */
export const getSides = <Value>(own: Value, counterparty: Value): Record<RoleEnum, Value> =>
  getUserRoleEnum() === 'ca' ? { ca: own, la: counterparty } : { ca: counterparty, la: own }

/** The trader on the other side of an order. */
export const getCounterPartyUser = (order: Order) => (getUserRoleEnum() === 'ca' ? order.la : order.ca)

/** The day of arrival or dispatch, whichever its creator has recorded, as yyyy-MM-dd. */
export const getOwnDate = (order: Order) => order[datingOf(order.creatorRole).own]

const getListDate = (order: Order) => getOwnDate(order) || order.receivedDate || order.dispatchDate || order.orderDate

/** 05-Jan-2024, as lists show it. */
export const getOrderDate = (order: Order) => convertDate(getListDate(order), ddMMMyyyy)

/** March 2024, or "" when the order has no date. */
export function getOrderMonth(order: Order) {
  const date = getListDate(order)
  return getDay(date) ? getMMYYYYDate(date) : ''
}

/** 05-Jan-2024, as the order's own page shows it; without such a day, the one on which it was recorded. */
export function getArrivalDispatchDateFormatted(order: Order) {
  const day = getDay(getOwnDate(order)) ?? getDateFromString(order.orderCreationDate)
  return day ? formattedDateFromDateTime(day, ddMMMyyyy) : ''
}

const addressOf = (district: Order['sourceDistrict']) => (district ? getDisplayAddress(district) : '')

/** The goods travel from the supplier's place to the buyer's, unless the order names others. */
export const getDisplaySourceLocation = ({ sourceDistrict, la }: Order) => addressOf(sourceDistrict ?? la?.district)
export const getDisplayDestinationLocation = ({ targetDistrict, ca }: Order) =>
  addressOf(targetDistrict ?? ca?.district)
