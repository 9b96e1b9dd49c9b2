import { randomUUID } from 'node:crypto'
import { readFileSync } from 'node:fs'
import { Hono } from 'hono'
import { getMapCheckedList, getMapCheckedMap, getMapCheckedString, type JsonMap } from '../src/core/json-readers'
import { getFormattedAmount, getFormattedAmountWithRupeeSymbol } from '../src/core/money'
import type english from '../src/texts/en.json'
import { isLanguageCode } from '../src/texts/languages'
import type { Environment } from './environment'
import { Paper } from './paper'
import { unitNames } from './world/units'
import { kept, type World } from './world/world'

interface Bill {
  traderId: string
  /** As the app has sent it. */
  content: JsonMap
  language: string
  expenses: readonly { title: string; api_key: string }[]
}

const bills = kept(() => new Map<string, Bill>())

/** Keeps a bill where nobody finds it without its address. */
export function keepBill(world: World, bill: Bill) {
  const address = `/pages/bills/${randomUUID()}.pdf`
  bills(world).set(address, bill)
  return address
}

export const billAt = (world: World, address: string) => bills(world).get(address)

type Texts = Readonly<Record<keyof typeof english, string>>

/** The words of the app itself, so that a bill reads as its pages do. */
const textsIn = (language: string): Texts =>
  JSON.parse(
    readFileSync(new URL(`../src/texts/${isLanguageCode(language) ? language : 'en'}.json`, import.meta.url), 'utf8'),
  )

const [left, soft, foot] = [36, '#52575c', 560]

/** A bill from top to bottom; a long one goes on overleaf. */
class BillPaper {
  private readonly text: Texts
  private readonly paper: Paper
  private y = 88

  constructor(private readonly bill: Bill) {
    this.text = textsIn(bill.language)
    const title = `${this.of('commission_type')} ${this.text.ezorvi}`
    this.paper = new Paper(title, title)
  }

  private readonly of = (key: string, map = this.bill.content) => getMapCheckedString(map, key)

  /** What a supplier writes before the buyer has sold the goods. */
  private get isEstimate() {
    return this.of('creator_role') === 'la' && this.of('commission_type') === this.text.ezorvi_type_commission
  }

  private get width() {
    return this.paper.width - 2 * left
  }

  private take(height: number) {
    if (this.y + height > foot) {
      this.paper.turnPage()
      this.y = left
    }
    this.y += height
    return this.y - height
  }

  private row(label: string, value: string, { size = 10, color = soft } = {}) {
    const y = this.take(size + 8)
    this.paper.write(label, { x: left, y, width: this.width * 0.6, size, color })
    this.paper.write(value, { x: left + this.width * 0.6, y, width: this.width * 0.4, size, isAtRight: true })
  }

  private amount(label: string, key: string, size?: number) {
    this.row(label, getFormattedAmountWithRupeeSymbol(this.of(key)), { size })
  }

  private line() {
    this.paper.line(this.take(12) + 4)
  }

  private trader(label: string, key: 'creator' | 'party', x: number, y: number) {
    const trader = getMapCheckedMap(this.bill.content, key)
    const width = this.width / 2 - 8
    this.paper.write(label, { x, y, width, size: 8, color: soft })
    this.paper.write(this.of('name', trader), { x, y: y + 12, width, size: 12 })
    const facts = ['business_name', 'mobile', 'location'].map((fact) => this.of(fact, trader)).filter(Boolean)
    for (const [index, fact] of facts.entries())
      this.paper.write(fact, { x, y: y + 29 + index * 12, width, size: 9, color: soft })
  }

  private traders() {
    const isBuyer = this.of('creator_role') === 'ca'
    const [own, other] = isBuyer ? [this.text.buyer, this.text.loader] : [this.text.loader, this.text.buyer]
    const y = this.take(72)
    this.trader(own, 'creator', left, y)
    this.trader(other, 'party', left + this.width / 2 + 8, y)
  }

  private lot(lot: JsonMap) {
    const unit = (key: string) => unitNames(this.bill.language).find(({ id }) => id === this.of(key, lot))?.value ?? ''
    const y = this.take(32)
    const half = this.width * 0.65
    this.paper.write(this.of('name', lot), { x: left, y, width: half, size: 11 })
    const total = getFormattedAmountWithRupeeSymbol(this.of('total', lot))
    this.paper.write(total, { x: left + half, y, width: this.width - half, size: 11, isAtRight: true })
    const packets = this.of('number_of_packets', lot)
    const figures = [
      `${getFormattedAmount(packets)} ${packets === '1' ? this.text.packet : this.text.packets}`,
      `${getFormattedAmount(this.of('packet_weight', lot))} ${unit('packet_weight_unit')}`,
      `${getFormattedAmountWithRupeeSymbol(this.of('price', lot))} / ${unit('price_unit')}`,
    ]
    this.paper.write(figures.join('  ·  '), { x: left, y: y + 14, width: this.width, size: 9, color: soft })
  }

  private expenses() {
    const expenses = getMapCheckedMap(this.bill.content, 'expenses')
    const all = [
      { title: `${this.text.commission} (${this.of('commission_perc', expenses)}%)`, api_key: 'commission_amount' },
      ...this.bill.expenses,
    ]
    for (const { title, api_key: key } of all) {
      const amount = this.of(key, expenses)
      if (Number(amount) > 0) this.row(title, getFormattedAmountWithRupeeSymbol(amount))
    }
  }

  draw() {
    const { text, isEstimate } = this
    this.row(text.zorvi_date, this.of('zorvi_date'))
    if (this.of('truck_detail')) this.row(text.truck_number, this.of('truck_detail'))
    this.line()
    this.traders()
    this.line()
    for (const lot of getMapCheckedList(this.bill.content, 'lots', (one) => one)) this.lot(lot)
    this.line()
    this.row(text.total_packets, getFormattedAmount(this.of('total_packets')))
    this.amount(isEstimate ? text.tentative_commodities_value : text.total_commodities_value, 'total_commodities_value')
    this.expenses()
    const deductions = this.of('total_expenses_value')
    if (deductions !== '0') this.row(text.total_expenses_value, `-${getFormattedAmountWithRupeeSymbol(deductions)}`)
    this.line()
    this.amount(
      isEstimate ? text.tentative_payable_amount : text.total_payable_amount_in_number,
      'total_payable_amount',
      13,
    )
    return this.paper.finish()
  }
}

/** The bills of the traders, drawn when they are asked for. */
export const billPages = new Hono<Environment>()

billPages.get('/:name', async (c) => {
  const bill = billAt(c.var.world, `/pages/bills/${c.req.param('name')}`)
  return bill ? c.body(await new BillPaper(bill).draw(), 200, { 'content-type': 'application/pdf' }) : c.notFound()
})
