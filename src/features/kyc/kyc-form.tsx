import type { KycValues } from '../../backend/kyc/user-kyc-model'
import { takeContent } from '../../core/forms/kept-forms'
import { showSnackBar } from '../../core/messages'
import type { KycFormProps } from '../../navigation/kyc-intents'
import { fillIn } from '../../navigation/until-quiet'
import { sendGlobalEvent } from '../../platform/analytics'
import { getFailureReason } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { BottomButton } from '../../ui/buttons/button'
import { TextField } from '../../ui/fields/text-field'
import { changeWithLoader } from '../../ui/overlays/loader'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { KycFormController } from './kyc-form-controller'
import { kycForms } from './kyc-forms'
import { KycPhotoTile } from './kyc-photo-tile'
import { MoreInfo } from './more-info'

/** One document of the KYC, with its photos. The page closes once it has been saved. */
export class KycForm extends BaseScreen<KycFormProps> {
  private readonly texts = kycForms[this.props.document]
  private readonly controller = new KycFormController(this.props.kyc, this.props.document)

  override onScreenReady() {
    const { event } = this.texts
    sendGlobalEvent(`${event}_screen`, this.props.document === 'aadhaar' ? 'CLICK' : 'PAGE_LOAD')
    const notice = this.controller.getPhotoNotice()
    if (notice) showSnackBar(notice)
    void this.restore()
  }

  private async restore() {
    const kept = await takeContent('papers', ({ document }) => document === this.props.document)
    if (!kept) return
    this.controller.restore(kept.values as KycValues)
    if (this.isOnScreen) fillIn(this.context)
    // He has gone back meanwhile: its photos leave the store.
    else this.controller.leave()
  }

  override componentWillUnmount() {
    super.componentWillUnmount()
    this.controller.leave()
  }

  private sendSubmitEvent() {
    const told = this.controller.fields.flatMap(({ event, text }) => (event ? [[event, text.peek()]] : []))
    sendGlobalEvent(`${this.texts.event}_submit`, 'CLICK', Object.fromEntries(told))
  }

  private readonly save = async () => {
    if (!this.controller.validate()) return
    const mistake = this.controller.getPhotoMistake()
    if (mistake) return showSnackBar(mistake)
    this.sendSubmitEvent()
    const outcome = await changeWithLoader(this.controller.save())
    if (outcome?.status === 'done') this.context?.close(true)
    else if (outcome && outcome.status !== 'ended') showSnackBar(getFailureReason(outcome))
  }

  override getToolBar() {
    return <ToolBar title={getString(this.texts.title)} onBack={this.performBack} />
  }

  override getBody() {
    const { heading, photoTitle, moreInfo } = this.texts
    const { fields, photos, mistakes, clearMistake } = this.controller
    return (
      <div class="flex flex-col gap-5 p-4 pb-12">
        <h2 class="subTitle1_16ptBold text-ink">{getString(heading)}</h2>
        {fields.map(({ key, id, label, text, isNumber, formatters, isLocked }) => (
          <TextField
            key={key}
            id={id}
            labelText={getString(label)}
            controller={text}
            inputMode={isNumber ? 'numeric' : 'text'}
            enterKeyHint="done"
            autoCapitalize={key === 'pan_id' ? 'characters' : 'words'}
            inputFormatters={formatters}
            isEnabled={!isLocked}
            error={mistakes.value[key]}
            onChanged={() => clearMistake(key)}
          />
        ))}
        <div class="flex items-center justify-between gap-4">
          <h2 class="subTitle1_16ptBold text-ink">{getString(photoTitle)}</h2>
          {moreInfo && <MoreInfo id="btnShowBusinessProfImage" text={getString(moreInfo)} />}
        </div>
        <div class="grid auto-cols-fr grid-flow-col items-start gap-4">
          {photos.map(({ list, isLocked, ...photo }) => (
            <KycPhotoTile key={photo.key} photo={photo} list={list} isLocked={isLocked} />
          ))}
        </div>
      </div>
    )
  }

  override getBottomBar() {
    return (
      <BottomButton
        id={this.texts.saveId}
        title={getString('btnSaveDetails')}
        isEnabled={this.controller.canSave.value}
        onTap={this.save}
      />
    )
  }
}
