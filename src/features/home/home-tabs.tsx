import type { ComponentType } from 'preact'
import type { RoleEnum } from '../../core/app-preferences'
import type { HomeTabName, HomeTabProps } from '../../navigation/home-intents'
import type { ScreenLoader } from '../../navigation/lazy-screen'
import { loadMarketTab } from '../../navigation/market-intents'
import { loadOrderTab } from '../../navigation/order-intents'
import { loadCounterpartyTab } from '../../navigation/party-intents'
import { loadPaymentTab } from '../../navigation/payment-intents'
import type { TextKey } from '../../texts/localization'
import {
  TabCounterPartyIcon,
  TabHomeIcon,
  TabMarketIcon,
  TabOrderIcon,
  TabPaymentIcon,
} from '../../ui/pictures/tab-icons'
import { HomeTab } from './home-tab'

type ByRole<Value> = Readonly<Record<RoleEnum, Value>>

interface Tab {
  label: ByRole<TextKey>
  Icon: ComponentType<{ isSelected: boolean }>
  funnel: string
  /** How events name it. */
  eventName: ByRole<string>
  load: ScreenLoader<HomeTabProps>
}

const both = <Value,>(value: Value): ByRole<Value> => ({ ca: value, la: value })

const tab = (
  label: Tab['label'],
  Icon: Tab['Icon'],
  funnel: string,
  eventName: Tab['eventName'],
  load: Tab['load'],
): Tab => ({ label, Icon, funnel, eventName, load })

/** The tabs from left to right. The code of a tab's content is fetched when it is first opened. */
export const homeTabs: Readonly<Record<HomeTabName, Tab>> = {
  home: tab(both('home'), TabHomeIcon, 'home', both('home'), async () => HomeTab),
  market: tab({ ca: 'label_buy', la: 'label_sell' }, TabMarketIcon, 'market', both('market_place'), loadMarketTab),
  counterparties: tab(
    { ca: 'loaders_lower', la: 'buyers' },
    TabCounterPartyIcon,
    'counter_party',
    { ca: 'loaders', la: 'buyers' },
    loadCounterpartyTab,
  ),
  orders: tab(both('orders'), TabOrderIcon, 'order', both('orders'), loadOrderTab),
  payments: tab(both('labelPayments'), TabPaymentIcon, 'payment', both('payments'), loadPaymentTab),
}

export const homeTabNames = Object.keys(homeTabs) as HomeTabName[]
