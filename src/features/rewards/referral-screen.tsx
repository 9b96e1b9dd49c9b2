/*
 * Puts the rewards of a RewardsController on a screen: a band with the earnings, the tabs with
 * their contents, a tool bar and a bottom button. The controller holds the data and the selected
 * tab, while the screen itself keeps only whether the band is collapsed and where the contents
 * stand. Loading starts when the screen is ready. Taps on a tab go through the controller and then
 * adjust the scroll position; a tap on redeem, in the band or in the collapsed tool bar, runs the
 * payout and then either shows the history or loads the amount afresh.
 */
import { signal } from '@preact/signals'
import { CircleHelp, HandCoins } from 'lucide-preact'
import { createRef } from 'preact'
import { AppPreferences } from '../../core/app-preferences'
import type { ReferralProps } from '../../navigation/referral-intents'
import { webViewIntent } from '../../navigation/web-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { BottomButton, RoundButton } from '../../ui/buttons/button'
import { Pressable } from '../../ui/buttons/pressable'
import { TextWithIcon } from '../../ui/cards/text-with-icon'
import { LoadStateView } from '../../ui/lists/load-state-view'
import { PageProgress } from '../../ui/overlays/progress-bar'
import { BaseScreen } from '../../ui/pages/base-screen'
import { keepTabsAtHead, TabBar } from '../../ui/pages/tab-bar'
import { ToolBar } from '../../ui/pages/tool-bar'
import { EarningBand, getEarning } from './earning-band'
import { RewardsController, type RewardsTab } from './rewards-controller'
import { shareInvitation } from './share-invitation'
import { tabContents } from './tab-contents'
import { takeOutReward } from './take-out-reward'

/**
 * The tap is reported even where no address for the terms is set, but the page load only where
 * there is a page to open.
 */
function openTerms() {
  sendGlobalEvent('app_referral_know_more', 'CLICK')
  const { referralTermWebUrl } = AppPreferences
  if (!referralTermWebUrl) return
  sendGlobalEvent('app_referral_tnc_screen', 'PAGE_LOAD')
  webViewIntent(getString('knowMore'), referralTermWebUrl)
}

/** Where a trader invites others, follows what he earns beside his trade, and has it paid out. */
export class ReferralScreen extends BaseScreen<ReferralProps> {
  private readonly controller = new RewardsController(this.props.screen)
  /**
   * Handed to the earning band as the signal itself, not as its value, and read by the tool bar,
   * which takes over the amount and the redeem button while it is true.
   */
  private readonly isCollapsed = signal(false)
  private readonly contents = createRef<HTMLDivElement>()

  override onScreenReady() {
    this.controller.begin()
  }

  private readonly select = (tab: RewardsTab) => {
    this.controller.select(tab)
    // Preact renders the new tab only after this handler has returned, so the position is adjusted
    // in the next frame. The tab bar that calls this is rendered together with the contents, so
    // the ref is set by the time of a tap.
    requestAnimationFrame(() => keepTabsAtHead(this.contents.current!))
  }

  private readonly redeem = async () => {
    const { rewards, showPaidOut } = this.controller
    // Both redeem buttons are drawn from loaded rewards, which is why the value is taken to be
    // there. An amount that the back end left out counts as 0 here.
    const { currencySymbol, redeemable = 0 } = rewards.value.peek()!
    // Everything hangs on the answer of the payout: if it is truthy, the controller sets the
    // amount to 0 and turns to the history.
    if (await takeOutReward({ currencySymbol, redeemable })) showPaidOut()
    // Without an answer, or where he has taken it out on another phone, the amount is out of date.
    else void rewards.reload()
  }

  /**
   * Collapsed, the title gives the redeemable amount, and the redeem button replaces the link to
   * the terms if at least 1 can be redeemed. With 0.5, with 0 or with no amount told, the link
   * stays.
   */
  override getToolBar() {
    const rewards = this.controller.rewards.value.value
    const isCollapsed = this.isCollapsed.value
    return (
      <ToolBar
        onBack={this.performBack}
        title={
          rewards && isCollapsed ? (
            <>
              <span class="caption12ptRegular block leading-tight">{getString('redeemableEarning')}</span>
              <span class="h4_20ptBold block leading-tight">
                {getEarning(rewards.currencySymbol, rewards.redeemable)}
              </span>
            </>
          ) : (
            getString('refer_and_earn')
          )
        }
        actions={
          isCollapsed && rewards?.redeemable && rewards.redeemable >= 1 ? (
            <RoundButton
              id="btnRedeemCollapsed"
              size="medium"
              icon={<HandCoins size={18} strokeWidth={1.5} />}
              title={getString('redeem')}
              onTap={this.redeem}
              class="mr-3 shrink-0 bg-white text-green-dark"
            />
          ) : (
            <Pressable id="btnKnowMore" onTap={openTerms} class="mr-3 shrink-0 rounded p-1">
              <TextWithIcon
                title={getString('knowMore')}
                icon={<CircleHelp size={20} strokeWidth={1.5} class="shrink-0" />}
                iconSide="right"
                class="body2_14ptMedium gap-1"
              />
            </Pressable>
          )
        }
      />
    )
  }

  override getBody() {
    const { rewards, tabs, tab } = this.controller
    // The table maps the name of the selected tab to its component, and the capital letter lets
    // JSX render it as one.
    const Content = tabContents[tab.value]
    return (
      <LoadStateView source={rewards} skeleton={<PageProgress />}>
        {({ currencySymbol, redeemable, totalEarnings }) => (
          <>
            <EarningBand
              currency={currencySymbol}
              redeemable={redeemable}
              totalEarnings={totalEarnings}
              isCollapsed={this.isCollapsed}
              onRedeem={this.redeem}
            />
            <TabBar
              tabs={tabs.map((name) => ({ name, title: getString(name) }))}
              selected={tab.value}
              onSelect={this.select}
            />
            {/* However short a tab is, the page doesn't move when it comes. */}
            <div ref={this.contents} class="min-h-[calc(100%-48px)] [--pinned:48px]">
              <Content controller={this.controller} />
            </div>
          </>
        )}
      </LoadStateView>
    )
  }

  override getBottomBar() {
    const { rewards, tab } = this.controller
    // The invitation belongs to the first tab and waits until the rewards have a value, so it
    // doesn't stand below a page that is still loading.
    if (!rewards.value.value || tab.value !== 'referral') return null
    return <BottomButton id="btnReferNow" title={getString('refer_cta_case_b')} onTap={shareInvitation} />
  }
}
