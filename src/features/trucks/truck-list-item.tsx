/*
 * Draws one booking in the list of trucks: who made it and how it stands, its facts, the other
 * side, the route and a foot that depends on the status. The booking is passed down from
 * TruckListItem, and the small components read the role and user id from the preferences to word
 * things from the trader's point of view. A tap on the upper part reports the booking and opens
 * its details.
 */
import { CircleDot, MapPin, UserRound } from 'lucide-preact'
import { getTruckStanding } from '../../backend/orders/order-standing'
import { getDisplayName } from '../../backend/records/localized-string'
import {
  getTruckCounterparty,
  type TruckBooking,
  type TruckParty,
  type TruckPlace,
  writeTruckPlace,
  writeTruckWeight,
} from '../../backend/trucks/truck-booking'
import { AppPreferences, getPartyRole, getUserRoleEnum } from '../../core/app-preferences'
import { toColor } from '../../core/colors'
import { convertDate, ddMMMMyyyyNoHyphen } from '../../core/dates'
import { truckDetailsIntent } from '../../navigation/truck-intents'
import { getRoleByUser, sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { Pressable } from '../../ui/buttons/pressable'
import { StatusPill } from '../../ui/cards/status-pill'
import { LabelledText, TextWithIcon } from '../../ui/cards/text-with-icon'
import { CommodityPicture } from '../../ui/pictures/commodity-picture'
import { PersonPicture } from '../../ui/pictures/person-picture'
import { ListHeading, TruckListFoot } from './truck-list-foot'

interface Props {
  booking: TruckBooking
  /** In which colour a booking names who has made it. */
  colors: Readonly<Record<string, string>> | undefined
}

/**
 * Decides three things: the colour and label in Head, and the role reported as creator in open.
 */
const isOwn = ({ creatorId }: TruckBooking) => creatorId === AppPreferences.userId

/**
 * Reports first and navigates last. The creator's role is the trader's own for his bookings and
 * otherwise that of the other side. A weight of 0 and a missing counterparty are both sent as an
 * empty string.
 */
function open(booking: TruckBooking) {
  const { source, target } = booking
  sendGlobalEvent('app_truck_past_booking', 'CLICK', {
    creator_role: (isOwn(booking) ? getRoleByUser() : getPartyRole()).toLowerCase(),
    commodity: booking.commodityName,
    status: booking.status,
    truck_weight: booking.weight || '',
    counterparty_id: getTruckCounterparty(booking)?.userId ?? '',
    source_city: source.name,
    destination_city: target.name,
    source_state: source.state,
    destination_state: target.state,
    reason: getDisplayName(booking.reason),
    booking_id: booking.logisticsId,
  })
  truckDetailsIntent(booking.logisticsId)
}

/** Who has booked it, and how it stands. */
const Head = ({ booking, colors }: Props) => {
  // Not every status has a standing; without one there is no pill.
  const standing = getTruckStanding(booking.status)
  // Used only for bookings that he didn't make, so it names the opposite role: a trader with the
  // role 'la' reads labelTextCa.
  const creator = getUserRoleEnum() === 'la' ? 'labelTextCa' : 'labelTextLa'
  // The left part stays in place even when the creator is unknown and its label is left out, as it
  // keeps the pill at the right edge.
  return (
    <span class="flex items-center justify-between gap-3">
      <span class="min-w-0" style={{ color: toColor(colors?.[isOwn(booking) ? 'self' : 'counterparty']) }}>
        {booking.creatorId && (
          <TextWithIcon
            title={getString(isOwn(booking) ? 'labelCreatedByYou' : creator)}
            icon={<UserRound size={16} class="shrink-0" />}
            class="caption12ptMedium gap-1.5"
          />
        )}
      </span>
      {standing && <StatusPill kind={standing.kind} text={getString(standing.text)} />}
    </span>
  )
}

/**
 * A cancelled booking may still carry a driver, but his name is no longer shown. The driver's line
 * is the only one that can be missing.
 */
const Facts = ({ booking }: { booking: TruckBooking }) => {
  const { driver, status } = booking
  return (
    <span class="flex gap-3 tight:flex-wrap">
      <CommodityPicture imageUrl={booking.commodityImage} size={80} fit="cover" class="rounded" />
      <span class="flex min-w-0 flex-1 tight:basis-full flex-col gap-1">
        <LabelledText label={`${getString('bookingId')}:`} data={booking.displayId} id="tvBookingId" />
        <LabelledText
          label={`${getString('date')}:`}
          data={convertDate(booking.dispatchDate, ddMMMMyyyyNoHyphen)}
          id="tvDate"
        />
        <LabelledText
          label={`${getString('truck_weight')}:`}
          data={writeTruckWeight(booking.weight, booking.weightUnit)}
          id="tvTruckWeight"
        />
        {driver && status !== 'cancelled' && (
          <LabelledText label={`${getString('driverName')}:`} data={driver.name} id="tvDriverName" />
        )}
      </span>
    </span>
  )
}

/**
 * The heading and the role for the picture are those of the other side, not of the trader. A
 * business name that is blank after trimming becomes a dash, while an empty address drops its line
 * altogether.
 */
const Counterparty = ({ party }: { party: TruckParty }) => {
  const address = writeTruckPlace(party.place, 'list')
  return (
    <>
      <ListHeading text={getString(getUserRoleEnum() === 'la' ? 'buyer_details' : 'ezorvi_loader_details')} />
      <span class="flex items-center gap-3">
        <PersonPicture imageUrl={party.profileImage} role={getPartyRole()} size={40} />
        <span class="min-w-0 flex-1">
          <span class="subTitle2_14ptMedium block wrap-anywhere text-ink">{party.businessName.trim() || '-'}</span>
          {address && <TextWithIcon title={address} icon={<MapPin size={12} class="shrink-0" />} />}
        </span>
      </span>
    </>
  )
}

/**
 * The target draws the line that joins the two stops, so it has to come right after the source.
 * The line starts 10px above the middle of its own box, just clear of the 16px icon, and rises
 * 32px towards the icon above. It sits 20px from the left, which is the 12px padding plus half the
 * icon, and moves back by half of its 2px width to be centred.
 */
const Stop = ({ place, isSource }: { place: TruckPlace; isSource?: boolean }) => {
  const Icon = isSource ? CircleDot : MapPin
  return (
    <span class="relative flex items-center gap-3 rounded bg-ground p-3">
      {!isSource && <span class="absolute bottom-[calc(50%+10px)] left-5 h-8 w-0.5 -translate-x-px bg-blue-bright" />}
      <Icon size={16} class="shrink-0 text-blue-bright" />
      <span
        class="body2_14ptMedium min-w-0 wrap-anywhere text-ink"
        data-testid={isSource ? 'tvSourceLoc' : 'tvDestinationLoc'}
      >
        {writeTruckPlace(place, 'list')}
      </span>
    </span>
  )
}

/** A truck in the list. A tap opens its details. */
export const TruckListItem = ({ booking, colors }: Props) => {
  // Without a counterparty the whole section is left out. The foot stands outside the Pressable,
  // so that a tap on its call button doesn't open the details as well.
  const party = getTruckCounterparty(booking)
  return (
    <article class="mb-2 flex flex-col gap-3 bg-white p-4">
      <Pressable
        id="viewTruckBookingDetails"
        onTap={() => open(booking)}
        class="flex flex-col items-stretch gap-3 text-left"
      >
        <Head booking={booking} colors={colors} />
        <Facts booking={booking} />
        {party && <Counterparty party={party} />}
        <ListHeading text={getString('sourceDestinationDetails')} />
        <span class="flex flex-col gap-2">
          <Stop place={booking.source} isSource />
          <Stop place={booking.target} />
        </span>
      </Pressable>
      <TruckListFoot booking={booking} />
    </article>
  )
}
