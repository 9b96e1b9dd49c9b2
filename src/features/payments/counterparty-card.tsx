/*
 * Draws the other party of a payment, with buttons to call him and to open the linked order. A
 * button needs its flag in the config and also the data behind it. A tap on the call button
 * reports the event and then opens either the sheet for managed clients or the call screen, which
 * reports its own steps through callbacks. isCareCalled decides both whether the button can do
 * without a number and which of the two opens, so they stay in step.
 */
import { Building2, ClipboardList, Phone, Truck } from 'lucide-preact'
import {
  counterPartyCallEvent,
  counterPartyCallPopupEvent,
  counterPartyCallSubmitEvent,
  orderClickEvent,
} from '../../backend/payments/payment-events'
import type { PaymentDetails } from '../../backend/payments/payment-graph-repo'
import { getCounterparty, getRatingAs, type PaymentItem } from '../../backend/payments/payment-item'
import { AppPreferences, getPartyRole } from '../../core/app-preferences'
import { getString } from '../../texts/localization'
import { RatedPhoto } from '../../ui/cards/rating'
import { TextWithIcon } from '../../ui/cards/text-with-icon'
import { openCallRecordScreen } from '../../ui/overlays/call-sheets/call-record-sheet'
import { getCallType } from '../../ui/overlays/call-sheets/call-type'
import { openManagedClientCallSheet } from '../../ui/overlays/call-sheets/managed-client-call-sheet'
import { DetailAction, DetailActions } from './detail-actions'
import { openLinkedOrder } from './linked-order-card'

/** Where one of the two is a managed client, customer care is called. */
const isCareCalled = (payment: PaymentItem) =>
  AppPreferences.isManagedClient || getCounterparty(payment).isManagedClient

function call(payment: PaymentItem) {
  const { mobile, fullName, businessName } = getCounterparty(payment)
  // Told before the ways part, so it counts both kinds of call; the popup and submit events belong
  // to the call screen alone.
  counterPartyCallEvent(payment)
  // Must come before the call screen, because a managed client can get this far without a mobile
  // number.
  if (isCareCalled(payment)) return openManagedClientCallSheet()
  return openCallRecordScreen({
    counterpartyNumber: mobile,
    counterpartyName: fullName,
    businessName,
    callType: getCallType(),
    source: 'payment',
    onPageLoad: () => counterPartyCallPopupEvent(payment),
    onSubmit: (option) => counterPartyCallSubmitEvent(payment, option),
  })
}

const Actions = ({ payment, config }: PaymentDetails) => {
  const { relatedOrder } = payment
  // Both are constants, so testing hasOrder below also assures TypeScript that relatedOrder is
  // there, even inside onTap.
  const hasOrder = config.isShowOrderButton && relatedOrder
  // A number or customer care is enough: a managed client with an empty mobile still has the
  // button, anybody else without a number has none.
  const canBeCalled = config.isShowCallButton && (getCounterparty(payment).mobile || isCareCalled(payment))
  // With no button to show, a strip of 0.5rem closes the card in place of an empty row.
  if (!canBeCalled && !hasOrder) return <div class="h-2" />
  return (
    <DetailActions>
      {canBeCalled && (
        <DetailAction
          id="btnCallCounterParty"
          title="callNow"
          icon={Phone}
          iconUrl={config.callIcon}
          color={config.callIconTextColor}
          onTap={() => call(payment)}
        />
      )}
      {hasOrder && (
        <DetailAction
          id="btnViewOrderDetailsProfile"
          title="view_order"
          icon={ClipboardList}
          iconUrl={config.orderIcon}
          color={config.orderIconTextColor}
          onTap={() => {
            orderClickEvent(payment, 'payment_profile')
            return openLinkedOrder(relatedOrder)
          }}
        />
      )}
    </DetailActions>
  )
}

/** Who has paid, or was paid. */
export const CounterpartyCard = ({ payment, config }: PaymentDetails) => {
  const party = getCounterparty(payment)
  // The trader's own side, taken from the preferences, picks the rating; the label below goes by
  // the party's role instead.
  const side = getPartyRole()
  return (
    <section class="bg-white px-4 pt-4">
      <div class="flex items-center gap-4 pb-2">
        <RatedPhoto imageUrl={party.profileImage} rating={getRatingAs(side, party)} role={side} size={64} />
        <div class="flex min-w-0 flex-1 flex-col gap-1">
          <TextWithIcon
            title={getString(party.role === 'ca' ? 'buyer' : 'loader')}
            icon={<Truck size={14} class="shrink-0 text-berry" />}
          />
          <p class="subTitle1_16ptBold wrap-anywhere text-ink">{party.fullName}</p>
          {party.businessName && (
            <TextWithIcon
              title={party.businessName}
              icon={<Building2 size={14} class="shrink-0 text-berry" />}
              isOneLine
            />
          )}
        </div>
      </div>
      <Actions payment={payment} config={config} />
    </section>
  )
}
