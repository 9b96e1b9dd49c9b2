import type { CreatedOrder } from '../../backend/orders/order-post-model'
import { KeptForm } from '../../core/forms/kept-forms'
import { eZorviViewIntent } from '../../navigation/e-bill-intents'
import { getWayTo } from '../../navigation/home-intents'
import { type AnyPage, pageStack } from '../../navigation/page-stack'
import { AddLotsScreen } from './add-lots-screen'
import { AllFieldsScreen } from './all-fields-screens'
import { chooseCommodity, chooseParty } from './choose-details'
import { ConfirmScreen } from './confirm-screen'
import { DateTruckScreen } from './date-truck-screen'
import type { EZorviDraft } from './e-zorvi-draft'
import { sendEZorviEvent } from './events'
import { ExpensesScreen } from './expenses-screen'
import { FinalViewScreen } from './final-view-screen'
import { PartyCommodityScreen } from './party-commodity-screen'

/**
 * The pages of one bill, and where back leads from each. Up to the lots he goes step by step; from then on one page with
 * all details lies between the lots and the kinds, whichever way he goes:
 *
 *   kinds ⇄ party and commodity ⇄ date and truck → lots ⇄ expenses ⇄ review ⇄ confirmation → result
 *     ⇅                                              ⇅
 *     └───────────────── all details ────────────────┘
 */
export class EZorviWay {
  private hasSeenParty = false
  private lots?: AnyPage
  private details?: AnyPage
  private readonly kept: KeptForm

  constructor(
    readonly draft: EZorviDraft,
    /** The page with the kinds. */
    private readonly start: AnyPage,
    keptKey?: string,
  ) {
    this.kept = new KeptForm('bill', draft.getKept, keptKey)
    void start.closed.then(this.end)
  }

  /** Another bill takes its place, or none. */
  readonly end = () => void this.kept.leave()

  /** To the lots, where he had come to them: from there all that he had written is a tap away. */
  readonly resume = () => {
    const { lots, newLot, renewDay } = this.draft
    if (lots.peek().length === 0 && newLot.isEmpty.peek()) return this.goOn()
    // Midnight may have passed since he has come to the day of the bill.
    renewDay()
    return this.openLots()
  }

  /** From the kinds: to where he was, or to the first page that wants to know something. */
  readonly goOn = async () => {
    const { draft } = this
    if (this.lots) return this.openDetails()
    if (!draft.party.peek() && !(await chooseParty(draft))) return
    const hasCommodity = draft.commodity.peek() !== undefined || (await chooseCommodity(draft))
    // He may have left the bill from the page with the commodities.
    if (!this.start.isOpen) return
    pageStack.open(<PartyCommodityScreen draft={draft} onContinue={this.openDate} />)
    if (hasCommodity && !this.hasSeenParty) this.openDate()
    this.hasSeenParty = true
  }

  private readonly openDate = () => {
    pageStack.open(<DateTruckScreen draft={this.draft} onContinue={this.openLots} />)
  }

  private readonly openLots = () => {
    const step = { goOn: this.leaveLots, goBack: this.backFromLots }
    this.lots = pageStack.open(<AddLotsScreen draft={this.draft} step={step} />)
  }

  private openDetails() {
    this.details = pageStack.open(
      <AllFieldsScreen draft={this.draft} onContinue={this.goOnToLots} onBack={this.backToStart} />,
    )
  }

  /** The details lie below the lots already, or come over them. */
  private readonly backFromLots = () => {
    if (this.details?.isOpen) this.lots?.close()
    else this.openDetails()
  }

  private readonly goOnToLots = () => {
    if (this.lots?.isOpen) return this.details?.close()
    sendEZorviEvent('app_ezorvi_details_submit', 'CLICK', this.draft.getDetails())
    return this.openLots()
  }

  private readonly backToStart = () => {
    pageStack.remove(pageStack.getAbove(this.start))
  }

  private readonly leaveLots = () => {
    if (this.draft.isExpenseAllowed) pageStack.open(<ExpensesScreen draft={this.draft} onContinue={this.openReview} />)
    else this.openReview()
  }

  private readonly openReview = () => {
    pageStack.open(<FinalViewScreen draft={this.draft} onConfirm={this.openConfirmation} />)
  }

  private readonly openConfirmation = () => {
    const { draft, kept, showResult, leave } = this
    pageStack.open(<ConfirmScreen draft={draft} kept={kept} onCreated={showResult} onLeave={leave} />)
  }

  /** With all its pages, whichever of them is in front. */
  private readonly leave = () => {
    pageStack.remove([this.start, ...pageStack.getAbove(this.start)])
  }

  /** From the result he goes home, or to the order. */
  private readonly showResult = (order: CreatedOrder, address: string) => {
    const result = eZorviViewIntent({ address, order })
    pageStack.remove(getWayTo(this.start).filter((page) => page !== result))
  }
}
