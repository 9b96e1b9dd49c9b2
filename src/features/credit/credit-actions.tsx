/*
 * Offers a buyer the ways to settle used credit, each shown only when the profile gives reason for
 * it. The button leads to the page for the amount, unless the phone is offline; the panel unfolds
 * the details of the virtual account for a transfer from elsewhere.
 */
import { signal } from '@preact/signals'
import { Info } from 'lucide-preact'
import { Component } from 'preact'
import type { UserProfileData } from '../../backend/records/user-profile-data'
import type { VirtualCardModel } from '../../backend/records/virtual-card-model'
import { paybackAmountIntent } from '../../navigation/credit-intents'
import { tellIfOffline } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { PrimaryButton } from '../../ui/buttons/button'
import { Pressable } from '../../ui/buttons/pressable'
import { TextWithIcon } from '../../ui/cards/text-with-icon'
import { VirtualAccountCard } from '../../ui/cards/virtual-account'

/** The account stays out of the way until it is wanted. */
class VirtualAccountPanel extends Component<{ account: VirtualCardModel }> {
  /**
   * Belongs to this one panel, so the details are folded away again whenever it is mounted anew.
   */
  private readonly isOpen = signal(false)

  private readonly toggle = () => {
    this.isOpen.value = !this.isOpen.value
  }

  override render({ account }: { account: VirtualCardModel }) {
    const isOpen = this.isOpen.value
    return (
      <>
        <Pressable
          id="virtual_account_panel"
          onTap={this.toggle}
          isExpanded={isOpen}
          class="flex w-full justify-center p-4"
        >
          <TextWithIcon
            title={getString(isOpen ? 'hideVirtualAccountDetails' : 'viewVirtualAccountDetails')}
            icon={<Info size={16} class="shrink-0" />}
            class="subTitle2_14ptMedium gap-2 text-berry"
          />
        </Pressable>
        {isOpen && <VirtualAccountCard account={account} kind="own" />}
      </>
    )
  }
}

/**
 * `tellIfOffline` comes first and its truthy answer stops the chain, so the page for the amount
 * opens only when there was nothing to tell.
 */
const payBack = () => tellIfOffline() || paybackAmountIntent()

/** The two ways to pay used credit back: here, or from a banking app. */
export const CreditActions = ({ credit }: { credit: UserProfileData }) => {
  // A missing `zorviCreditUsed` counts as 0. With 500 used and an advance of 0 the button shows;
  // with an advance of 200 it doesn't, however much is used. The account panel depends on neither
  // figure.
  const { zorviCreditUsed, zorviCreditAdvance, virtualAccount } = credit
  return (
    <section class="bg-white">
      {(zorviCreditUsed ?? 0) > 0 && zorviCreditAdvance <= 0 && (
        <div class="px-4 pt-4">
          <PrimaryButton id="btnPayBackCredit" title={getString('payBackCredit')} onTap={payBack} />
        </div>
      )}
      {virtualAccount && <VirtualAccountPanel account={virtualAccount} />}
    </section>
  )
}
