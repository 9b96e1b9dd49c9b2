/*
 * Renders one redemption as a list item with its time, status and amount, and adds the account's
 * details while it is unfolded. Whether it is unfolded is state of the component itself, so one
 * item opens without touching its neighbours. A tap runs the handler, which reports the action and
 * flips that state; the render that follows swaps the sign and adds or drops the details.
 */
import { Landmark, Minus, Plus } from 'lucide-preact'
import { Component } from 'preact'
import type { EarnItemModel, EarnStatusEnum } from '../../backend/records/earnings'
import { maskAccountNumber } from '../../core/account-numbers'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString, type TextKey } from '../../texts/localization'
import { Pressable } from '../../ui/buttons/pressable'
import { type StatusKind, StatusPill } from '../../ui/cards/status-pill'
import { NetworkImageView } from '../../ui/pictures/network-image-view'
import { AccountFacts } from './account-facts'
import { getEarning } from './earning-band'

/**
 * The record is keyed by the whole status type, so a status added there doesn't compile until it
 * has a pill and a text here. The render takes the pair apart without a fallback and so relies on
 * the status being one of these keys.
 */
const standings: Record<EarnStatusEnum, [kind: StatusKind, text: TextKey]> = {
  CREDITED: ['good', 'credited'],
  FAILED: ['bad', 'failed'],
  PROCESSING: ['waiting', 'refer_redeem_processing'],
}

interface Props {
  redemption: EarnItemModel
}

/** A reward that was paid out; a tap unfolds the account to which it went. */
export class RedemptionItem extends Component<Props, { isOpen: boolean }> {
  override state = { isOpen: false }

  /**
   * An arrow function held in a field, so that it keeps its `this` when the button calls it.
   */
  private readonly turn = () => {
    const { isOpen } = this.state
    // The state is read before it changes, so the event names what the tap does: on a closed item
    // isOpen is false and 'expand' is sent.
    sendGlobalEvent('app_referral_earnings_history_action', 'CLICK', { action: isOpen ? 'collapse' : 'expand' })
    this.setState({ isOpen: !isOpen })
  }

  override render({ redemption }: Props, { isOpen }: { isOpen: boolean }) {
    const { createdTimestamp, status, currency, amount, accountHolderName, accountNumber, ifsc, bankLogo } = redemption
    const [kind, text] = standings[status]
    // The capital letter matters: JSX takes a lower-case name for an HTML element, not for a
    // variable that holds a component.
    const Sign = isOpen ? Minus : Plus
    return (
      <li class="border-line border-b p-4" data-testid="itemRedemption">
        <div class="flex items-center justify-between gap-4">
          <p class="caption12ptRegular text-ink-soft">{createdTimestamp}</p>
          <StatusPill kind={kind} text={getString(text)} />
        </div>
        <Pressable
          id="btnRedemption"
          onTap={this.turn}
          isExpanded={isOpen}
          class="mt-2 flex w-full items-center gap-4 rounded py-1 text-left"
        >
          <NetworkImageView
            imageUrl={bankLogo}
            width={44}
            height={44}
            isCircular
            placeholder={<Landmark class="bg-green-soft p-2.5 text-green-dark" strokeWidth={1.5} />}
          />
          <span class="min-w-0 flex-1">
            <span class="caption12ptRegular block text-ink-soft">{getString('amount')}</span>
            <span class="subTitle1_16ptBold text-ink">{getEarning(currency, amount)}</span>
          </span>
          <Sign size={24} strokeWidth={1.5} class="shrink-0 text-ink-soft" />
        </Pressable>
        {isOpen && (
          <div class="comes fades pt-3">
            <h3 class="subTitle2_14ptMedium mb-2 text-ink">{getString('reedem_account_details')}</h3>
            <AccountFacts
              holderName={accountHolderName}
              accountNumber={maskAccountNumber(accountNumber)}
              ifscCode={ifsc}
            />
          </div>
        )}
      </li>
    )
  }
}
