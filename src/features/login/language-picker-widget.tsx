/*
 * Lets a trader pick a language from a grid of cards and confirm it with the button at the bottom.
 * The bloc holds the selection and supplies the texts, while the widget passes taps to it, sends
 * the events and hands on the result. A tap on a card merely selects; the code leaves the widget
 * on confirmation, through the callback if there is one, else as the value with which the context
 * is closed.
 */
import { isOnline } from '../../core/connection'
import { showToast } from '../../core/messages'
import { Submit } from '../../core/submit'
import type { LanguagePickerProps } from '../../navigation/language-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import type { LanguageCode } from '../../texts/languages'
import { getString, type TextKey } from '../../texts/localization'
import { BaseState } from '../../ui/base-state'
import { ButtonPrimaryGrid } from '../../ui/button'
import { ProgressRing } from '../../ui/progress-bar'
import { ToolBar } from '../../ui/tool-bar'
import { LanguageCardItemWidget } from './language-card-item-widget'
import { LanguagePickerBloc } from './language-picker-bloc'
import { languages } from './languages'
import { LanguagePicture } from './pictures'

/**
 * The Record type demands a caption for every look, so a new look fails the type check until it
 * has one.
 */
const captions: Record<LanguagePickerProps['look'], TextKey> = {
  firstStart: 'continue',
  page: 'continue',
  sheet: 'done',
}

/** The one list of the app's languages. */
export class LanguagePickerWidget extends BaseState<LanguagePickerProps> {
  private readonly bloc = new LanguagePickerBloc(this.props.oldLang)

  override onScreenReady() {
    const { look, screen } = this.props
    // The click is left out for the first start; the page load below is sent for every look.
    if (look !== 'firstStart') sendGlobalEvent('app_language', 'CLICK', { screen })
    sendGlobalEvent('app_language_screen', 'PAGE_LOAD', { screen })
    this.bloc.fetchMissing()
  }

  private readonly select = (code: LanguageCode) => {
    // Offline the bloc is not called, so the selection stays as it was and a toast tells why.
    if (isOnline.peek()) void this.bloc.select(code)
    else showToast(getString('offline_message'))
  }

  private readonly confirm = new Submit(async () => {
    // Checked again, because the connection can be lost between selecting and confirming. The
    // widget then stays open and a new tap can follow.
    if (!isOnline.peek()) return showToast(getString('noInternetMessage'))
    await this.bloc.settle()
    // Props and selection are read after the wait, so the events and the result name the language
    // selected by then.
    const { oldLang, screen, onLanguageSelected } = this.props
    const code = this.bloc.selected.peek()
    // A change from hi to ta sends new_lang ta with old_lang hi, and then app_language_ta.
    sendGlobalEvent('app_language_submit', 'CLICK', { new_lang: code, old_lang: oldLang, screen })
    sendGlobalEvent(`app_language_${code}`, 'BACKEND')
    if (onLanguageSelected) onLanguageSelected(code)
    else this.context?.close(code)
  })

  override getToolBar() {
    const { look } = this.props
    // This look has its heading in the body, so a bar would give it a second one.
    if (look === 'firstStart') return null
    const title = this.bloc.getString('select_language')
    return look === 'sheet' ? (
      <ToolBar color="white" hasShadow={false} backIcon="cross" title={title} onBack={this.performBack} />
    ) : (
      <ToolBar title={title} onBack={this.performBack} />
    )
  }

  override getBuildWidget() {
    return (
      <>
        {this.props.look === 'firstStart' && (
          <div class="flex flex-col items-center px-4 pt-[calc(env(safe-area-inset-top)+24px)] pb-2 text-center">
            <LanguagePicture size={96} />
            <h1 class="h4_20ptBold mt-4 text-ink">{this.bloc.getString('selectLanguageTitle')}</h1>
            <p class="body2_14ptRegular mt-1 text-ink-soft">{this.bloc.getString('selectLanguageSubTitle')}</p>
          </div>
        )}
        <div class="grid grid-cols-2 gap-4 p-4">
          {languages.map((language) => (
            <LanguageCardItemWidget
              key={language.code}
              language={language}
              isSelected={language.code === this.bloc.selected.value}
              onTap={this.select}
            />
          ))}
        </div>
      </>
    )
  }

  override getBottomNavigationBar() {
    // Reading the signal while rendering makes the button follow it, so the ring comes and goes
    // with the running confirmation.
    const isBusy = this.confirm.isBusy.value
    return (
      <ButtonPrimaryGrid
        id="btnContinue"
        title={this.bloc.getString(captions[this.props.look]).toUpperCase()}
        icon={isBusy && <ProgressRing class="size-5 border-2 text-white" />}
        onTap={this.confirm.run}
      />
    )
  }
}
