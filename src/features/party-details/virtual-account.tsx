/*
 * Draws a bank account as a card, and a tap on it opens a sheet with the same box, where the
 * details can be shared or copied. Both ways take their text from getVirtualCardInfoToShare, so
 * what is sent and what is copied agree. The account comes down through props, and neither the
 * card nor the sheet keeps state of its own.
 */
import { Copy, Share2 } from 'lucide-preact'
import { getVirtualCardInfoToShare, type VirtualCardModel } from '../../backend/records/virtual-card-model'
import { showToast } from '../../core/messages'
import { copyToClipBoard } from '../../platform/clipboard'
import { shareText } from '../../platform/share'
import { getString, type TextKey } from '../../texts/localization'
import { PrimaryButton } from '../../ui/buttons/button'
import { CircleAction } from '../../ui/buttons/circle-action'
import { Pressable } from '../../ui/buttons/pressable'
import { finishSharing } from '../../ui/cards/finish-sharing'
import { BaseSheet } from '../../ui/overlays/base-sheet'
import { openSheet } from '../../ui/overlays/open-overlay'
import { ZorviMark } from '../../ui/pictures/zorvi-mark'

interface Props {
  account: VirtualCardModel
}

/**
 * The label is trimmed, so spaces around a localized text don't show. The value stays as it is and
 * may break anywhere, so a long holder name or number wraps instead of running out of the box.
 */
const Fact = ({ label, value }: { label: TextKey; value: string }) => (
  <span class="flex flex-wrap items-baseline justify-between gap-x-4">
    <span class="body2_14ptRegular text-ink-soft">{getString(label).trim()}</span>
    <span class="subTitle1_16ptMedium wrap-anywhere text-ink">{value}</span>
  </span>
)

/**
 * Stands both in the card and in the sheet, so a change here shows in both. In the card it lies
 * inside a Pressable: a button placed in it would be a tap target within another.
 */
const AccountBox = ({ account }: Props) => (
  <span class="flex flex-col gap-3 rounded-lg border border-ink-faint border-dotted p-4 text-left">
    <span class="subTitle2_14ptBold flex items-center justify-between gap-4 text-ink">
      {getString('zorviAccountInfo')}
      <ZorviMark size={24} />
    </span>
    <Fact label="accountHolder" value={account.holderName} />
    <Fact label="accountNo" value={account.accountNumber} />
    <Fact label="iFSCCode" value={account.ifsc} />
  </span>
)

/** Takes the account to a banking app: sent to somebody, or copied. */
class VirtualAccountSheet extends BaseSheet<Props> {
  private readonly share = () => finishSharing(shareText(getVirtualCardInfoToShare(this.props.account)))

  private readonly copy = async () => {
    // Awaited because the toast depends on the result: the user reads that the details were copied
    // only if the clipboard call says so.
    const isCopied = await copyToClipBoard(getVirtualCardInfoToShare(this.props.account))
    showToast(getString(isCopied ? 'detailsCopied' : 'someWentWrong'))
  }

  /**
   * The last button reads the context at the moment of the tap; without one, the tap does nothing.
   */
  override getBody() {
    return (
      <div class="flex flex-col gap-4 px-4 pb-4">
        <AccountBox account={this.props.account} />
        <p class="body2_14ptRegular text-center text-ink">{getString('nowSettleYourZorviCreditDue')}</p>
        <div class="flex py-2">
          <CircleAction
            id="share_account"
            icon={<Share2 size={24} strokeWidth={1.5} />}
            title={getString('share')}
            class="bg-berry text-white"
            onTap={this.share}
          />
          <CircleAction
            id="copy_account"
            icon={<Copy size={24} strokeWidth={1.5} />}
            title={getString('copyDetails')}
            class="bg-berry-soft text-berry"
            onTap={this.copy}
          />
        </div>
        <PrimaryButton id="got_it" title={getString('got_it').toUpperCase()} onTap={() => this.context?.close()} />
      </div>
    )
  }
}

/** The account at the operator's bank through which a supplier can be paid. */
export const VirtualAccountCard = ({ account }: Props) => (
  <section class="mb-1 bg-white p-4">
    <p class="body2_14ptRegular mb-4 text-center text-ink">{getString('nowYouCanPayAllYourDues')}</p>
    <Pressable
      id="virtual_account"
      class="block w-full"
      onTap={() => void openSheet(<VirtualAccountSheet account={account} />)}
    >
      <AccountBox account={account} />
    </Pressable>
  </section>
)
