import { signal } from '@preact/signals'
import { ArrowRight } from 'lucide-preact'
import { readEZorviDynamicDataModel } from '../../backend/e-bill/e-zorvi-dynamic-data-model'
import { getDisplayAddress } from '../../backend/records/district'
import { UserProfileSingleton } from '../../backend/records/user-profile-singleton'
import { AppPreferences, getUserRoleEnum } from '../../core/app-preferences'
import { Loadable } from '../../core/loading/loadable'
import type { EZorviModuleProps, KeptBill } from '../../navigation/e-bill-intents'
import { getString } from '../../texts/localization'
import { Pressable } from '../../ui/buttons/pressable'
import { UserDetailCard } from '../../ui/cards/user-detail-card'
import { LoadStateView } from '../../ui/lists/load-state-view'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { Shimmer } from '../../ui/skeletons/shimmer'
import { askForCommission } from './commission-sheet'
import { EZorviDraft, type EZorviSetup, type ZorviKind } from './e-zorvi-draft'
import { EZorviWay } from './e-zorvi-way'
import { sendBackEvent, sendEZorviEvent } from './events'
import { loadSetup } from './load-setup'
import { askToChangeKind, askToDiscardBill } from './questions'
import { StepsInModule } from './steps-in-module'
import { Explained, WaitingTour } from './tour'

const kinds = { commission: 'ezorvi_type_commission', bilti: 'ezorvi_type_bilti' } as const

const SelectionShimmer = () => (
  <div class="flex flex-col gap-6 p-4">
    <Shimmer class="h-4 w-1/3" />
    {[1, 2, 3, 4, 5].map((line) => (
      <Shimmer key={line} class="h-5" />
    ))}
  </div>
)

const sendKindEvents = (kind: ZorviKind) => {
  sendEZorviEvent(`app_ezorvi_type_${kind}_submit`, 'BACKEND')
  sendEZorviEvent('app_ezorvi_type_submit', 'CLICK', { type: kind })
}

/** Where a trader begins a bill: who writes it, and of which kind it is. */
export class ZorviSelectionScreen extends BaseScreen<EZorviModuleProps> {
  private readonly setup = new Loadable(loadSetup, { isFixed: true })
  /** The bill that he has begun. */
  private readonly way = signal<EZorviWay | undefined>(undefined)
  private readonly tour = new WaitingTour()

  override componentDidMount() {
    super.componentDidMount()
    if (this.props.kept) this.restore(this.props.kept)
  }

  /** It needs no answer of the back end: he goes on writing on a dead line, too. */
  private restore(kept: KeptBill) {
    const creator = UserProfileSingleton.userData.peek()!
    const setup = { creator, config: { ...readEZorviDynamicDataModel({}), ...kept.config } }
    this.setup.change(setup)
    const way = new EZorviWay(new EZorviDraft(kept.kind, setup, kept), this.context!, kept.key)
    this.way.value = way
    void way.resume()
  }

  override onScreenReady() {
    this.tour.closeFirst(this.context)
    if (this.props.kept) return
    AppPreferences.addLotTutorialStatus = false
    sendEZorviEvent('app_ezorvi_type_screen', 'PAGE_LOAD')
    this.untilGone(
      this.setup.value.subscribe((setup) => {
        if (setup?.config.isTutorialAllowed)
          this.tour.beginIn(setup.config.tutorialTime, () => this.tour.startShowCase('kinds'))
      }),
    )
    void this.setup.reload()
  }

  override componentWillUnmount() {
    super.componentWillUnmount()
    this.tour.stopWaiting()
  }

  /** Midnight may have passed since he has come to the day of the bill. */
  override onForeground() {
    const draft = this.way.peek()?.draft
    if (draft?.date.peek()) draft.renewDay()
  }

  override backPressedForTracking() {
    sendBackEvent('type')
  }

  override async onBackPressed() {
    if (!this.way.peek()) return super.onBackPressed()
    sendEZorviEvent('app_ezorvi_back_button_popup', 'PAGE_LOAD')
    const isToDiscard = await askToDiscardBill()
    if (isToDiscard === undefined) return
    sendEZorviEvent('app_ezorvi_back_button_popup_submit', 'CLICK', { action: isToDiscard ? 'yes' : 'no' })
    if (isToDiscard) super.onBackPressed()
  }

  /** The bill that he has begun, or one of the other kind in its place. */
  private readonly choose = async (kind: ZorviKind, setup: EZorviSetup) => {
    this.tour.stopWaiting()
    const begun = this.way.peek()
    const isOther = begun?.draft.kind !== kind
    if (begun && isOther && !(await askToChangeKind())) return
    const draft = isOther ? new EZorviDraft(kind, setup) : begun!.draft
    if (draft.hasCommission && !(await this.enterCommission(draft))) return
    if (isOther) begun?.end()
    const way = isOther ? new EZorviWay(draft, this.context!) : begun!
    this.way.value = way
    sendKindEvents(kind)
    await way.goOn()
  }

  private async enterCommission({ deductions, setup }: EZorviDraft) {
    sendEZorviEvent('app_ezorvi_commission_popup', 'PAGE_LOAD')
    const percent = await askForCommission({
      config: setup.config,
      percent: deductions.commissionPercent.peek(),
    })
    if (percent === undefined) return false
    deductions.setPercent(percent)
    sendEZorviEvent('app_ezorvi_commission_submit', 'CLICK', { commission: deductions.percentText.peek() })
    return true
  }

  override getToolBar() {
    return <ToolBar title={getString('ezorvi_banner_heading')} onBack={this.performBack} />
  }

  private readonly drawKinds = (setup: EZorviSetup) => {
    const { creator } = setup
    const draft = this.way.value?.draft
    return (
      <>
        <StepsInModule
          title="ezorvi_step_one"
          completedSteps={draft ? 1 : 0}
          isExpenseAllowed={draft?.isExpenseAllowed ?? false}
        />
        <p class="body2_14ptRegular px-4 pt-9 text-center text-ink-soft">{getString('ezorvi_create_information')}</p>
        <UserDetailCard
          name={creator.firstName || '--'}
          location={getDisplayAddress(creator.district)}
          phone={creator.username}
          businessName={creator.businessName}
        />
        <Explained
          tour={this.tour}
          name="kinds"
          screen="type"
          title={getString('choose_your_ezorvi')}
          text={getString(getUserRoleEnum() === 'la' ? 'ezorviForBuyer' : 'loader_ezorvi')}
          onRead={this.tour.dismiss}
        >
          <div class="flex flex-col gap-4 p-4">
            <h2 class="subTitle1_16ptBold text-ink">{getString('ezorvi_type_heading')}</h2>
            {(['commission', 'bilti'] as const).map((kind) => (
              <Pressable
                key={kind}
                id={kinds[kind]}
                isSelected={draft?.kind === kind}
                onTap={() => this.choose(kind, setup)}
                class={`flex items-center justify-between gap-4 rounded-lg p-4 text-left ring-inset ${draft?.kind === kind ? 'ring-2 ring-green' : 'ring-1 ring-ink-soft'}`}
              >
                <span class="h4_20ptRegular text-ink">{getString(kinds[kind])}</span>
                <ArrowRight size={24} strokeWidth={1.5} class="shrink-0 text-green-dark" />
              </Pressable>
            ))}
          </div>
        </Explained>
      </>
    )
  }

  override getBody() {
    return (
      <LoadStateView source={this.setup} skeleton={<SelectionShimmer />}>
        {this.drawKinds}
      </LoadStateView>
    )
  }
}
