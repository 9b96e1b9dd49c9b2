/*
 * Draws a virtual bank account as a card, and opens a sheet on a tap where the details can be
 * shared or copied. Card and sheet get the same props and draw the same box, so both show the same
 * holder, number and code. The `kind` picks a test id, the card's sentence and the box's title
 * from one table. Sharing and copying take their text from the same function, so what is sent
 * matches what is copied.
 */
import { Copy, Share2 } from 'lucide-preact'
import { getVirtualCardInfoToShare, type VirtualCardModel } from '../../backend/records/virtual-card-model'
import { showToast } from '../../core/messages'
import { copyToClipBoard } from '../../platform/clipboard'
import { shareText } from '../../platform/share'
import { getString, type TextKey } from '../../texts/localization'
import { PrimaryButton } from '../buttons/button'
import { CircleAction } from '../buttons/circle-action'
import { Pressable } from '../buttons/pressable'
import { BaseSheet } from '../overlays/base-sheet'
import { openSheet } from '../overlays/open-overlay'
import { ZorviMark } from '../pictures/zorvi-mark'
import { finishSharing } from './finish-sharing'

/** A buyer pays his own dues to the operator through it, or those to a supplier. */
const kinds = {
  own: { id: 'optionVirtualCard', purpose: 'nowSettleYourZorviCreditDue', title: 'paymentInToAccount' },
  supplier: { id: 'virtual_account', purpose: 'nowYouCanPayAllYourDues', title: 'zorviAccountInfo' },
} as const

interface Props {
  account: VirtualCardModel
  /**
   * Must be a key of the table above: a new kind needs an entry there with the same three fields,
   * and the compiler refuses other names.
   */
  kind: keyof typeof kinds
}

/**
 * A value too wide to stand beside its label wraps to the line below, and one wider than a whole
 * line breaks anywhere, so long names stay inside the box.
 */
const Fact = ({ label, value }: { label: TextKey; value: string }) => (
  <span class="flex flex-wrap items-baseline justify-between gap-x-4">
    <span class="body2_14ptRegular text-ink-soft">{getString(label).trim()}</span>
    <span class="subTitle1_16ptMedium wrap-anywhere text-ink">{value}</span>
  </span>
)

/**
 * Takes no taps itself: on the card the whole surface around it is pressed, in the sheet the
 * buttons below it act.
 */
const AccountBox = ({ account, kind }: Props) => (
  <span class="flex flex-col gap-3 rounded-lg border border-ink-faint border-dotted p-4 text-left">
    <span class="subTitle2_14ptBold flex items-center justify-between gap-4 text-ink">
      {getString(kinds[kind].title)}
      <ZorviMark size={24} />
    </span>
    <Fact label="accountHolder" value={account.holderName} />
    <Fact label="accountNo" value={account.accountNumber} />
    <Fact label="iFSCCode" value={account.ifsc} />
  </span>
)

const share = (account: VirtualCardModel) => finishSharing(shareText(getVirtualCardInfoToShare(account)))

/**
 * Waits for the clipboard's answer before saying anything, so that a copy reported as failed is
 * not announced as done.
 */
async function copy(account: VirtualCardModel) {
  const isCopied = await copyToClipBoard(getVirtualCardInfoToShare(account))
  showToast(getString(isCopied ? 'detailsCopied' : 'someWentWrong'))
}

/** Takes the account to a banking app: sent to somebody, or copied. */
export const VirtualAccountActions = ({ account }: Pick<Props, 'account'>) => (
  <div class="flex py-2">
    <CircleAction
      id="btnShareVirtualCardDetails"
      icon={<Share2 size={24} strokeWidth={1.5} />}
      title={getString('share')}
      class="bg-berry text-white"
      onTap={() => share(account)}
    />
    <CircleAction
      id="btnCopyVirtualCardDetails"
      icon={<Copy size={24} strokeWidth={1.5} />}
      title={getString('copyDetails')}
      class="bg-berry-soft text-berry"
      onTap={() => copy(account)}
    />
  </div>
)

class VirtualAccountSheet extends BaseSheet<Props> {
  override getBody() {
    return (
      <div class="flex flex-col gap-4 px-4 pb-4">
        <AccountBox {...this.props} />
        <p class="body2_14ptRegular text-center text-ink">{getString('nowSettleYourZorviCreditDue')}</p>
        <VirtualAccountActions account={this.props.account} />
        <PrimaryButton id="got_it" title={getString('got_it')} onTap={() => this.context?.close()} />
      </div>
    )
  }
}

/** An account at the operator's bank that exists for one trader alone. A tap opens what can be done with it. */
export const VirtualAccountCard = (props: Props) => {
  // For `supplier` this gives the id "virtual_account" and the sentence "nowYouCanPayAllYourDues".
  // The title is left out here because the box looks it up from the same `kind`.
  const { id, purpose } = kinds[props.kind]
  return (
    <Pressable
      id={id}
      class="block w-full bg-white p-4"
      onTap={() => void openSheet(<VirtualAccountSheet {...props} />)}
    >
      <span class="body2_14ptRegular mb-4 block text-center text-ink">{getString(purpose)}</span>
      <AccountBox {...props} />
    </Pressable>
  )
}
