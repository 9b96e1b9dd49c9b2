import { CircleCheck } from 'lucide-preact'
import { getStatusUpdatedDate, type UserKycModel } from '../../backend/kyc/user-kyc-model'
import { changeOwnProfile, fetchOwnProfile } from '../../backend/own-profile'
import { UserProfileSingleton } from '../../backend/records/user-profile-singleton'
import { getKyc } from '../../backend/rest-client/bank-and-kyc'
import { AppPreferences } from '../../core/app-preferences'
import { endChange } from '../../core/loading/changes'
import { Loadable } from '../../core/loading/loadable'
import { checkKycDocumentStatus, type KycStatusProps } from '../../navigation/kyc-intents'
import { type EventType, sendGlobalEvent } from '../../platform/analytics'
import { tellIfOffline } from '../../texts/failure-reason'
import { getString, type TextKey } from '../../texts/localization'
import { BottomButton } from '../../ui/buttons/button'
import { LoadStateView } from '../../ui/lists/load-state-view'
import { SimpleTimelineView } from '../../ui/lists/timeline-view'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { KycReview } from './kyc-review'
import { KycSkeleton } from './kyc-skeleton'
import { DoneSign } from './signs'

/** Whatever has come in completely and is not decided is still under review. */
function stageOf({ dataUploadCompleted, kycStatus }: UserKycModel) {
  if (!dataUploadCompleted) return 'new'
  return kycStatus === 'success' || kycStatus === 'failed' ? kycStatus : 'pending'
}

type Stage = ReturnType<typeof stageOf>

const events: Partial<Record<Stage, [name: string, type: EventType]>> = {
  success: ['app_kyc_details_success', 'BACKEND'],
  failed: ['app_kyc_details_failed', 'BACKEND'],
  pending: ['app_kyc_details_check_status_screen', 'PAGE_LOAD'],
}

/** At these stages there is something for him to do. */
const buttons: Partial<Record<Stage, { id: string; title: TextKey; event: string }>> = {
  new: { id: 'btnStartKyc', title: 'get_kyc_done', event: 'app_kyc_proceed' },
  failed: { id: 'btnReSubmitKyc', title: 'try_again', event: 'app_kyc_details_retry_submit' },
}

const neededPapers = ['aadhar_card', 'pan_card', 'textWorkAddressProof'] as const

const Introduction = () => (
  <div class="flex flex-col gap-4 py-6">
    <h2 class="h4_20ptBold px-4 text-ink">{getString('kyc_status_title')}</h2>
    <p class="subTitle1_16ptRegular px-4 text-ink-soft">{getString('kyc_status_subtitle')}</p>
    {neededPapers.map((paper) => (
      <SimpleTimelineView
        key={paper}
        icon={<CircleCheck class="text-green" />}
        size={20}
        text={getString(paper)}
        textStyle="subTitle1_16ptRegular text-ink"
      />
    ))}
  </div>
)

const Success = ({ kyc }: { kyc: UserKycModel }) => (
  <div class="flex min-h-full flex-col items-center justify-center gap-4 p-8 text-center">
    <DoneSign />
    <h2 class="h4_20ptBold text-ink">{getString('kyc_successful')}</h2>
    <p class="caption12ptRegular text-ink-soft">{getStatusUpdatedDate(kyc)}</p>
  </div>
)

/** How far the trader's KYC has got. While it is open it follows the review. */
export class KycStatusScreen extends BaseScreen<KycStatusProps> {
  private readonly kyc = new Loadable(getKyc, { isFixed: true })

  override onScreenReady() {
    sendGlobalEvent('app_kyc_initial_screen', 'PAGE_LOAD', { screen: this.props.screen })
    this.untilGone(this.kyc.value.subscribe(this.follow))
  }

  /** What comes while it is covered is asked for anew when he comes back. */
  private readonly follow = (kyc: UserKycModel | undefined) => {
    if (!kyc || !this.context?.isInFront) return
    const event = events[stageOf(kyc)]
    if (event) sendGlobalEvent(...event)
    const { dataUploadCompleted } = kyc
    // His profile may not name it, and he would be asked again for what he has sent.
    const known = UserProfileSingleton.userData.peek()?.dataUploadCompleted
    if (dataUploadCompleted !== undefined && dataUploadCompleted !== known)
      changeOwnProfile({ dataUploadCompleted }, { data_upload_completed: dataUploadCompleted })
    if (kyc.kycStatus === AppPreferences.kycStatusString) return
    endChange()
    void fetchOwnProfile()
  }

  /** Covered, it asks when it is in sight again: meanwhile his photos need the connection. */
  private readonly load = () => {
    if (this.context?.isInFront && !this.kyc.isLoading.peek()) void this.kyc.reload()
  }

  override onInternetConnected = this.load
  override onInternetDisConnected = this.load
  override onForeground = this.load
  override onResume = this.load

  private readonly openDocuments = (kyc: UserKycModel, event: string) => {
    sendGlobalEvent(event, 'CLICK')
    // He comes back to what the list has read of his new papers, whatever the connection does by then.
    if (!tellIfOffline()) checkKycDocumentStatus(kyc, (read) => (this.kyc.value.value = read))
  }

  override getToolBar() {
    return <ToolBar title={getString('kyc')} onBack={this.performBack} />
  }

  override getBody() {
    return (
      <LoadStateView source={this.kyc} skeleton={<KycSkeleton />}>
        {(kyc) => {
          const stage = stageOf(kyc)
          if (stage === 'new') return <Introduction />
          return stage === 'success' ? <Success kyc={kyc} /> : <KycReview kyc={kyc} hasFailed={stage === 'failed'} />
        }}
      </LoadStateView>
    )
  }

  override getBottomBar() {
    const kyc = this.kyc.value.value
    const button = kyc && buttons[stageOf(kyc)]
    if (!button) return null
    const { id, title, event } = button
    return <BottomButton id={id} title={getString(title)} onTap={() => this.openDocuments(kyc, event)} />
  }
}
