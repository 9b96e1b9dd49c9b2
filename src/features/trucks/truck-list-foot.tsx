/*
 * Draws the foot of a truck in the list, chosen by the booking's status: a button to call the
 * driver, a note that it is pending, or the reason why it came to nothing. ListHeading, the small
 * heading in capitals, also serves the rest of the list item.
 */
import { Info, Phone } from 'lucide-preact'
import { getDisplayName } from '../../backend/records/localized-string'
import type { TruckBooking } from '../../backend/trucks/truck-booking'
import { AppPreferences } from '../../core/app-preferences'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { SecondaryButton } from '../../ui/buttons/button'
import { TextWithIcon } from '../../ui/cards/text-with-icon'
import { openCallRecordScreen } from '../../ui/overlays/call-sheets/call-record-sheet'
import { getCallType } from '../../ui/overlays/call-sheets/call-type'
import { openZorviCallScreen } from '../../ui/overlays/call-sheets/zorvi-call-sheet'

export const ListHeading = ({ text }: { text: string }) => (
  <span class="overLine10ptMedium text-ink-soft">{text.toUpperCase()}</span>
)

/**
 * A managed client gets a different call screen, which isn't given the driver's number. Otherwise
 * the driver's id goes along as callerID.
 */
function callDriver({ id, mobile }: NonNullable<TruckBooking['driver']>) {
  sendGlobalEvent('app_truck_manage_call_driver', 'CLICK')
  if (AppPreferences.isManagedClient) return openZorviCallScreen({ source: 'manage' })
  return openCallRecordScreen({
    counterpartyNumber: mobile,
    counterpartyName: 'your truck driver',
    businessName: '',
    callType: getCallType(),
    source: 'manage',
    callerID: id,
  })
}

/** What can be done, or has to be known, as the booking stands. */
export const TruckListFoot = ({ booking }: { booking: TruckBooking }) => {
  const { status, driver } = booking
  // Trimmed so that a reason made up of blanks counts as none and leaves no heading over an empty
  // paragraph.
  const reason = getDisplayName(booking.reason).trim()
  // Needs the status, the permission and a number together. If one is missing, an approved booking
  // matches none of the cases below and has no foot.
  if (status === 'approved' && booking.driverCallAllowed && driver?.mobile)
    return (
      <SecondaryButton
        id="callDriver"
        title={getString('callDriver')}
        label={`${getString('callDriver')}: ${driver.name}`}
        icon={<Phone size={20} strokeWidth={1.5} />}
        iconSide="right"
        onTap={() => callDriver(driver)}
      />
    )
  if (status === 'pending')
    return (
      <TextWithIcon
        title={getString('pendingReason')}
        icon={<Info size={16} class="shrink-0" />}
        isIconAtTop
        class="caption12ptRegular gap-2 rounded bg-ground p-3 text-ink-soft"
      />
    )
  if (reason && (status === 'rejected' || status === 'cancelled'))
    return (
      <div class="flex flex-col gap-1">
        <ListHeading text={getString(status === 'rejected' ? 'rejectionReason' : 'cancellationReason')} />
        <p class="body2_14ptRegular wrap-anywhere text-ink">{reason}</p>
      </div>
    )
  // Also reached by a rejected or cancelled booking without a reason.
  return null
}
