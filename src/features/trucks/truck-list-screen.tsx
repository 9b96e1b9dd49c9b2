/*
 * Draws the booked trucks as a paged list under a heading with their total, with an info action in
 * the tool bar and a button for a new booking at the bottom. One controller holds the bookings,
 * the config and the flag for the hint, and the drawing methods read its signals, so the screen
 * keeps no state of its own. Mounting hands the list to followTrucks, and the ready hook reports
 * the page load and then reloads the same list.
 */
import { Info } from 'lucide-preact'
import type { TruckBooking } from '../../backend/trucks/truck-booking'
import { followTrucks } from '../../backend/trucks/truck-news'
import { type TruckListProps, truckIntroIntent } from '../../navigation/truck-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { NothingFound } from '../../ui/lists/notice-view'
import { PagedListView } from '../../ui/lists/paged-list-view'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { ToolBarAction } from '../../ui/pages/tool-bar-action'
import { TruckRequestsItemShimmer } from '../../ui/skeletons/truck-shimmer'
import { NewTruckButton } from './new-truck-button'
import { TimedHint } from './timed-hint'
import { TruckListController } from './truck-list-controller'
import { TruckListItem } from './truck-list-item'

/** "All Bookings (07)" */
const Count = ({ count }: { count: number }) => (
  <h2 class="subTitle1_16ptBold px-4 pt-4 pb-2 text-ink">
    {getString('allBookings')} <span class="font-normal">({String(count).padStart(2, '0')})</span>
  </h2>
)

/** The trucks that a trader has booked, and the way to the next. */
export class TruckListScreen extends BaseScreen<TruckListProps> {
  private readonly controller = new TruckListController()

  /**
   * The base class mounts first, then what followTrucks returns goes to untilGone, which ties it
   * to this screen. It gets the very list that getBody draws.
   */
  override componentDidMount() {
    super.componentDidMount()
    this.untilGone(followTrucks(this.controller.bookings))
  }

  override onScreenReady() {
    sendGlobalEvent('app_truck_manage_screen', 'PAGE_LOAD', { screen: this.props.screen })
    // Not awaited: drawing goes on meanwhile, and getBody and getBottomBar learn of the outcome
    // through the list's signals.
    void this.controller.bookings.reload()
  }

  override getScreenColor() {
    return 'bg-ground'
  }

  /**
   * Held in a field as an arrow function, so that `this` still holds when the tool bar action
   * calls it. The hint is dealt with before the intro opens, because getToolBar draws it for as
   * long as hasHint is true.
   */
  private readonly openIntro = () => {
    this.controller.takeHintAway()
    sendGlobalEvent('app_truck_manage_info', 'CLICK')
    truckIntroIntent('manage')
  }

  override getToolBar() {
    return (
      <ToolBar
        title={getString('headerTruckRequests')}
        onBack={this.performBack}
        actions={
          <span class="relative">
            <ToolBarAction
              id="iv_info"
              label={getString('zorviTruckBooking')}
              icon={<Info size={24} strokeWidth={1.5} />}
              onTap={this.openIntro}
            />
            {this.controller.hasHint.value && (
              <TimedHint id="tooltip_info" text={getString('tapForMoreInfo')} class="mr-1" />
            )}
          </span>
        }
      />
    )
  }

  /**
   * Peeking at the config does not subscribe whoever draws the row, and without a config the
   * colors are undefined.
   */
  private readonly drawBooking = (booking: TruckBooking) => (
    <TruckListItem booking={booking} colors={this.controller.config.peek()?.creatorColors} />
  )

  /**
   * The heading reads the total from its signal, so 7 bookings give "(07)" and 120 give "(120)".
   * An empty list has a heading of its own with a fixed 0, which reads "(00)".
   */
  override getBody() {
    const { bookings } = this.controller
    return (
      <PagedListView
        list={bookings}
        header={<Count count={bookings.total.value} />}
        empty={
          <>
            <Count count={0} />
            <NothingFound message={getString('truck_booking_card_desc')} />
          </>
        }
        skeleton={<TruckRequestsItemShimmer />}
      >
        {this.drawBooking}
      </PagedListView>
    )
  }

  override getBottomBar() {
    const { bookings, config } = this.controller
    // An empty list counts as ready too, so a trader without bookings is treated like one who has
    // some. In any other state the button is told to wait.
    const isReady = bookings.state.value === 'ready' || bookings.state.value === 'empty'
    return <NewTruckButton screen="manage" isReady={isReady} config={config.value} />
  }
}
