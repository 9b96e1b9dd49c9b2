/*
 * Shows one truck booking as a page: its dates, the other side, how it stands, the route and, once
 * it is approved, the transport papers. The screen keeps hardly any state of its own; a controller
 * holds the booking, the number of agents and the waiting photos as signals, and the drawing
 * methods read them. Opening the page starts the load. Naming the other side and adding papers
 * take the same path: a picker returns the choice, the controller sends it while a loader is up
 * and updates the booking, and the outcome comes back here so that a failure can be told.
 */
import { CirclePlus, Info, Share2 } from 'lucide-preact'
import type { UserAgentModel } from '../../backend/records/user-agent-model'
import { getTruckCounterparty, type TruckBooking, type TruckParty } from '../../backend/trucks/truck-booking'
import { AppPreferences, getUserRoleEnum } from '../../core/app-preferences'
import { addPhotoPickerIntent } from '../../navigation/order-intents'
import { pageStack } from '../../navigation/page-stack'
import { pickLoaderIntent } from '../../navigation/party-intents'
import { getTruckPages, returnToTruckList, type TruckDetailsProps, truckPage } from '../../navigation/truck-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { tellFailure } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { PrimaryButton } from '../../ui/buttons/button'
import { NoticeStrip } from '../../ui/cards/creation-strip'
import { drawToShare } from '../../ui/cards/draw-to-share'
import { shareWhenReady } from '../../ui/cards/finish-sharing'
import { TextWithIcon } from '../../ui/cards/text-with-icon'
import { LoadStateView } from '../../ui/lists/load-state-view'
import { openCallRecordScreen } from '../../ui/overlays/call-sheets/call-record-sheet'
import { getCallType, getCareNumber } from '../../ui/overlays/call-sheets/call-type'
import { openManagedClientCallSheet } from '../../ui/overlays/call-sheets/managed-client-call-sheet'
import { changeWithLoader } from '../../ui/overlays/loader'
import { ProgressRing } from '../../ui/overlays/progress-bar'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { ToolBarAction } from '../../ui/pages/tool-bar-action'
import { RecordPhotos } from '../../ui/photos/record-photos'
import { OrderDetailShimmer } from '../../ui/skeletons/order-details-shimmer'
import { Shimmer } from '../../ui/skeletons/shimmer'
import { ShareTruck } from './share-truck'
import { TruckDetailsController } from './truck-details-controller'
import { TruckPartyScreen } from './truck-party-screen'
import { CounterpartyCard, DateStrip, RouteCard } from './truck-sections'
import { TruckStatusCard } from './truck-status-card'

/**
 * Goes along with calls, the photo picker and the photo list as the place they were used from. The
 * PAGE_LOAD event doesn't use it: there the screen is 'new_booking' or 'manage'.
 */
const screen = 'truck_booking_details'

/** What leads to the counterparty: the first time he is added, later one is selected. */
const prompts = {
  buyer: { add: 'add_buyer', select: 'select_buyer' },
  loader: { add: 'add_loader', select: 'ezorvi_select_loader' },
} as const

/** One truck, from the request to its papers. */
export class TruckDetailsScreen extends BaseScreen<TruckDetailsProps, { isSharing: boolean }> {
  override state = { isSharing: false }
  /**
   * Field initialisers run after the base constructor, which is why the props can be read here.
   * The controller keeps this one id for as long as the screen lives.
   */
  private readonly controller = new TruckDetailsController(this.props.logisticsId)

  override onScreenReady() {
    const { isNew, logisticsId } = this.props
    sendGlobalEvent('app_truck_booked_details_screen', 'PAGE_LOAD', {
      screen: isNew ? 'new_booking' : 'manage',
      booking_id: logisticsId,
    })
    // Loads more than the booking: once it is there and may still be given a counterparty, the
    // controller also reloads the agent count, on which the button in counterparty() depends.
    void this.controller.booking.reload()
  }

  override getScreenColor() {
    return 'bg-ground'
  }

  /** From the form for a new truck he gets to his trucks, and from a link once he has named the other side. */
  override onBackPressed() {
    // A single truck page on the stack counts as opened from a link, as no truck list lies beneath
    // it. Without a named party, back then does what it does on other screens.
    const isFromLink = getTruckPages().length === 1
    if (this.props.isNew || (isFromLink && this.controller.hasNamedParty)) returnToTruckList()
    else super.onBackPressed()
  }

  /**
   * While isSharing is true the tool bar shows a ring in place of the icon and ignores further
   * taps, so that a second tap doesn't start a second share.
   */
  private readonly share = async (booking: TruckBooking) => {
    sendGlobalEvent('app_truck_booked_details_share', 'CLICK')
    this.setState({ isSharing: true })
    await shareWhenReady(drawToShare(<ShareTruck booking={booking} />))
    this.setState({ isSharing: false })
  }

  /**
   * If either of the two is a managed client, the care number is called instead of the
   * counterparty's username, which otherwise serves as the number. The call type depends on the
   * trader alone, while the counterparty's own flag is passed on separately.
   */
  private readonly call = ({ userId, username, fullName, businessName, isManagedClient }: TruckParty) => {
    sendGlobalEvent('app_counterparty_call', 'CLICK', { screen, agent_id: userId, user_id: AppPreferences.userId })
    const isCareCalled = AppPreferences.isManagedClient || isManagedClient
    return openCallRecordScreen({
      counterpartyNumber: isCareCalled ? getCareNumber() : username,
      counterpartyName: fullName,
      businessName,
      callType: getCallType(AppPreferences.isManagedClient),
      source: screen,
      counterPartyIsManagedClient: isManagedClient,
    })
  }

  /**
   * A managed client picks nobody himself and gets a call sheet instead. For others, picking opens
   * a page to confirm the party, and nothing is sent before onConfirm runs nameParty.
   */
  private readonly pickParty = (side: keyof typeof prompts, type: 'add' | 'select') => {
    sendGlobalEvent(`app_truck_booked_${side}_select`, 'CLICK', { type })
    if (AppPreferences.isManagedClient) return openManagedClientCallSheet()
    return pickLoaderIntent('logistics_party_picker_new', {
      onAgentSelected: (party) => {
        pageStack.open(<TruckPartyScreen party={party} onConfirm={() => this.nameParty(party)} />)
      },
    })
  }

  /**
   * Closes the pages above the truck first, so that the loader and a possible failure appear over
   * the booking. Nothing has to be undone here on failure, as the controller then reloads the
   * booking itself.
   */
  private readonly nameParty = async (party: UserAgentModel) => {
    pageStack.closeDownTo(truckPage)
    tellFailure(await changeWithLoader(this.controller.nameParty(party)))
  }

  /**
   * The picker starts with the photos that were chosen before but never attached. No result means
   * that he left it, and the waiting photos stay as they are. An empty list is a result too: it
   * goes on to attach, which clears the waiting photos and sends nothing.
   */
  private readonly addPapers = async (room: number) => {
    const images = await addPhotoPickerIntent({ screen, images: this.controller.getWaiting(), maximum: room })
    if (!images) return
    tellFailure(await changeWithLoader(this.controller.attach(images)))
  }

  /**
   * Drawn before the booking is there as well: the title then ends in a bare # and there is
   * nothing to share.
   */
  override getToolBar() {
    const booking = this.controller.booking.value.value
    const { isSharing } = this.state
    return (
      <>
        <ToolBar
          title={`${getString('booking')} #${booking?.displayId ?? ''}`}
          onBack={this.performBack}
          actions={
            booking && (
              <ToolBarAction
                id="share"
                label={getString('shareLabel')}
                icon={isSharing ? <ProgressRing class="size-5 border-2" /> : <Share2 size={24} strokeWidth={1.5} />}
                onTap={() => isSharing || this.share(booking)}
              />
            )
          }
        />
        {/* Otherwise nothing tells him that it is booked while its details are missing, and he books again. */}
        {this.props.isNew && !booking && (
          <NoticeStrip kind="created" text={getString('truck_booking_success_msg')} id="truck_state" />
        )}
      </>
    )
  }

  /**
   * A known party gets a card, a booking that can't take one gets nothing, and otherwise there is
   * a button. Its text follows from role and count: for the role 'la' with 3 agents it is
   * prompts.buyer.select, with 0 or no known count prompts.buyer.add. A shimmer stands in while
   * the count loads, so that the wording doesn't change under his finger.
   */
  private counterparty(booking: TruckBooking) {
    const party = getTruckCounterparty(booking)
    const { canNameParty, agentCount } = this.controller
    if (party) return <CounterpartyCard party={party} onCall={() => this.call(party)} />
    if (!canNameParty(booking)) return null
    const side = getUserRoleEnum() === 'la' ? 'buyer' : 'loader'
    const type = agentCount.value.value ? 'select' : 'add'
    return (
      <div class="px-4 pt-4">
        {agentCount.state.value === 'loading' ? (
          <Shimmer class="h-11.5" />
        ) : (
          <PrimaryButton
            id="add"
            title={getString(prompts[side][type])}
            icon={<CirclePlus size={20} strokeWidth={1.5} />}
            onTap={() => this.pickParty(side, type)}
          />
        )}
      </div>
    )
  }

  /**
   * Draws what the booking holds, not what waits: a new photo shows up only after attach has put
   * the changed booking in place.
   */
  private papers() {
    const images = this.controller.images.value
    return (
      <div class="mt-6">
        <RecordPhotos
          // Begins anew with what has just been added, so that it is in sight.
          key={images.length}
          images={images}
          addPhotoEvent="app_truck_booked_add_bilti_photo"
          openPhotoEvent="app_truck_booked_view_bilti_photo"
          closePhotoEvent="app_truck_booked_close_bilti_photo"
          screen={screen}
          isManagedClient={AppPreferences.isManagedClient}
          label={getString('add_transport_bilti')}
          onAdd={this.addPapers}
        />
      </div>
    )
  }

  /**
   * Handed to LoadStateView as a function, so it runs with a booking at hand and needs no check
   * for a missing one. Being an arrow function it keeps its this when called from there.
   */
  private readonly drawBooking = (booking: TruckBooking) => (
    <div class="pb-6">
      <DateStrip booking={booking} />
      {this.counterparty(booking)}
      <TruckStatusCard booking={booking} />
      <TextWithIcon
        title={getString(booking.status === 'pending' ? 'info_label_pending' : 'info_label')}
        icon={<Info size={16} class="shrink-0" />}
        isIconAtTop
        class="body2_14ptRegular mx-4 mb-4 gap-2 text-ink-soft"
      />
      <RouteCard booking={booking} />
      {booking.status === 'approved' && this.papers()}
    </div>
  )

  override getBody() {
    return (
      <LoadStateView source={this.controller.booking} skeleton={<OrderDetailShimmer />}>
        {this.drawBooking}
      </LoadStateView>
    )
  }
}
