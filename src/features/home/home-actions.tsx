import { ClipboardPlus, HandCoins, type LucideIcon } from 'lucide-preact'
import { Component, createRef } from 'preact'
import { UserProfileSingleton } from '../../backend/records/user-profile-singleton'
import { AppPreferences, getUserRoleEnum } from '../../core/app-preferences'
import { homeTabWanted } from '../../navigation/home-intents'
import { unlessManaged } from '../../navigation/linked-screens'
import { createOrderIntent } from '../../navigation/order-intents'
import { startPayment } from '../../navigation/payment-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString, type TextKey } from '../../texts/localization'
import { Pressable } from '../../ui/buttons/pressable'

const recordOrder = unlessManaged(async () => {
  if (await createOrderIntent('home')) homeTabWanted.emit('orders')
})

function addOrder() {
  sendGlobalEvent('app_add_new_order', 'CLICK', { screen: 'home' })
  return recordOrder()
}

const makePayment = unlessManaged(async () => {
  const from = { source: 'Home', tapPage: 'home_tab', screen: 'home', newOrderScreen: 'payments' } as const
  if (await startPayment(from)) homeTabWanted.emit('payments')
})

/** For everybody else this is told once it is known what he pays for. */
function addPayment() {
  if (AppPreferences.isManagedClient) sendGlobalEvent('app_add_new_payment', 'CLICK', { screen: 'home' })
  return makePayment()
}

interface ActionProps {
  id: string
  Icon: LucideIcon
  title: TextKey
  onTap: () => unknown
}

const Action = ({ id, Icon, title, onTap }: ActionProps) => (
  <Pressable class="flex min-w-0 flex-1 flex-col items-center gap-1 px-1 py-2" id={id} onTap={onTap}>
    <span class="flex size-8 items-center justify-center rounded-full bg-primary text-white">
      <Icon size={16} strokeWidth={1.5} />
    </span>
    <span class="caption12ptMedium text-center text-ink">{getString(title)}</span>
  </Pressable>
)

const nearEnd = 250

/**
 * The shortest road to a new order and a new payment. It makes way for the last cards. Whoever has no counterparty yet
 * has nobody to record one with.
 */
export class HomeActions extends Component<object, { isAway: boolean }> {
  override state = { isAway: false }
  private readonly place = createRef<HTMLDivElement>()
  private screen?: Element | null

  override componentDidMount() {
    this.screen = this.place.current?.parentElement
    this.screen?.addEventListener('scroll', this.follow, { capture: true, passive: true })
  }

  override componentWillUnmount() {
    this.screen?.removeEventListener('scroll', this.follow, { capture: true })
  }

  private readonly follow = ({ target }: Event) => {
    const { parentElement, scrollTop, scrollHeight, clientHeight } = target as Element
    // Cards scroll sideways.
    if (parentElement !== this.screen) return
    const isAway = scrollTop > 0 && scrollTop >= scrollHeight - clientHeight - nearEnd
    if (isAway !== this.state.isAway) this.setState({ isAway })
  }

  override render(_: object, { isAway }: { isAway: boolean }) {
    const profile = UserProfileSingleton.userData.value
    const hasParties = profile && profile.partyCount !== 0
    const isBuyer = getUserRoleEnum() === 'ca'
    return (
      <div ref={this.place} class="relative h-0">
        {hasParties && (
          <div class="pointer-events-none absolute inset-x-0 bottom-0 overflow-clip px-10 pt-2 pb-[15px]">
            {/* Whoever comes to them by keyboard finds them there, also after the last card. */}
            <div
              class={`pointer-events-auto flex divide-x divide-line rounded bg-white shadow-md shadow-shadow transition-transform duration-200 ${isAway ? 'not-has-focus-visible:translate-y-[200%]' : ''}`}
            >
              <Action id="fab_add_order" Icon={ClipboardPlus} title="fabAddOrder" onTap={addOrder} />
              <Action
                id="fab_add_payment"
                Icon={HandCoins}
                title={isBuyer ? 'fabMakePayment' : 'fabRecordPayment'}
                onTap={addPayment}
              />
            </div>
          </div>
        )}
      </div>
    )
  }
}
