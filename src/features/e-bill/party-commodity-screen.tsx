/*
 * Lets the user settle the counterparty and the commodity of a draft and calls onContinue once a
 * choice is complete. The handlers ask through the choose functions, whose falsy result means that
 * nothing was chosen and the screen stays.
 */
import { ContinueButton } from '../../ui/buttons/continue-button'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { changeCommodity, chooseCommodity, chooseParty } from './choose-details'
import { CommodityBlock, PartyBlock, sendPartyEvent } from './detail-blocks'
import type { EZorviDraft } from './e-zorvi-draft'
import { sendEZorviEvent } from './events'
import { StepsInModule } from './steps-in-module'

interface Props {
  draft: EZorviDraft
  onContinue: () => unknown
}

const titles = {
  ca: { party: 'ezorvi_loader_details', both: 'loader_detail_and_commodity' },
  la: { party: 'buyer_details', both: 'buyer_detail_and_commodity' },
} as const

/** The step with the counterparty and the commodity. Whoever chooses another of them goes on at once. */
export class PartyCommodityScreen extends BaseScreen<Props> {
  override onScreenReady() {
    // Sent only while no commodity is chosen, so a draft that already has one opens without this
    // event.
    if (!this.props.draft.commodity.peek()) sendEZorviEvent('app_ezorvi_details_screen', 'PAGE_LOAD', { type: 'new' })
  }

  private readonly changeParty = async () => {
    const { draft, onContinue } = this.props
    sendPartyEvent(draft)
    if (!(await chooseParty(draft))) return
    // A new party alone is enough if there is a commodity; otherwise the choice of one follows
    // directly, and breaking that off keeps the user here.
    if (draft.commodity.peek() || (await chooseCommodity(draft))) onContinue()
  }

  private readonly changeCommodity = async () => {
    if (await changeCommodity(this.props.draft)) this.props.onContinue()
  }

  private readonly goOn = async () => {
    const { draft, onContinue } = this.props
    // Asks only for what is missing: with a commodity in the draft, the button goes on without a
    // question.
    if (!draft.commodity.peek() && !(await chooseCommodity(draft))) return
    sendEZorviEvent('app_ezorvi_details_submit', 'CLICK', draft.getDetails())
    onContinue()
  }

  override getToolBar() {
    const { draft } = this.props
    // Read with value, unlike the peek in the handlers, so that the head is drawn again when a
    // commodity arrives: the steps done go from 2 to 3 and the title names both parts.
    const hasCommodity = draft.commodity.value !== undefined
    return (
      <>
        <ToolBar title={draft.title} onBack={this.performBack} />
        <StepsInModule
          title={titles[draft.creatorRole][hasCommodity ? 'both' : 'party']}
          completedSteps={hasCommodity ? 3 : 2}
          isExpenseAllowed={draft.isExpenseAllowed}
        />
      </>
    )
  }

  override getBody() {
    const { draft } = this.props
    return (
      <>
        <PartyBlock draft={draft} onTap={this.changeParty} />
        <CommodityBlock draft={draft} onTap={this.changeCommodity} />
      </>
    )
  }

  override getBottomBar() {
    return <ContinueButton onTap={this.goOn} />
  }
}
