import { ddMMMMyyyyNoHyphen } from '../../core/dates'
import { hideSoftKeyboard } from '../../platform/keyboard'
import { getString } from '../../texts/localization'
import { ContinueButton } from '../../ui/buttons/continue-button'
import { DateField } from '../../ui/fields/date-field'
import { TextField } from '../../ui/fields/text-field'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { sendDateEvent, sendDateSubmitEvent } from './detail-blocks'
import type { EZorviDraft } from './e-zorvi-draft'
import { sendEZorviEvent } from './events'
import { StepsInModule } from './steps-in-module'

interface Props {
  draft: EZorviDraft
  onContinue: () => unknown
}

/** The step with the day of the bill, today unless he picks another, and the truck. */
export class DateTruckScreen extends BaseScreen<Props> {
  override componentWillMount() {
    this.props.draft.renewDay()
  }

  private readonly goOn = () => {
    const { draft, onContinue } = this.props
    void hideSoftKeyboard()
    sendEZorviEvent('app_ezorvi_details_submit', 'CLICK', draft.getDetails())
    onContinue()
  }

  override getToolBar() {
    const { draft } = this.props
    return (
      <>
        <ToolBar title={draft.title} onBack={this.performBack} />
        <StepsInModule title="zorvi_date_truck_detail" completedSteps={4} isExpenseAllowed={draft.isExpenseAllowed} />
      </>
    )
  }

  override getBody() {
    const { draft } = this.props
    return (
      <div class="flex flex-col gap-4 p-4">
        <h2 class="subTitle1_16ptMedium text-ink">{getString('enter_ezorvi_date')}</h2>
        <div onClick={sendDateEvent} onChange={() => sendDateSubmitEvent(draft)}>
          <DateField
            id="zorvi_date"
            date={draft.date}
            labelText={getString('zorvi_date')}
            pattern={ddMMMMyyyyNoHyphen}
          />
        </div>
        <h2 class="subTitle1_16ptMedium mt-4 text-ink">{getString('enter_truck_detail_optional')}</h2>
        <TextField
          id="truck_number"
          controller={draft.truckDetail}
          labelText={getString('truck_number')}
          autoCapitalize="words"
          enterKeyHint="done"
        />
      </div>
    )
  }

  override getBottomBar() {
    return <ContinueButton onTap={this.goOn} />
  }
}
