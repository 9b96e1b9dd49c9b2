import type { LotItem } from '../../backend/e-bill/lot-item'
import { getString } from '../../texts/localization'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import type { EZorviDraft } from './e-zorvi-draft'
import { sendBackEvent } from './events'
import { sendLotEvent } from './lot-event'
import { LotFields } from './lot-fields'
import { LotForm } from './lot-form'
import { TotalBar } from './total-bar'

interface Props {
  draft: EZorviDraft
  lot: LotItem
}

/** Corrects a lot; it closes with the lot as it is then, and with nothing when he goes back. */
export class EditLotScreen extends BaseScreen<Props> {
  private readonly form = new LotForm(this.props.draft.setup.config, this.props.draft.lots, this.props.lot)

  override backPressedForTracking() {
    sendBackEvent('edit lot item')
  }

  private readonly done = async () => {
    if (!(await this.endTyping())) return
    const lot = this.form.lot.peek()
    sendLotEvent(lot, this.props.draft)
    this.context?.close(lot)
  }

  override getToolBar() {
    return <ToolBar title={getString('edit_lot')} onBack={this.performBack} />
  }

  override getBody() {
    return (
      <div class="p-4">
        <LotFields form={this.form} isTentative={this.props.draft.isTentative} />
      </div>
    )
  }

  override getBottomBar() {
    const { total, isComplete } = this.form
    return (
      <TotalBar
        label={getString('total_amount')}
        amount={total.value}
        id="done"
        title={getString('done')}
        isEnabled={isComplete.value}
        onTap={this.done}
      />
    )
  }
}
