import { getMapCheckedDouble, getMapCheckedList, getMapCheckedString } from '../../src/core/json-readers'
import { keepBill } from '../bills'
import { type Ask, done, type Language, languageOf, refused, type SandboxService } from '../service'
import { unitNames } from '../world/units'

const expenses = [
  { api_key: 'labour', max_amount_allowed: 50_000, en: 'Labour', hi: 'मज़दूरी' },
  { api_key: 'market_fee', max_amount_allowed: 100_000, en: 'Market fee', hi: 'मंडी शुल्क' },
  { api_key: 'advance', max_amount_allowed: 0, en: 'Advance paid', hi: 'दिया गया एडवांस' },
  { api_key: 'freight', max_amount_allowed: 200_000, en: 'Freight', hi: 'भाड़ा' },
]

const texts = {
  en: {
    packets: 'From 1 to 10,000 packets in a lot',
    lotName: 'The name may have 20 letters',
    commission: 'The commission may be 10% at most',
    expense: (most: string) => `At most ₹${most}`,
  },
  hi: {
    packets: 'एक लॉट में 1 से 10,000 पैकेट',
    lotName: 'नाम में 20 अक्षर तक हो सकते हैं',
    commission: 'कमीशन 10% तक हो सकता है',
    expense: (most: string) => `₹${most} तक`,
  },
}

const expenseFields = (language: Language) =>
  expenses.map(({ api_key, max_amount_allowed: most, [language]: title }, index) => ({
    title,
    api_key,
    index: index + 1,
    ...(most > 0 && { max_amount_allowed: most, field_error: texts[language].expense(most.toLocaleString('en-IN')) }),
  }))

function configuration(ask: Ask) {
  const language = languageOf(ask)
  const text = texts[language]
  return {
    max_lot_allowed: 20,
    max_lot_name_digit: 20,
    lot_name_error: text.lotName,
    max_packet_allowed: 10_000,
    max_packet_allowed_error: text.packets,
    quantity_units: unitNames(ask.query.lang).map(({ id, value }) => ({ id: Number(id), value })),
    expense_fields: expenseFields(language),
    max_commission_perc: 10,
    max_commission_perc_error: text.commission,
    commission_expense_allowed: true,
    bilti_expense_allowed: true,
    tutorial_time: 5,
    is_tutorial_allowed: true,
  }
}

/** What is wrong with a bill; nothing when it adds up. */
function findFault({ world, trader, body }: Ask) {
  const amount = (key: string) => getMapCheckedDouble(body, key)
  const party = world.traderWithId(getMapCheckedString(body, 'party_id'))
  const totals = getMapCheckedList(body, 'lots', (lot) => getMapCheckedDouble(lot, 'total'))
  const commodities = totals.reduce((sum, total) => sum + total, 0)
  if (!party || !world.canTrade(trader, party)) return 'Please choose a counterparty'
  if (totals.length === 0) return 'Please add a lot'
  if (commodities !== amount('total_commodities_value')) return 'The lots do not add up'
  if (commodities - amount('total_expenses_value') !== amount('total_payable_amount')) return 'The bill does not add up'
  return amount('total_payable_amount') < 1 ? 'Nothing is left to pay' : undefined
}

function createBill(ask: Ask) {
  const fault = findFault(ask)
  if (fault) return refused(fault, 90)
  const { world, trader, body, query } = ask
  const url = keepBill(world, {
    traderId: trader.id,
    content: body,
    language: query.lang ?? '',
    expenses: expenseFields(languageOf(ask)),
  })
  return done({ url })
}

export const eBills: SandboxService = {
  signedIn: {
    'GET APP /v2/account/ezorvi/config': (ask) => done(configuration(ask)),
    'POST APP /v2/order/create/ezorvi': createBill,
  },
}
