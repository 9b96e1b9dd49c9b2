import { signal } from '@preact/signals'
import { getString } from '../../texts/localization'
import { ContinueButton } from '../../ui/buttons/continue-button'
import { PartyCard } from '../../ui/cards/party-card'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { ModeAndDate, tellModeAndDate } from './mode-and-date'
import type { RecordController } from './record-controller'

/** Changes how and when a payment was made. Whoever goes back instead leaves it as it was. */
export class EditModeScreen extends BaseScreen<{ controller: RecordController }> {
  private readonly mode = signal(this.props.controller.mode.peek())
  private readonly date = signal(this.props.controller.date.peek())

  private readonly goOn = () => {
    const { controller } = this.props
    const { mode, date } = this
    tellModeAndDate({ mode, date })
    controller.mode.value = mode.peek()
    controller.date.value = date.peek()
    this.context?.close()
  }

  override getToolBar() {
    const { party } = this.props.controller.payment
    return (
      <>
        <ToolBar title={getString('makePayment')} onBack={this.performBack} />
        {party && <PartyCard party={party} />}
      </>
    )
  }

  override getBody() {
    return <ModeAndDate mode={this.mode} date={this.date} />
  }

  override getBottomBar() {
    return <ContinueButton onTap={this.goOn} />
  }
}
