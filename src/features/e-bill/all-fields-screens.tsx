import { ContinueButton } from '../../ui/buttons/continue-button'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { AllDetails } from './detail-blocks'
import type { EZorviDraft } from './e-zorvi-draft'
import { sendBackEvent, sendEZorviEvent } from './events'
import { StepsInModule } from './steps-in-module'

interface ViewProps {
  draft: EZorviDraft
  onContinue: () => unknown
  onBack: () => unknown
}

/** All details on one page: between the lots and the choice of the kind, once he has come to the lots. */
export class AllFieldsScreen extends BaseScreen<ViewProps> {
  override onScreenReady() {
    sendEZorviEvent('app_ezorvi_details_screen', 'PAGE_LOAD', { type: 'new' })
  }

  override backPressedForTracking() {
    sendBackEvent('detail')
  }

  override onBackPressed() {
    this.props.onBack()
  }

  override getToolBar() {
    const { draft } = this.props
    return (
      <>
        <ToolBar title={draft.title} onBack={this.performBack} />
        <StepsInModule title="essential_details" completedSteps={4} isExpenseAllowed={draft.isExpenseAllowed} />
      </>
    )
  }

  override getBody() {
    return <AllDetails draft={this.props.draft} />
  }

  override getBottomBar() {
    return <ContinueButton onTap={this.props.onContinue} />
  }
}

/** The same from the review, to which it leads back. */
export class EditAllFieldsScreen extends BaseScreen<{ draft: EZorviDraft }> {
  override onScreenReady() {
    sendEZorviEvent('app_ezorvi_details_screen', 'PAGE_LOAD', { type: 'edit' })
  }

  override backPressedForTracking() {
    sendBackEvent('edit detail')
  }

  override getToolBar() {
    return <ToolBar title={this.props.draft.title} onBack={this.performBack} />
  }

  override getBody() {
    return <AllDetails draft={this.props.draft} />
  }

  override getBottomBar() {
    return <ContinueButton onTap={this.performBack} />
  }
}
