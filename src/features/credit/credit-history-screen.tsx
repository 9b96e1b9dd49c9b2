/*
 * Shows a buyer's credit line behind the phone's lock. Once ready, the screen starts loading and,
 * when it is in front, asks to be unlocked; until then it draws only grey placeholder rows. After
 * that the summary and the actions come from the shared profile, and the rows from the
 * controller's paged list.
 */
import { signal } from '@preact/signals'
import type { CreditEntry } from '../../backend/credit/credit-history'
import { getUsedCredit } from '../../backend/credit/credit-line'
import { UserProfileSingleton } from '../../backend/records/user-profile-singleton'
import { unlockIntent } from '../../navigation/lock-intents'
import { whenInFront } from '../../navigation/when-in-front'
import { getString } from '../../texts/localization'
import { PagedListView } from '../../ui/lists/paged-list-view'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { PaymentRowShimmer } from '../../ui/skeletons/payment-row-shimmer'
import { ShimmerFrame } from '../../ui/skeletons/shimmer'
import { CreditActions } from './credit-actions'
import { CreditEntryRow } from './credit-entry-row'
import { CreditHistoryController } from './credit-history-controller'
import { CreditSummary } from './credit-summary'
import { UnusedCredit } from './unused-credit'

/** A buyer's credit line: how it stands, the ways to pay it back, and all that was paid. */
export class CreditHistoryScreen extends BaseScreen {
  private readonly controller = new CreditHistoryController()
  /** Only the owner of the phone may see it. */
  private readonly isUnlocked = signal(false)

  override onScreenReady() {
    // Not awaited: loading runs beside the unlocking, so the rows may already be there when the
    // lock opens.
    void this.controller.entries.reload()
    // Waits until no other page covers this one, or the lock would appear over a page it has
    // nothing to do with.
    whenInFront(this.context!, this.unlock)
  }

  /**
   * There is no second try: whoever doesn't get past the lock is taken off the page, since staying
   * would leave him with placeholders for good.
   */
  private readonly unlock = async () => {
    if (await unlockIntent()) this.isUnlocked.value = true
    else this.context?.close()
  }

  override getToolBar() {
    return <ToolBar title={getString('zorviCredit')} onBack={this.performBack} />
  }

  /**
   * Kept as a field, so the list gets the same function at every drawing.
   */
  private readonly drawEntry = (entry: CreditEntry) => <CreditEntryRow entry={entry} />

  override getBody() {
    if (!this.isUnlocked.value)
      return (
        <ShimmerFrame>
          <PaymentRowShimmer />
          <PaymentRowShimmer />
          <PaymentRowShimmer />
        </ShimmerFrame>
      )
    const credit = UserProfileSingleton.userData.value
    // With a total of 1, no readable rows and 500 used, the empty list offers `CreditActions`.
    // With a total of 0, nothing used or no profile yet, it shows `UnusedCredit` instead.
    const { entries } = this.controller
    // Its rows may be there though they can't be read: what he has used he can pay back all the same.
    const canPayBack = entries.total.value > 0 && credit && getUsedCredit(credit)
    return (
      <>
        {credit && <CreditSummary credit={credit} />}
        <PagedListView
          list={entries}
          skeleton={<PaymentRowShimmer />}
          header={
            <>
              {credit && <CreditActions credit={credit} />}
              <h2 class="subTitle1_16ptBold bg-ground px-4 py-3 text-ink">{getString('creditPaymentHistory')}</h2>
            </>
          }
          empty={canPayBack ? <CreditActions credit={credit} /> : <UnusedCredit />}
        >
          {this.drawEntry}
        </PagedListView>
      </>
    )
  }
}
