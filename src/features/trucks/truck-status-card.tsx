/*
 * Draws the card with a booking's status, the reason given for it and any HTML from the server.
 * The same card serves the page and a shared picture; for sharing, the title carries the booking's
 * id and the help is left out.
 */
import { Info } from 'lucide-preact'
import { getDisplayName } from '../../backend/records/localized-string'
import type { TruckBooking } from '../../backend/trucks/truck-booking'
import { fill } from '../../texts/fill'
import { getString } from '../../texts/localization'
import { ServerHtml } from '../../ui/cards/server-html'
import { TextWithIcon } from '../../ui/cards/text-with-icon'
import { TruckCard, TruckCardLine, TruckHelp } from '../../ui/cards/truck-card'
import { TimedHint } from './timed-hint'

/** How a booking stands, and what the operator says about it. */
export const TruckStatusCard = ({ booking, isForShare }: { booking: TruckBooking; isForShare?: boolean }) => {
  const { status, displayId, htmlData } = booking
  const reason = getDisplayName(booking.reason)
  const title = isForShare ? fill(getString('booking_details_for'), displayId) : getString('booking_details')
  // The hint beside the help is for pending bookings only. For sharing, this element is built but
  // not passed on, so neither help nor hint is mounted.
  const help = (
    <span class="relative">
      <TruckHelp screen="truck_booking_details" status={status} />
      {status === 'pending' && <TimedHint id="help_hint" text={getString('help_tool_tip')} class="mt-2" />}
    </span>
  )
  // The dividing line needs something below it, so it is drawn only if there is a reason or HTML.
  return (
    <TruckCard title={title} status={status} help={!isForShare && help}>
      {(reason || htmlData) && <TruckCardLine />}
      {reason && (
        <TextWithIcon
          title={reason}
          icon={<Info size={16} class="mt-0.5 shrink-0 text-ink-soft" />}
          isIconAtTop
          class="subTitle2_14ptMedium gap-2 text-ink"
        />
      )}
      {htmlData && <ServerHtml html={htmlData} mayQuoteTrader class="body2_14ptRegular text-ink" />}
    </TruckCard>
  )
}
