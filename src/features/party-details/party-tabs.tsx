/*
 * Shows the dealings with a counterparty in tabs chosen by the trader's role, and makes a tab's
 * content when it is first opened. The selected name is a signal that redraws the tabs. The map of
 * places serves twice: its values tell where to scroll back to, and its keys tell which tabs were
 * opened and must stay mounted.
 */
import { signal } from '@preact/signals'
import { Component, type ComponentType, createRef } from 'preact'
import { profileTabClickEvent } from '../../backend/counterparties/picker-events'
import { getUserRoleEnum, type RoleEnum } from '../../core/app-preferences'
import { getString, type TextKey } from '../../texts/localization'
import { findScroller } from '../../ui/lists/scroller'
import { keepTabsAtHead, TabBar } from '../../ui/pages/tab-bar'
import { TabPanel } from '../../ui/pages/tab-panel'
import { PartyAccountsTab } from './party-accounts-tab'
import { PartyOrdersTab } from './party-orders-tab'
import { PartyPaymentsTab } from './party-payments-tab'
import type { PartyTabProps } from './party-tab'

interface Tab {
  title: TextKey
  Content: ComponentType<PartyTabProps>
}

/**
 * A new tab needs an entry here, from which TabName is derived, and a place in tabsOf for each
 * role that may see it.
 */
const tabs = {
  orders: { title: 'orders', Content: PartyOrdersTab },
  payments: { title: 'labelPayments', Content: PartyPaymentsTab },
  bank_details: { title: 'bank_accounts', Content: PartyAccountsTab },
} as const satisfies Record<string, Tab>

type TabName = keyof typeof tabs

/** Only a buyer pays to an account. */
const tabsOf: Record<RoleEnum, readonly TabName[]> = {
  ca: ['orders', 'payments', 'bank_details'],
  la: ['orders', 'payments'],
}

/** What the trader and his counterparty have done together. */
export class PartyTabs extends Component<PartyTabProps> {
  private readonly selected = signal<TabName>('orders')
  /** How far down the page stood when a tab was left. */
  private readonly places = new Map<TabName, number>()
  private readonly contents = createRef<HTMLDivElement>()

  private readonly select = (name: TabName) => {
    profileTabClickEvent(name)
    // Must come before the selection changes, while the page still stands where the old tab left
    // it. Leaving orders at 300 stores orders with 300, which also keeps that tab mounted.
    this.places.set(this.selected.peek(), findScroller(this.contents.current)!.scrollTop)
    this.selected.value = name
    // Waits a frame so that the chosen tab is drawn before the page scrolls. On a first visit
    // there is no stored place, and undefined is passed.
    requestAnimationFrame(() => keepTabsAtHead(this.contents.current!, this.places.get(name)))
  }

  override render(props: PartyTabProps) {
    const selected = this.selected.value
    const isOpened = (name: TabName) => name === selected || this.places.has(name)
    return (
      <>
        <TabBar
          tabs={tabsOf[getUserRoleEnum()].map((name) => ({ name, title: getString(tabs[name].title) }))}
          selected={selected}
          onSelect={this.select}
        />
        {/* However short a tab is, the page doesn't move when it comes. */}
        <div ref={this.contents} class="min-h-[calc(100%-48px)] [--pinned:48px]">
          {tabsOf[getUserRoleEnum()].filter(isOpened).map((name) => {
            const { Content } = tabs[name]
            return (
              <TabPanel key={name} isInFront={name === selected}>
                <Content {...props} />
              </TabPanel>
            )
          })}
        </div>
      </>
    )
  }
}
