/*
 * Draws one order as a row of a list, from the order and its place there. The card works out the
 * standing and the counterparty, then hands the order to the part with goods and amounts, and the
 * counterparty to a row below it. Roles are seen from the user's side, so the same order reads
 * differently for its two parties. What an order lacks, such as a standing or a business name, is
 * left out without a gap in its place.
 */
import { getOrderCommodityName, getOrderId, getOrderNumber, type Order } from '../../backend/orders/order'
import { getCounterPartyUser, getOrderDate } from '../../backend/orders/order-sides'
import { getOrderStanding } from '../../backend/orders/order-standing'
import type { UserAgentModel } from '../../backend/records/user-agent-model'
import { getUserRoleEnum } from '../../core/app-preferences'
import { getToldAmount } from '../../core/money'
import { capitalize } from '../../core/text-checks'
import { getString, type TextKey } from '../../texts/localization'
import { CommodityPicture } from '../pictures/commodity-picture'
import { getInitials } from '../pictures/initials'
import { isAddress } from '../pictures/media-type'
import { NetworkImageView } from '../pictures/network-image-view'
import { FirmSign, MarketSign, PaperSign, PersonSign } from './order-card-signs'
import { ManagedClientMark } from './party-picker-card'
import { StatusPill } from './status-pill'

/**
 * Texts for an order that the other side has created, by the role of its creator.
 */
const creators: Readonly<Record<string, TextKey>> = { la: '103_MP_CA_by_suplier', ca: '103_MP_CA_by_buyer' }

function getCreatedByText({ creatorRole }: Order) {
  // The user's own role is compared first, since it is in the table too: to a "ca" an order by
  // "ca" is his own, and one by "la" takes the supplier's text. A role that is neither his nor in
  // the table gives an empty text.
  const key = creatorRole === getUserRoleEnum() ? '103_MP_CA_by_you' : creators[creatorRole]
  return key ? getString(key) : ''
}

/**
 * The amount never shrinks: where the label leaves too little room for it, it wraps to the next
 * line whole.
 */
const AmountRow = ({ label, amount, class: look }: { label: TextKey; amount: string; class: string }) => (
  <span class="flex flex-wrap items-baseline gap-x-2">
    <span class="caption12ptRegular min-w-min flex-1 text-ink-soft">{getString(label)}:</span>
    <span class={`subTitle2_14ptBold shrink-0 ${look}`}>{getToldAmount(amount)}</span>
  </span>
)

/**
 * The zero minimum width lets this column get narrower than its text, without which a long
 * commodity name would push the card wider and not be cut off.
 */
const Deal = ({ order }: { order: Order }) => (
  <span class="flex min-w-0 flex-1 flex-col gap-1.5">
    <span class="subTitle1_16ptBold truncate text-ink">{capitalize(getOrderCommodityName(order))}</span>
    <AmountRow label="orderItemAmountLabel" amount={order.totalAmount} class="text-ink" />
    <AmountRow label="pendingAmount" amount={order.balanceAmount} class="text-red" />
    <span class="caption12ptRegular flex flex-wrap items-center gap-x-1 text-ink-soft">
      <PersonSign size={16} />
      {getCreatedByText(order)}
      {order.isViaMarket && (
        <>
          <span aria-hidden="true">•</span>
          <MarketSign size={13} />
          {getString('100_MP_CA_via_market')}
        </>
      )}
    </span>
  </span>
)

interface PartyProps {
  party: UserAgentModel
  /** Neighbours in the list differ in colour. */
  index: number
}

/**
 * The colour goes by the place in the list and not by the party: index 0 is green, 1 blue, 2 green
 * again. The same party may therefore differ in colour from one order to the next.
 */
const PartyPicture = ({ party, index }: PartyProps) => {
  // Serves twice: as the placeholder of a picture, and alone where the profile has no address of
  // one.
  const initials = (
    <span
      class={`subTitle2_14ptMedium flex size-11 shrink-0 items-center justify-center rounded-full text-white ${index % 2 ? 'bg-blue' : 'bg-green'}`}
    >
      {getInitials(party.firstName)}
    </span>
  )
  const { profileImage } = party
  return isAddress(profileImage) ? (
    <NetworkImageView imageUrl={profileImage} width={44} height={44} isCircular placeholder={initials} />
  ) : (
    initials
  )
}

/**
 * The button title is drawn invisibly, which still takes up its room, so that names are cut off
 * before they reach the button laid over it. A managed client gets a mark in place of the first
 * name, but his business name is shown like any other.
 */
const PartyRow = ({ party, index, buttonTitle }: PartyProps & Pick<Props, 'buttonTitle'>) => (
  <span class="mt-3 flex items-center gap-4 tight:flex-wrap border-t border-line pt-3">
    <PartyPicture party={party} index={index} />
    <span class="flex min-w-0 tight:min-w-24 flex-1 flex-col gap-0.5">
      {!party.isManagedClient && <span class="subTitle2_14ptMedium truncate text-ink">{party.firstName}</span>}
      {party.businessName && (
        <span class="caption12ptRegular truncate text-ink-soft">
          <FirmSign size={12} class="mr-1 inline text-ink-faint" />
          {party.businessName}
        </span>
      )}
      {party.isManagedClient && <ManagedClientMark />}
    </span>
    {buttonTitle && <span class="subTitle2_14ptMedium invisible py-2 px-3">{buttonTitle}</span>}
  </span>
)

interface Props {
  order: Order
  /** Its place in the list. */
  index: number
  /** False where all orders are with one and the same. */
  showsCounterparty?: boolean
  /** The title of a round button that the list lays over the lower right corner: its place is kept free. */
  buttonTitle?: string | undefined
}

/** One order in a list: when, what, for how much, what is still due, and with whom. A long list holds a thousand. */
export const OrderCard = ({ order, index, showsCounterparty = true, buttonTitle }: Props) => {
  const standing = getOrderStanding(order.status)
  // False without a counterparty to show: then the whole lower row goes, and the room kept for the
  // button with it.
  const party = showsCounterparty && getCounterPartyUser(order)
  return (
    <span class="block bg-white p-4 text-left">
      <span class="caption12ptMedium mb-3 flex min-h-6 items-center gap-x-4 gap-y-1 tight:flex-wrap text-ink">
        <span class="caption12ptRegular flex-1 tight:basis-auto text-ink-soft">{getOrderDate(order)}</span>
        <span>{showsCounterparty ? getOrderNumber(order) : getOrderId(order)}</span>
        {standing && <StatusPill kind={standing.kind} text={getString(standing.text)} />}
      </span>
      <span class="relative flex gap-3">
        <CommodityPicture imageUrl={order.commodity?.url} size={104} class="self-start rounded-lg" />
        {(order.imageCount > 0 || order.files.length > 0) && (
          <span class="caption12ptBold absolute -top-1.5 -left-1.5 flex items-center gap-1 rounded-full border-2 border-white bg-berry py-0.5 pr-2 pl-1.5 text-white">
            <PaperSign size={12} />
            {getString('zorvi')}
          </span>
        )}
        <Deal order={order} />
      </span>
      {party && <PartyRow party={party} index={index} buttonTitle={buttonTitle} />}
    </span>
  )
}
