/*
 * Lays out a booking as a card to be shared: who booked, both parties, status and route. The
 * trader's own line is built from his profile and preferences, the other one from the booking.
 * Both are stored under their roles, so the order on the card depends on the roles and not on who
 * shares it.
 */
import { getDisplayRating, showRating } from '../../backend/records/ratings'
import { UserProfileSingleton } from '../../backend/records/user-profile-singleton'
import { getTruckCounterparty, homeOf, type TruckBooking } from '../../backend/trucks/truck-booking'
import { AppPreferences, getPartyRole, getUserRoleEnum } from '../../core/app-preferences'
import { getString } from '../../texts/localization'
import { ShareHead, ShareLink } from '../../ui/cards/share-card'
import { ShareFooter } from '../../ui/cards/share-footer'
import { PartyLine, RouteCard } from './truck-sections'
import { TruckStatusCard } from './truck-status-card'

const labels = { ca: 'buyer', la: 'loader' } as const

const OwnLine = () => {
  const side = getUserRoleEnum()
  // The profile may be missing, so names fall back to the preferences. The || also passes over an
  // empty name, which ?? would keep.
  const profile = UserProfileSingleton.getUserBasicInfo()
  return (
    <PartyLine
      side={side}
      label={labels[side]}
      party={{
        fullName: profile?.firstName || AppPreferences.userName,
        businessName: profile?.businessName || AppPreferences.businessName,
        profileImage: profile?.profileImage ?? '',
        place: homeOf(profile?.district),
        isDummy: false,
      }}
      rating={showRating(AppPreferences.userRating)}
    />
  )
}

/** A booking as a picture, for whoever isn't in the app. */
export const ShareTruck = ({ booking }: { booking: TruckBooking }) => {
  const party = getTruckCounterparty(booking)
  const [own, other] = [getUserRoleEnum(), getPartyRole()]
  // The other side counts as creator only if the creator's id differs from the user's and equals
  // the party's; anything else falls to the user's role. For a buyer u1 with party u2, creator u2
  // gives la and the supplier title, while an unknown u9 gives ca.
  const creator = booking.creatorId !== AppPreferences.userId && booking.creatorId === party?.userId ? other : own
  // Without a counterparty this is undefined, and the user's line stands alone below the head.
  const lines = party && {
    [own]: <OwnLine />,
    [other]: <PartyLine party={party} side={other} label={labels[other]} rating={getDisplayRating(party)} />,
  }
  return (
    <article class="bg-white">
      <ShareHead
        title={getString('truck_booking_details')}
        subtitle={getString(creator === 'ca' ? 'booked_by_buyer' : 'booked_by_supplier')}
      />
      <div class="h-6" />
      {lines ? (
        <>
          {lines.la}
          <ShareLink text={getString('truck_booked')} />
          {lines.ca}
        </>
      ) : (
        <OwnLine />
      )}
      <div class="mt-6 bg-ground py-px">
        <TruckStatusCard booking={booking} isForShare />
      </div>
      <RouteCard booking={booking} />
      <ShareFooter />
    </article>
  )
}
