/*
 * Shows the old and the new number side by side for a last look, then asks for a code and opens
 * the page that checks it. The same `NumberChange` object serves the request, the display and the
 * next screen, so they all work on one state. A result of true from the next screen closes this
 * one with true as well.
 */
import { ArrowRight, IdCard, Smartphone } from 'lucide-preact'
import { openScreen } from '../../navigation/open-screen'
import { sendGlobalEvent } from '../../platform/analytics'
import { tellFailure } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { BottomButton } from '../../ui/buttons/button'
import { RichText } from '../../ui/cards/rich-text'
import { changeWithLoader } from '../../ui/overlays/loader'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { isCodeExpected } from './code-messages'
import { Note } from './note'
import type { NumberChange } from './number-change'
import { VerifyNewNumberScreen } from './verify-new-number-screen'

/**
 * Long numbers can shrink the column, as `min-w-0` lifts the usual minimum width of a flex item.
 */
const PhoneNumber = ({ title, number, look }: { title: string; number: string; look: string }) => (
  <div class="flex min-w-0 flex-1 flex-col items-center gap-2 text-center">
    <span class={`flex size-20 items-center justify-center rounded-full ${look}`}>
      <Smartphone size={40} strokeWidth={1.5} />
    </span>
    <span class="body2_14ptRegular text-ink-soft">{title}</span>
    <span class="subTitle1_16ptBold text-ink">{number}</span>
  </div>
)

interface Props {
  change: NumberChange
}

/** The old number beside the new one, to which a code can be sent. */
export class ConfirmNumberScreen extends BaseScreen<Props> {
  override onScreenReady() {
    sendGlobalEvent('app_profile_edit_mobile_send_otp_screen', 'PAGE_LOAD')
  }

  /**
   * An unanswered request still leads on to the code page, because the message may have been sent
   * all the same; other failures, such as a refusal, are told and end here. The loader covers only
   * the request, not the stay on the next page. If that page closes without true, this one remains
   * and a code can be asked for again.
   */
  private readonly sendCode = async () => {
    const { change } = this.props
    sendGlobalEvent('app_profile_edit_mobile_send_otp_submit', 'CLICK')
    const outcome = await changeWithLoader(change.requestCode())
    if (!isCodeExpected(outcome)) return tellFailure(outcome)
    if (await openScreen<true, Props>(async () => VerifyNewNumberScreen, { change }).closed) this.context?.close(true)
  }

  override getToolBar() {
    return <ToolBar title={getString('change_number')} onBack={this.performBack} />
  }

  /**
   * The arrow points from old to new. In the tight layout the numbers stand below each other, so
   * it is turned by 90 degrees to point down.
   */
  override getBody() {
    const { oldNumber, newNumber } = this.props.change
    return (
      <>
        <Note icon={IdCard}>
          <RichText
            text={getString('noteChangeNumberKYCMsg')}
            values={[<b class="whitespace-nowrap">{newNumber.value}</b>]}
          />
        </Note>
        <div class="flex items-center gap-2 tight:flex-col px-4 py-10">
          <PhoneNumber title={getString('old_number')} number={oldNumber} look="bg-ground text-ink-soft" />
          <ArrowRight size={24} strokeWidth={1.5} class="shrink-0 tight:rotate-90 text-ink-soft" />
          <PhoneNumber title={getString('new_number')} number={newNumber.value} look="bg-green-soft text-green-dark" />
        </div>
      </>
    )
  }

  override getBottomBar() {
    return <BottomButton id="btnSendOtp" title={getString('send_otp')} onTap={this.sendCode} />
  }
}
