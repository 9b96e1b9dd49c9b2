import { Check, CircleAlert, Fingerprint, IdCard, type LucideIcon, Store } from 'lucide-preact'
import {
  isDataUploadComplete,
  isFilled,
  isFlagged,
  type KycDocument,
  type UserKycModel,
} from '../../backend/kyc/user-kyc-model'
import { getKyc } from '../../backend/rest-client/bank-and-kyc'
import { Loadable } from '../../core/loading/loadable'
import { type KycDocumentsProps, kycFormIntent, kycSubmittedIntent } from '../../navigation/kyc-intents'
import { whenInFront } from '../../navigation/when-in-front'
import { sendGlobalEvent } from '../../platform/analytics'
import { tellIfOffline } from '../../texts/failure-reason'
import { getString, type TextKey } from '../../texts/localization'
import { OptionCard } from '../../ui/cards/option-card'
import { LoadStateView } from '../../ui/lists/load-state-view'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'

const documents: readonly [document: KycDocument, id: string, title: TextKey, icon: LucideIcon][] = [
  ['aadhaar', 'optionFillAadhaarDetails', 'aadhar_card_details', Fingerprint],
  ['pan', 'optionFillPanDetails', 'pan_card_details', IdCard],
  ['business', 'optionFillBusinessDetails', 'business_details', Store],
]

const yesOrNo = (value: boolean) => (value ? 'yes' : 'no')

const sendScreenEvent = (kyc: UserKycModel) =>
  sendGlobalEvent('app_kyc_details_screen', 'CLICK', {
    status: kyc.kycStatus || 'not_started',
    aadhaar_details: yesOrNo(isFilled(kyc, 'aadhaar')),
    pan_details: yesOrNo(isFilled(kyc, 'pan')),
    business_detalis: yesOrNo(isFilled(kyc, 'business')),
  })

/** The documents of the KYC and how each has fared. Once the last is in, the page gives way to one that says so. */
export class KycDocumentList extends BaseScreen<KycDocumentsProps> {
  private readonly kyc = new Loadable(getKyc, { isFixed: true })

  override componentWillMount() {
    this.kyc.value.value = this.props.kyc
  }

  override onScreenReady() {
    this.untilGone(this.kyc.value.subscribe(this.follow))
  }

  private readonly follow = (kyc: UserKycModel | undefined) => {
    this.props.onRead?.(kyc)
    if (!kyc) return
    if (kyc === this.props.kyc || !isDataUploadComplete(kyc)) return sendScreenEvent(kyc)
    if (this.context) whenInFront(this.context, kycSubmittedIntent)
  }

  private readonly openForm = async (document: KycDocument, kyc: UserKycModel) => {
    if (tellIfOffline()) return
    sendGlobalEvent(`app_kyc_details_${document}`, 'CLICK')
    if (!(await kycFormIntent({ document, kyc }))) return
    // What is known of it from before counts no more, also if the new record can't be had yet.
    this.kyc.value.value = undefined
    void this.kyc.reload()
  }

  override getToolBar() {
    return <ToolBar title={getString('kyc')} onBack={this.performBack} />
  }

  private card(kyc: UserKycModel, [document, id, title, icon]: (typeof documents)[number]) {
    const isThere = isFilled(kyc, document)
    const hasFailed = isThere && isFlagged(kyc, document)
    const [text, sign]: [TextKey, LucideIcon] = hasFailed
      ? ['kyc_some_error_occured', CircleAlert]
      : isThere
        ? ['uploaded', Check]
        : ['tap_to_fill_details', icon]
    return (
      <li key={document} class="border-line border-b py-2">
        <OptionCard
          id={id}
          icon={sign}
          title={getString(title)}
          subtitle={getString(text)}
          isAlert={hasFailed}
          onTap={() => this.openForm(document, kyc)}
        />
      </li>
    )
  }

  override getBody() {
    return (
      <>
        <div class="p-4">
          <h2 class="h4_20ptBold text-ink">{getString('kyc_fill_details')}</h2>
          <p class="body2_14ptRegular mt-2 text-ink-soft">{getString('kyc_status_title')}</p>
        </div>
        <LoadStateView source={this.kyc}>
          {(kyc) => <ul>{documents.map((document) => this.card(kyc, document))}</ul>}
        </LoadStateView>
      </>
    )
  }
}
