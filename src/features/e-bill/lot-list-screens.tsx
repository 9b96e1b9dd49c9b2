/*
 * Two screens share one draft: a list of lots to read with their total, and above it a list in
 * which a lot can be corrected or deleted. Both draw from the signal draft.lots, so what the upper
 * screen changes needs no handing back to the lower one. An edit waits for the page that returns
 * the corrected lot, a deletion waits for an answer, and both end in draft.replaceLot. The buttons
 * at the foot store nothing: they report the tap and go back.
 */
import { Pencil, Trash2 } from 'lucide-preact'
import type { LotItem } from '../../backend/e-bill/lot-item'
import { showToast } from '../../core/messages'
import { pageStack } from '../../navigation/page-stack'
import { fill } from '../../texts/fill'
import { getString } from '../../texts/localization'
import { BottomButton } from '../../ui/buttons/button'
import { Pressable } from '../../ui/buttons/pressable'
import { DividerDottedLine } from '../../ui/cards/divider'
import { TextWithIcon } from '../../ui/cards/text-with-icon'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import type { EZorviDraft } from './e-zorvi-draft'
import { EditLotScreen } from './edit-lot-screen'
import { sendBackEvent, sendEZorviEvent } from './events'
import { LotCard } from './lot-card'
import { askToDeleteLot } from './questions'
import { TotalBar } from './total-bar'

interface Props {
  draft: EZorviDraft
}

/**
 * Shared by the link to the edit page and by the edit and delete links under each lot.
 */
const link = 'subTitle2_14ptMedium gap-2 text-berry'

/** "Onion" Lots */
export const getLotsTitle = ({ commodityName }: EZorviDraft) => `"${commodityName.value}" ${getString('lots')}`

/** Leads to the page on which lots are corrected. */
export const EditLotsLink = ({ draft }: Props) => (
  <Pressable
    id="edit_lots"
    onTap={() => {
      sendEZorviEvent('app_ezorvi_lot_edit_lot', 'CLICK')
      // Nobody waits for this page to close, since its changes go straight into the draft that
      // both screens hold.
      pageStack.open(<LotListEditScreen draft={draft} />)
    }}
    class="shrink-0 py-1"
  >
    <TextWithIcon
      title={getString('edit_lots')}
      icon={<Pencil size={16} strokeWidth={1.5} />}
      iconSide="right"
      class={link}
    />
  </Pressable>
)

/** The lots so far, to be read. */
export class LotListScreen extends BaseScreen<Props> {
  override onScreenReady() {
    sendEZorviEvent('app_ezorvi_lot_details_screen', 'PAGE_LOAD')
  }

  override backPressedForTracking() {
    sendBackEvent('lot list')
  }

  /**
   * Differs from the arrow in the tool bar by its event only: both end in performBack, as the lots
   * are in the draft already.
   */
  private readonly confirm = () => {
    sendEZorviEvent('app_ezorvi_lot_submit', 'CLICK')
    this.performBack()
  }

  override getToolBar() {
    return <ToolBar title={getString('ezorvi_step_three')} onBack={this.performBack} />
  }

  override getBody() {
    const { draft } = this.props
    return (
      <>
        <div class="flex items-center justify-between gap-4 bg-ground px-4 py-3">
          <h2 class="subTitle1_16ptMedium min-w-0 wrap-anywhere text-ink">{getLotsTitle(draft)}</h2>
          <EditLotsLink draft={draft} />
        </div>
        <div class="flex flex-col gap-4 p-4">
          {draft.lots.value.map((lot, index) => (
            <LotCard key={index} lot={lot} commodityName={draft.commodityName.value} />
          ))}
        </div>
      </>
    )
  }

  override getBottomBar() {
    // The amount is the value of the goods before anything is taken off: for goods of ₹1,000 with
    // ₹25 of expenses it takes the 1,000, not the 975 to be paid. A tentative bill changes the
    // label, not the figure.
    const { isTentative, totals } = this.props.draft
    return (
      <TotalBar
        label={getString(isTentative ? 'tentative_amount' : 'total_amount')}
        amount={totals.value.commodities}
        id="confirm"
        title={getString('confirm')}
        onTap={this.confirm}
      />
    )
  }
}

/** The lots, each to be corrected or deleted. */
class LotListEditScreen extends BaseScreen<Props> {
  override onScreenReady() {
    sendEZorviEvent('app_ezorvi_lot_editable_lot_screen', 'PAGE_LOAD')
  }

  override backPressedForTracking() {
    sendBackEvent('edit lot list')
  }

  private readonly done = () => {
    sendEZorviEvent('app_ezorvi_lot_edit_lot_done', 'CLICK')
    this.performBack()
  }

  /**
   * The lot is the very object from the list. It goes to the edit page as the starting point and
   * afterwards tells replaceLot which entry is meant, so it must not be swapped for a copy on the
   * way.
   */
  private readonly edit = async (lot: LotItem) => {
    const { draft } = this.props
    sendEZorviEvent('app_ezorvi_lot_lot_edit', 'CLICK', { lot_name: lot.lotName })
    const edited = await pageStack.open<LotItem>(<EditLotScreen draft={draft} lot={lot} />).closed
    // A page closed without a result leaves the draft as it was, and no toast claims a change.
    if (!edited) return
    draft.replaceLot(lot, edited)
    showToast(getString('lot_edit_toast'))
  }

  /**
   * The tap and the appearance of the question are reported before the answer is awaited, the
   * answer itself after it.
   */
  private readonly remove = async (lot: LotItem) => {
    sendEZorviEvent('app_ezorvi_lot_lot_delete', 'CLICK', { lot_name: lot.lotName })
    sendEZorviEvent('app_ezorvi_lot_lot_delete_popup', 'PAGE_LOAD')
    const isWanted = await askToDeleteLot()
    // Closing the question is not the same as a no: undefined ends here without a submit event,
    // while false skips the deletion but is still reported below as "no".
    if (isWanted === undefined) return
    if (isWanted) {
      // Without a second argument there is nothing to take the lot's place, so it leaves the list;
      // edit passes the corrected lot here.
      this.props.draft.replaceLot(lot)
      showToast(getString('lot_delete_toast'), { showAsSnackBar: false })
    }
    sendEZorviEvent('app_ezorvi_lot_lot_delete_popup_submit', 'CLICK', { action: isWanted ? 'yes' : 'no' })
  }

  override getToolBar() {
    const title = fill(getString('edit_added_lot'), this.props.draft.commodityName.value)
    return <ToolBar title={title} onBack={this.performBack} />
  }

  /**
   * An arrow field, because getBody hands it to map on its own and a plain method would lose
   * "this" there. Keys and ids follow the place in the list: once the first of three lots is
   * deleted, the other two become edit_0 and edit_1. The handlers hold the lot and not its index,
   * so a shift in the list cannot make them act on a neighbour.
   */
  private readonly drawLot = (lot: LotItem, index: number) => (
    <LotCard key={index} lot={lot} commodityName={this.props.draft.commodityName.value}>
      <DividerDottedLine class="mt-4 text-ink-faint" />
      <div class="mt-3 flex flex-wrap justify-around gap-x-4">
        <Pressable id={`edit_${index}`} onTap={() => this.edit(lot)} class="px-4 py-1">
          <TextWithIcon
            title={getString('edit')}
            icon={<Pencil size={16} strokeWidth={1.5} />}
            iconSide="right"
            class={link}
          />
        </Pressable>
        <Pressable id={`delete_${index}`} onTap={() => this.remove(lot)} class="px-4 py-1">
          <TextWithIcon
            title={getString('delete')}
            icon={<Trash2 size={16} strokeWidth={1.5} />}
            iconSide="right"
            class={link}
          />
        </Pressable>
      </div>
    </LotCard>
  )

  override getScreenColor() {
    return 'bg-ground'
  }

  override getBody() {
    return <div class="flex flex-col gap-4 p-4">{this.props.draft.lots.value.map(this.drawLot)}</div>
  }

  override getBottomBar() {
    return <BottomButton id="done" title={getString('done')} onTap={this.done} />
  }
}
