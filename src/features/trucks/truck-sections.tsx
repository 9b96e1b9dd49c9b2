/*
 * The building blocks of a booking's details: a strip with its date, the other party, and the
 * goods with their route. They hold no state and draw what they are given. CounterpartyCard wraps
 * PartyLine and adds the guarantee strip where isGuaranteedPayment allows it; its call button
 * appears only for a party that has a username and is not a dummy.
 */
import { Clock, MapPin, Phone, Star } from 'lucide-preact'
import { getDisplayRating } from '../../backend/records/ratings'
import { isGuaranteedPayment } from '../../backend/records/user-agent-model'
import { type TruckBooking, type TruckParty, writeTruckPlace } from '../../backend/trucks/truck-booking'
import { formattedDateFromDateTime, getDateFromString } from '../../core/dates'
import { capitalize } from '../../core/text-checks'
import { fill } from '../../texts/fill'
import { getString } from '../../texts/localization'
import { SecondaryButton } from '../../ui/buttons/button'
import { ShareParty } from '../../ui/cards/share-card'
import { TextWithIcon } from '../../ui/cards/text-with-icon'
import { TimelineRoute } from '../../ui/lists/timeline-route'
import { TimelineView } from '../../ui/lists/timeline-view'
import { CommodityPicture } from '../../ui/pictures/commodity-picture'

interface Props {
  booking: TruckBooking
}

/** "Booking Created on 5 March 2024 at 3:07 PM", or when it was last changed. */
export const DateStrip = ({ booking: { status, createdAt, updatedAt } }: Props) => {
  // This one flag picks both the date and the wording, so they cannot drift apart: a pending
  // booking shows when it was created, any other status when it was updated.
  const isPending = status === 'pending'
  const moment = getDateFromString(isPending ? createdAt : updatedAt)
  // Without a readable date the whole strip is left out. The no-break space before the AM or PM
  // mark keeps "3:07 PM" together when the line wraps.
  return (
    moment && (
      <TextWithIcon
        id="truck_date"
        title={fill(
          getString(isPending ? 'booking_created_on' : 'booking_updated_on'),
          formattedDateFromDateTime(moment, 'd MMMM yyyy'),
          formattedDateFromDateTime(moment, 'h:mm\u00a0a'),
        )}
        icon={<Clock size={16} strokeWidth={1.5} class="shrink-0" />}
        class="caption12ptMedium justify-center gap-2 bg-berry-soft px-4 py-2 text-ink"
      />
    )
  )
}

interface PartyProps {
  /**
   * Only the fields that are drawn, so a caller need not have a complete TruckParty.
   */
  party: Pick<TruckParty, 'fullName' | 'businessName' | 'profileImage' | 'isDummy' | 'place'>
  side: 'ca' | 'la'
  /**
   * Already written out as text; CounterpartyCard gets it from getDisplayRating.
   */
  rating: string
  label?: 'buyer' | 'loader'
}

/** The buyer or the supplier of the goods, on the page and on a picture of it. */
export const PartyLine = ({ party, side, rating, label }: PartyProps) => {
  // A dummy party goes by its business name. The line for the business is then emptied, or the
  // same name would appear twice.
  const { isDummy, fullName, businessName, place } = party
  // An empty address draws no line, so the pin does not stand there alone.
  const address = writeTruckPlace(place, 'list')
  return (
    <ShareParty
      side={side}
      label={label}
      name={isDummy ? businessName : fullName}
      businessName={isDummy ? '' : businessName}
      imageUrl={party.profileImage}
      rating={rating}
    >
      {address && <TextWithIcon title={address} icon={<MapPin size={16} class="shrink-0 text-ink-faint" />} />}
    </ShareParty>
  )
}

/** Who is on the other side, and the way to speak with him. */
export const CounterpartyCard = ({ party, onCall }: { party: TruckParty; onCall: () => unknown }) => (
  <section class="bg-white pb-4" data-testid="counterparty">
    {isGuaranteedPayment(party) && (
      <TextWithIcon
        title={getString('paymentGuarantee').toUpperCase()}
        icon={<Star size={14} class="shrink-0 fill-white" />}
        class="subTitle2_14ptMedium justify-center gap-2 bg-blue-dark px-4 py-1.5 text-white"
      />
    )}
    <div class="pt-4">
      <PartyLine party={party} side={party.role === 'ca' ? 'ca' : 'la'} rating={getDisplayRating(party)} />
    </div>
    {!party.isDummy && party.username && (
      <div class="px-4 pt-4">
        <SecondaryButton
          id="callNow"
          title={getString('callNow')}
          icon={<Phone size={20} strokeWidth={1.5} />}
          onTap={onCall}
        />
      </div>
    )}
  </section>
)

/** Which goods go from where to where. */
export const RouteCard = ({ booking }: Props) => {
  // The goods have a row only if they have a name; a picture alone is not enough. The route is
  // drawn in either case, with both places in their 'route' form.
  const { commodityName, commodityImage, source, target } = booking
  return (
    <section class="bg-white pb-4">
      {commodityName && (
        <TimelineView
          type="NONE"
          icon={<CommodityPicture imageUrl={commodityImage} size={48} isCircular />}
          header={getString('commodity')}
          text={capitalize(commodityName)}
          hasDottedLine
        />
      )}
      <div class="pt-4">
        <TimelineRoute
          source={{ text: writeTruckPlace(source, 'route') }}
          destination={{ text: writeTruckPlace(target, 'route') }}
          hasDottedLine
        />
      </div>
    </section>
  )
}
