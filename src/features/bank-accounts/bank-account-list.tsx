/*
 * Draws the bank accounts that its controller holds, either with a menu on each card or as cards
 * to pick from. It keeps no accounts and no choice itself: what was added, changed or picked goes
 * to the controller, and the list is drawn from there. The screen around it passes the controller
 * in and can read the choice from it. Adding opens the form as a page and waits for its result,
 * and a deletion is asked about first.
 */
import type { BankDetails } from '../../backend/records/bank-details'
import { showSnackBar } from '../../core/messages'
import { addBankAccountIntent } from '../../navigation/bank-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { getFailureReason } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { BankDetailsCard } from '../../ui/cards/bank-details-card'
import { LoadStateView } from '../../ui/lists/load-state-view'
import { NothingFound } from '../../ui/lists/notice-view'
import { tellWhenRead } from '../../ui/lists/tell-when-read'
import { changeWithLoader } from '../../ui/overlays/loader'
import { BaseScreen } from '../../ui/pages/base-screen'
import { BankPicture } from '../../ui/pictures/bank-picture'
import { Shimmer } from '../../ui/skeletons/shimmer'
import { type AccountAction, AccountMenu, askDeletion } from './account-menu'
import { AddAccountButton } from './add-account-button'
import type { BankAccountsController } from './bank-accounts-controller'

interface Props {
  controller: BankAccountsController
  /** The opener's name in the events. */
  screen: string
  emptyText: string
  /** One of them is picked. Otherwise the trader manages them. */
  isForPicking?: boolean
  /** What is to be picked, and for what. */
  heading?: string
  /**
   * Handed on to the form, which reports under other event names for a payment.
   */
  isForPayment?: boolean
  /**
   * The form then opens by itself after the first load.
   */
  startsWithForm?: boolean | undefined
}

const AccountShimmer = () => (
  <div class="m-4 flex gap-4 rounded bg-white p-4">
    <Shimmer class="size-10 rounded-full" />
    <div class="flex flex-1 flex-col gap-3">
      <Shimmer class="h-4 w-1/2 rounded-full" />
      <Shimmer class="h-3 w-3/4 rounded-full" />
      <Shimmer class="h-3 w-2/3 rounded-full" />
    </div>
  </div>
)

/** The bank accounts of one trader: to be managed, or to pick one of them. */
export class BankAccountList extends BaseScreen<Props> {
  /**
   * The list is drawn inside another screen, as in the body of `BankAccountPicker`, and the page
   * is that screen's.
   */
  protected override readonly ownsPage = false

  override async onScreenReady() {
    const { screen, startsWithForm, controller } = this.props
    const { accounts } = controller
    sendGlobalEvent('app_bank_details', 'CLICK', { screen })
    // The count is only known after this wait. Where there is no value afterwards, 0 is reported.
    await accounts.reload()
    const count = String(accounts.value.peek()?.length ?? 0)
    sendGlobalEvent('app_bank_details_screen', 'PAGE_LOAD', { screen, count })
    // Loading may take a while, and the form must not open above something that has come to the
    // front meanwhile.
    if (startsWithForm && this.context?.isInFront) void this.openForm()
  }

  override getScreenColor() {
    return 'bg-ground'
  }

  /**
   * Only a tap on the button reports this event. The form that opens by itself goes straight to
   * `openForm`, which has an event of its own.
   */
  private readonly add = () => {
    sendGlobalEvent('app_payments_bank_details_add_new', 'CLICK')
    return this.openForm()
  }

  private readonly openForm = async () => {
    const { screen, controller, isForPayment } = this.props
    sendGlobalEvent('app_bank_details_add_account', 'CLICK', { screen })
    // The owner is the controller's, who can be a counterparty, so the new account goes to the
    // trader whose list this is. Whatever the form ends with is passed on to `take`.
    controller.take(await addBankAccountIntent({ screen, userId: controller.ownerId, isForPayment }))
  }

  private readonly change = async (account: BankDetails, action: AccountAction) => {
    const { screen, controller } = this.props
    sendGlobalEvent('app_bank_details_account_manage_select', 'CLICK', { screen, option: action })
    // The choice in the menu has been reported by now, even if he then says no and nothing is
    // changed.
    if (action === 'delete' && !(await askDeletion(screen))) return
    const isDeletion = action === 'delete'
    // Called on the controller itself, so that the method picked by its name keeps its `this`.
    const outcome = await changeWithLoader(controller[isDeletion ? 'delete' : 'makePrimary'](account))
    // Neither a missing outcome nor an `ended` one is told. Any other outcome that isn't `done`
    // gets a snack bar with its reason.
    if (outcome?.status === 'done') showSnackBar(getString(isDeletion ? 'deleteBankSuccess' : 'primarySuccess'))
    else if (outcome && outcome.status !== 'ended')
      showSnackBar(getFailureReason(outcome, 'checkAndTryInternetConnectivity'))
  }

  private readonly drawAccount = (account: BankDetails) => {
    const { controller, isForPicking, screen } = this.props
    // The picked card is found by its id and not by the object, because the account may have been
    // handed in from elsewhere and then be another object than the one in the list.
    return isForPicking ? (
      <BankDetailsCard
        account={account}
        isSelected={controller.chosen.value?.id === account.id}
        onTap={() => {
          sendGlobalEvent('app_payments_bank_details_account_select', 'CLICK')
          controller.choose(account)
        }}
      />
    ) : (
      <BankDetailsCard
        account={account}
        menu={
          <AccountMenu
            isPrimary={account.isPrimary}
            onOpen={() => sendGlobalEvent('app_bank_details_account_manage', 'CLICK', { screen })}
            onChosen={(action) => this.change(account, action)}
          />
        }
      />
    )
  }

  override getBody() {
    const { controller, heading, emptyText } = this.props
    // The line 'primary' looks at the first account only, so it appears just when the primary one
    // leads the list. The wrapper of each card carries the `ref`, while `contents` keeps it out of
    // the layout, so that the gaps apply to the cards.
    return (
      <LoadStateView
        source={controller.accounts}
        skeleton={<AccountShimmer />}
        empty={
          <div class="flex min-h-full flex-col justify-center pb-24">
            <NothingFound picture={<BankPicture />} message={emptyText} />
          </div>
        }
      >
        {(accounts) => (
          <div class="flex flex-col gap-4 px-4 pt-4 pb-24">
            {heading && <p class="subTitle1_16ptRegular text-ink">{heading}</p>}
            {accounts[0]?.isPrimary && (
              <p class="caption12ptMedium -mb-2 text-ink-soft" data-testid="primary">
                {getString('primary')}
              </p>
            )}
            {accounts.map((account) => (
              <div key={account.id} ref={tellWhenRead(controller.accounts, account.id)} class="contents">
                {this.drawAccount(account)}
              </div>
            ))}
          </div>
        )}
      </LoadStateView>
    )
  }

  override getFloatingActionButton() {
    return <AddAccountButton onTap={this.add} />
  }
}
