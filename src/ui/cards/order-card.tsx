import { Building2, CircleUserRound, FileText, Store } from 'lucide-preact'
import type { ComponentChildren } from 'preact'
import { getOrderCommodityName, type Order } from '../../backend/orders/order'
import { getCounterPartyUser, getOrderDate } from '../../backend/orders/order-sides'
import { getOrderStanding } from '../../backend/orders/order-standing'
import type { UserAgentModel } from '../../backend/records/user-agent-model'
import { getUserRoleEnum } from '../../core/app-preferences'
import { getFormattedAmountWithRupeeSymbol } from '../../core/money'
import { capitalize } from '../../core/text-checks'
import { getString, type TextKey } from '../../texts/localization'
import { CommodityPlaceholder } from '../pictures/commodity-placeholder'
import { getInitials } from '../pictures/initials'
import { NetworkImageView } from '../pictures/network-image-view'
import { ManagedClientMark } from './party-picker-card'
import { StatusPill } from './status-pill'
import { TextWithIcon } from './text-with-icon'

const creators: Readonly<Record<string, TextKey>> = { la: '103_MP_CA_by_suplier', ca: '103_MP_CA_by_buyer' }

function getCreatedByText({ creatorRole }: Order) {
  const key = creatorRole === getUserRoleEnum() ? '103_MP_CA_by_you' : creators[creatorRole]
  return key ? getString(key) : ''
}

const CommodityImageWithTag = ({ order }: { order: Order }) => (
  <span class="relative shrink-0 self-start">
    <NetworkImageView
      imageUrl={order.commodity?.url}
      width={104}
      height={104}
      fit="contain"
      placeholder={<CommodityPlaceholder size={104} />}
      class="rounded-lg"
    />
    {(order.imageCount > 0 || order.files.length > 0) && (
      <TextWithIcon
        title={getString('zorvi')}
        icon={<FileText size={12} class="shrink-0" />}
        class="caption12ptBold absolute -top-1.5 -left-1.5 gap-1 rounded-full border-2 border-white bg-berry py-0.5 pr-2 pl-1.5 text-white"
      />
    )}
  </span>
)

const AmountRow = ({ label, amount, class: look }: { label: TextKey; amount: string; class: string }) => (
  <span class="flex items-baseline justify-between gap-2">
    <span class="caption12ptRegular min-w-0 text-ink-soft">{getString(label)}:</span>
    <span class={`subTitle2_14ptBold shrink-0 ${look}`}>{getFormattedAmountWithRupeeSymbol(amount)}</span>
  </span>
)

const Deal = ({ order }: { order: Order }) => (
  <span class="flex min-w-0 flex-1 flex-col gap-1.5">
    <span class="subTitle1_16ptBold truncate text-ink">{capitalize(getOrderCommodityName(order))}</span>
    <AmountRow label="orderItemAmountLabel" amount={order.totalAmount} class="text-ink" />
    <AmountRow label="pendingAmount" amount={order.balanceAmount} class="text-red" />
    <span class="caption12ptRegular flex flex-wrap items-center gap-x-1.5 text-ink-soft">
      <TextWithIcon
        title={getCreatedByText(order)}
        icon={<CircleUserRound size={16} strokeWidth={1.5} class="shrink-0" />}
        class="gap-1"
      />
      {order.isViaMarket && (
        <>
          <span aria-hidden="true">•</span>
          <TextWithIcon
            title={getString('100_MP_CA_via_market')}
            icon={<Store size={13} strokeWidth={1.5} class="shrink-0" />}
            class="gap-1"
          />
        </>
      )}
    </span>
  </span>
)

interface PartyProps {
  party: UserAgentModel
  /** Neighbours in the list differ in colour. */
  index: number
  children?: ComponentChildren
}

const PartyRow = ({ party, index }: PartyProps) => (
  <span class="mt-3 flex items-center gap-4 border-t border-line pt-3">
    <NetworkImageView
      imageUrl={party.profileImage}
      width={44}
      height={44}
      isCircular
      placeholder={
        <span
          class={`subTitle2_14ptMedium flex items-center justify-center text-white ${index % 2 ? 'bg-blue' : 'bg-green'}`}
        >
          {getInitials(party.firstName)}
        </span>
      }
    />
    <span class="flex min-w-0 flex-1 flex-col gap-0.5">
      {!party.isManagedClient && <span class="subTitle2_14ptMedium truncate text-ink">{party.firstName}</span>}
      {party.businessName && (
        <TextWithIcon
          title={party.businessName}
          icon={<Building2 size={12} class="shrink-0 text-ink-faint" />}
          isOneLine
        />
      )}
      {party.isManagedClient && <ManagedClientMark />}
    </span>
  </span>
)

interface Props {
  order: Order
  /** Its place in the list. */
  index: number
  /** False where all orders are with one and the same. */
  showsCounterparty?: boolean
}

/** One order in a list: when, what, for how much, what is still due, and with whom. */
export const OrderCard = ({ order, index, showsCounterparty = true }: Props) => {
  const standing = getOrderStanding(order.status)
  const party = showsCounterparty && getCounterPartyUser(order)
  return (
    <span class="block bg-white p-4 text-left">
      <span class="mb-3 flex min-h-6 items-center justify-between gap-2">
        <span class="caption12ptRegular text-ink-soft">{getOrderDate(order)}</span>
        <span class="flex items-center gap-4">
          <span class="caption12ptMedium text-ink">#{order.orderNumber}</span>
          {standing && <StatusPill kind={standing.kind} text={getString(standing.text)} />}
        </span>
      </span>
      <span class="flex gap-3">
        <CommodityImageWithTag order={order} />
        <Deal order={order} />
      </span>
      {party && <PartyRow party={party} index={index} />}
    </span>
  )
}
