/*
 * Shows the form for one truck and sends it through a controller that lives as long as the screen
 * instance. When the screen is ready it loads and watches the controller, and when it returns to
 * the foreground it renews the first day. The fields write to the controller, whose completeness
 * enables the button and whose state locks the fields once sending has begun. A booking that
 * succeeds leads to its details if the trader is still at the form or comes back to it, and
 * otherwise to a short message.
 */
import type { ComponentChildren } from 'preact'
import { isOnline } from '../../core/connection'
import { showToast } from '../../core/messages'
import { currentSession } from '../../core/session'
import { type NewTruckProps, returnToTruckList, truckDetailsIntent } from '../../navigation/truck-intents'
import { markPlace } from '../../navigation/when-in-front'
import { sendGlobalEvent } from '../../platform/analytics'
import { tellRefusal } from '../../texts/failure-reason'
import { getString, type TextKey } from '../../texts/localization'
import { BottomButton } from '../../ui/buttons/button'
import { CreationStrip } from '../../ui/cards/creation-strip'
import { changeWithLoader } from '../../ui/overlays/loader'
import { BaseScreen } from '../../ui/pages/base-screen'
import { leaveForm } from '../../ui/pages/leave-form'
import { ToolBar } from '../../ui/pages/tool-bar'
import { NewTruckController } from './new-truck-controller'
import { CommodityChoice, DayChoice, PlaceChoice, WeightChoice } from './new-truck-fields'

const notices = { failed: 'truckNotBooked', unsure: 'truckMayBeBooked', created: 'truck_booked' } as const

const Section = ({ title, children }: { title: TextKey; children: ComponentChildren }) => (
  <section>
    <h2 class="subTitle1_16ptMedium mb-3 text-ink">{getString(title)}</h2>
    {children}
  </section>
)

/** Has a truck come: for which goods, how large, when, from where to where. */
export class NewTruckScreen extends BaseScreen<NewTruckProps> {
  /**
   * Field initialisers run after the base constructor, so props are already set here.
   */
  private readonly controller = new NewTruckController(this.props.config)

  override onScreenReady() {
    const { controller } = this
    void controller.load()
    // Comes after load, which takes the first day anew before its first wait; the day that watch
    // reports at once is therefore up to date.
    this.untilGone(controller.watch())
    sendGlobalEvent('app_truck_details_screen', 'PAGE_LOAD', {
      screen: this.props.screen,
      current_date: controller.isFreeToday.peek() ? 'yes' : 'no',
    })
  }

  override componentWillUnmount() {
    super.componentWillUnmount()
    this.controller.leave()
  }

  override onForeground() {
    // The clock may have moved on by hours or days in the background. A chosen day that is still
    // possible isn't changed by this.
    void this.controller.renewFirstDay()
  }

  private readonly book = async () => {
    const { controller } = this
    // Both are taken before the wait, since they have to describe the moment of the tap; by the
    // time the answer comes he may have opened another page or ended his session.
    const [session, untilBack] = [currentSession(), markPlace()]
    // A second try finds a state other than new, so one booking isn't counted as several
    // submissions. Offline taps aren't counted either.
    if (isOnline.peek() && controller.state.peek() === 'new')
      sendGlobalEvent('app_truck_details_submit', 'CLICK', controller.getDetails())
    const outcome = await changeWithLoader(controller.book())
    if (outcome?.status !== 'done') return tellRefusal(outcome)
    // Waits while another page lies over the form. It gives false once the form has been left, and
    // then a toast tells of the booking, unless the session has ended in the meantime.
    if (await untilBack()) {
      truckDetailsIntent(outcome.value.logisticsId, { isNew: true })
      // Nobody comes back to a filled form and books the same again.
      this.context?.close()
    } else if (!session.isOver) showToast(getString('truck_booking_success_msg'))
  }

  /** If a truck may have been booked, he sees in his list whether it was. */
  override onBackPressed() {
    return leaveForm(this.context!, this.controller, returnToTruckList)
  }

  override getToolBar() {
    return (
      <>
        <ToolBar title={getString('truck_booking')} onBack={this.performBack} />
        <CreationStrip notice={this.controller.notice.value} texts={notices} id="truck_state" />
      </>
    )
  }

  override getBody() {
    // Once the state is no longer new the fields are inert, so what is tried again can't be edited
    // in between. The button lies in the bottom bar, outside this element, and can still be
    // tapped.
    const { controller } = this
    return (
      <div inert={controller.state.value !== 'new'} class="flex flex-col gap-6 px-4 pt-1 pb-6 inert:opacity-60">
        <CommodityChoice controller={controller} />
        <Section title="select_truck_weight">
          <WeightChoice controller={controller} />
        </Section>
        <Section title="select_truck_loading_date">
          <DayChoice controller={controller} />
        </Section>
        <Section title="select_locations">
          <PlaceChoice controller={controller} side="source" />
          <PlaceChoice controller={controller} side="destination" />
        </Section>
      </div>
    )
  }

  override getBottomBar() {
    // isComplete also stays false while the trader's own place is unserved, so the button is
    // disabled then even if every field is filled.
    const { state, isComplete } = this.controller
    return (
      <BottomButton
        id="btnContinue"
        title={getString(state.value === 'new' ? 'submit' : 'try_again')}
        isEnabled={isComplete.value}
        isBinding
        onTap={this.book}
      />
    )
  }
}
