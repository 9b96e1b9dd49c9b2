/*
 * Reckons what a bill of sale comes to and turns the bill into the body for the back end.
 * `eZorviPostBody` takes its sums from `getBillTotals`, and both get the price of a lot from
 * `getLotTotal`, so the lots in a body add up to its total. Nothing here keeps state or changes
 * the bill.
 */
import Big from 'big.js'
import type { RoleEnum } from '../../core/app-preferences'
import { convertDate, ddMMMMyyyyNoHyphen } from '../../core/dates'
import { toAmount, withDecimal } from '../../core/money'
import { type CommodityPickerModel, getCommodityName } from '../records/commodity-picker-model'
import { getDisplayAddress } from '../records/district'
import type { UserAgentModel } from '../records/user-agent-model'
import type { UserInfoModel } from '../records/user-profile-data'
import { getLotTotal, type LotItem } from './lot-item'

/** What has been entered for an expense, in whole rupees. */
export interface Expense {
  /**
   * Becomes the name of a field among the expenses of the body, so two expenses with the same key
   * would leave only the later amount there.
   */
  readonly apiKey: string
  readonly amount: number
}

/** A bill of sale with all that it needs. */
export interface EZorviPostModel {
  /** The kind by its name in the trader's language. */
  readonly zorviType: string
  readonly creatorRole: RoleEnum
  readonly creator: UserInfoModel
  readonly party: UserAgentModel
  readonly commodity: CommodityPickerModel
  /** yyyy-MM-dd */
  readonly date: string
  /** "" without a truck. */
  readonly truckDetail: string
  readonly lots: readonly LotItem[]
  /**
   * In percent, not as a fraction: 2.5 takes 25 off 1000. Fractions are allowed.
   */
  readonly commissionPercent: number
  readonly expenses: readonly Expense[]
}

const sum = (amounts: readonly number[]) => amounts.reduce((total, amount) => total + amount, 0)

/** All in whole rupees: the lots are rounded down, the commission up. */
export function getBillTotals({
  lots,
  commissionPercent,
  expenses,
}: Pick<EZorviPostModel, 'lots' | 'commissionPercent' | 'expenses'>) {
  const commodities = sum(lots.map(getLotTotal))
  // Reckoned in decimals because rounding up punishes the smallest excess: 1.1 % of 10000 must be
  // 110, and a trace more from binary fractions would make it 111.
  const commission = toAmount(commodities)!.times(commissionPercent).div(100).round(0, Big.roundUp).toNumber()
  const deductions = commission + sum(expenses.map(({ amount }) => amount))
  return {
    packets: sum(lots.map(({ packets }) => packets)),
    commodities,
    commission,
    /** The commission and all expenses. */
    deductions,
    payable: commodities - deductions,
  }
}

/**
 * A lot without a name goes out under that of the commodity. `toFixed` without digits writes the
 * rate in full, as in "25.5", and never with an exponent. The rate must be one that `toAmount` can
 * read.
 */
const lotBody = (lot: LotItem, commodityName: string) => ({
  name: lot.lotName || commodityName,
  number_of_packets: String(lot.packets),
  packet_weight: String(lot.weight),
  packet_weight_unit: String(lot.weightUnit.id),
  price: toAmount(lot.rate)!.toFixed(),
  price_unit: String(lot.priceUnit.id),
  total: String(getLotTotal(lot)),
})

/** A bill as it is sent. */
export function eZorviPostBody(bill: EZorviPostModel) {
  const { creator, party, commodity } = bill
  const totals = getBillTotals(bill)
  // `EZorviPdfs` uses the JSON text of this body to recognise a bill it has already drawn. The
  // same bill must therefore give the same fields in the same order, and a value such as the
  // current time would cause a new PDF on each call.
  return {
    commission_type: bill.zorviType,
    creator_role: bill.creatorRole,
    party_id: party.userId,
    commodity_id: commodity.id,
    zorvi_date: convertDate(bill.date, ddMMMMyyyyNoHyphen),
    truck_detail: bill.truckDetail,
    total_expenses_value: String(totals.deductions),
    total_packets: String(totals.packets),
    total_commodities_value: String(totals.commodities),
    total_payable_amount: String(totals.payable),
    creator: {
      name: creator.firstName,
      business_name: creator.businessName,
      mobile: creator.username,
      location: getDisplayAddress(creator.district),
    },
    party: {
      name: party.firstName,
      business_name: party.businessName,
      mobile: party.username,
      location: party.location,
    },
    expenses: {
      commission_perc: withDecimal(bill.commissionPercent),
      commission_amount: totals.commission,
      ...Object.fromEntries(bill.expenses.map(({ apiKey, amount }) => [apiKey, amount])),
    },
    lots: bill.lots.map((lot) => lotBody(lot, getCommodityName(commodity))),
  }
}
