/*
 * Offers the languages as cards and speaks the selected one itself before the choice counts
 * elsewhere. The controller keeps the selected language for the cards apart from the spoken one
 * for the texts, which follows when the built-in texts have been loaded. Confirming waits for the
 * server's texts and slides within a limit, then sends the events and gives the code to the
 * callback, or closes the context with it.
 */
import { Submit } from '../../core/once/submit'
import type { LanguagePickerProps } from '../../navigation/language-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { tellIfOffline } from '../../texts/failure-reason'
import { getLanguageTag, type LanguageCode, languageCodes } from '../../texts/languages'
import type { TextKey } from '../../texts/localization'
import { BottomButton } from '../../ui/buttons/button'
import { ProgressRing } from '../../ui/overlays/progress-bar'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { LanguageCard } from './language-card'
import { LanguagePickerController } from './language-picker-controller'
import { LanguagePicture } from './pictures'

/**
 * These are keys and not texts, so the button is worded anew at each rendering and follows the
 * spoken language.
 */
const captions: Record<LanguagePickerProps['look'], TextKey> = {
  firstStart: 'continue',
  page: 'continue',
  sheet: 'done',
}

/** The one list of the app's languages. */
export class LanguagePicker extends BaseScreen<LanguagePickerProps> {
  private readonly controller = new LanguagePickerController(this.props.oldLang)

  override onScreenReady() {
    const { look, screen } = this.props
    if (look !== 'firstStart') sendGlobalEvent('app_language', 'CLICK', { screen })
    sendGlobalEvent('app_language_screen', 'PAGE_LOAD', { screen })
    this.controller.fetchMissing()
  }

  private readonly select = (code: LanguageCode) => {
    // Not awaited: the card is marked at once and the texts change later. If another card is
    // tapped meanwhile, the controller ignores what arrives for the earlier one.
    if (!tellIfOffline('offline_message')) void this.controller.select(code)
  }

  private readonly confirm = new Submit(async () => {
    if (tellIfOffline()) return
    // Lasts at most 3000 ms, and ends at once if no other language has been selected since the
    // picker opened.
    await this.controller.settle()
    const { oldLang, screen, onLanguageSelected } = this.props
    // Read after the wait, since a tap on another card can still change the selection during it.
    const code = this.controller.selected.peek()
    sendGlobalEvent('app_language_submit', 'CLICK', { new_lang: code, old_lang: oldLang, screen })
    sendGlobalEvent(`app_language_${code}`, 'BACKEND')
    if (onLanguageSelected) onLanguageSelected(code)
    else this.context?.close(code)
  })

  /**
   * The picker may speak another language than the rest of the page, so its content carries its
   * own lang attribute, which screen readers go by. The class keeps the extra element out of the
   * layout.
   */
  override render() {
    return (
      <div class="contents" lang={getLanguageTag(this.controller.spoken.value)}>
        {super.render()}
      </div>
    )
  }

  override getToolBar() {
    const { look } = this.props
    // The first start look shows its title in the body instead.
    if (look === 'firstStart') return null
    const title = this.controller.getString('select_language')
    return look === 'sheet' ? (
      <ToolBar color="white" hasShadow={false} backIcon="cross" title={title} onBack={this.performBack} />
    ) : (
      <ToolBar title={title} onBack={this.performBack} />
    )
  }

  /**
   * The cards compare with the selected language and the headings use the spoken one, so the tick
   * moves at once even while the new texts are loading.
   */
  override getBody() {
    return (
      <>
        {this.props.look === 'firstStart' && (
          <div class="flex flex-col items-center px-4 pt-[calc(env(safe-area-inset-top)+24px)] pb-2 text-center">
            <LanguagePicture size={96} />
            <h1 class="h4_20ptBold mt-4 text-ink">{this.controller.getString('selectLanguageTitle')}</h1>
            <p class="body2_14ptRegular mt-1 text-ink-soft">{this.controller.getString('selectLanguageSubTitle')}</p>
          </div>
        )}
        <div class="grid grid-cols-2 gap-4 p-4">
          {languageCodes.map((code) => (
            <LanguageCard
              key={code}
              code={code}
              isSelected={code === this.controller.selected.value}
              onTap={this.select}
            />
          ))}
        </div>
      </>
    )
  }

  override getBottomBar() {
    // Read as a signal during rendering, so that the ring appears and goes without any state in
    // this class.
    const isBusy = this.confirm.isBusy.value
    return (
      <BottomButton
        id="btnContinue"
        title={this.controller.getString(captions[this.props.look])}
        icon={isBusy && <ProgressRing class="size-5 border-2 text-white" />}
        onTap={this.confirm.run}
      />
    )
  }
}
