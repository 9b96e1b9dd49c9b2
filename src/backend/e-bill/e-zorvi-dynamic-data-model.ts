import type { JsonMap } from '../../core/json-readers'
import { toAmount, toKilograms } from '../../core/money'
import { readUnitModel, type UnitModel } from '../records/dash-board-config-model'
import { type Field, flag, recordReader, rows, text, whole } from '../records/fields'

const readExpenseConfigModel = recordReader({
  title: text('title'),
  /** The key under which a bill carries the amount of this expense. */
  apiKey: text('api_key'),
  index: whole('index'),
  /** Whole rupees; 0 for any amount. */
  maxValueAllowed: whole('max_amount_allowed'),
  fieldError: text('field_error'),
})

/** An expense that can be taken off a bill. */
export type ExpenseConfigModel = ReturnType<typeof readExpenseConfigModel>

const readExpenses = (map: JsonMap) =>
  rows('expense_fields', readExpenseConfigModel)(map).sort((one, other) => one.index - other.index)

/** Leaves out units that the app can't convert into kilograms: it could reckon no price with them. */
export const onlyKnownUnits = (units: readonly UnitModel[]) =>
  units.filter(({ id }) => toKilograms(1, String(id)) !== undefined)

const amount =
  (key: string, absent: number): Field<number> =>
  (map) =>
    toAmount(text(key)(map))?.toNumber() ?? absent

export type EZorviDynamicDataModel = ReturnType<typeof readEZorviDynamicDataModel>

/** How bills are set up for a trader. */
export const readEZorviDynamicDataModel = recordReader({
  maxLots: whole('max_lot_allowed', 20),
  maxLotNameLength: whole('max_lot_name_digit', 20),
  lotNameError: text('lot_name_error'),
  /** In one lot. */
  maxPackets: whole('max_packet_allowed', 4),
  packetError: text('max_packet_allowed_error'),
  units: (map) => onlyKnownUnits(rows('quantity_units', readUnitModel)(map)),
  expenses: readExpenses,
  maxCommissionPercent: amount('max_commission_perc', 10.5),
  commissionError: text('max_commission_perc_error'),
  /** Whether a bill on commission, or a bilti, has a step for its expenses. */
  isCommissionExpenseAllowed: flag('commission_expense_allowed'),
  isBiltiExpenseAllowed: flag('bilti_expense_allowed'),
  isTutorialAllowed: flag('is_tutorial_allowed'),
  /** After how many seconds the tour begins. */
  tutorialTime: whole('tutorial_time'),
})
