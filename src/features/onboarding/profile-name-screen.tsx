import { signal } from '@preact/signals'
import { ChevronRight, CircleAlert, CircleCheck } from 'lucide-preact'
import { Submit } from '../../core/submit'
import { openStep, prefetchStep } from '../../navigation/onboarding-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { hideSoftKeyboard } from '../../platform/clipboard'
import { getString, type TextKey } from '../../texts/localization'
import { CustomInkWell } from '../../ui/custom-ink-well'
import { EditText } from '../../ui/edit-text'
import { ProgressRing } from '../../ui/progress-bar'
import { OnBoardHeader } from './on-board-header'
import { OnBoardStep } from './on-board-step'
import { OnBoardUserViewModel } from './on-board-user-view-model'
import { DetailsPicture } from './pictures'
import { type NameField, ProfileNameBloc } from './profile-name-bloc'

const wrongMark = <CircleAlert size={24} strokeWidth={1.5} class="shrink-0 text-red" />

const referralMarks = {
  open: null,
  checking: <ProgressRing class="size-5 border-2 text-green" />,
  valid: <CircleCheck size={24} strokeWidth={1.5} class="shrink-0 text-green" />,
  invalid: wrongMark,
}

/** The third step: who the trader is, and who has invited him. */
export class ProfileNameScreen extends OnBoardStep {
  protected readonly screen = 'app_onboarding_personal_detail_screen'
  private readonly bloc = new ProfileNameBloc(this.user)
  private readonly isReferralShown = signal(this.bloc.referralCode.text.peek() !== '')

  override onScreenReady() {
    sendGlobalEvent('app_onboarding_personal_detail_screen', 'PAGE_LOAD')
    prefetchStep('commodities')
  }

  override onBackPressedManual() {
    this.goBackTo('picture')
  }

  private readonly goOn = new Submit(async () => {
    void hideSoftKeyboard()
    if (!(await this.bloc.validate())) return
    const { names } = this.bloc
    sendGlobalEvent('app_onboarding_personal_detail_submit', 'CLICK', {
      name: names.firstName,
      business_name: this.bloc.businessName.name.peek(),
    })
    OnBoardUserViewModel.edit(names)
    if (await this.save.run()) openStep('commodities')
  })

  private nameField({ text, isRefused, onChanged }: NameField, label: TextKey, id: string, autoComplete: string) {
    return (
      <EditText
        controller={text}
        labelText={getString(label)}
        id={id}
        autoCapitalize="words"
        autoComplete={autoComplete}
        enterKeyHint="done"
        error={isRefused.value ? getString('validChars') : undefined}
        suffixIcon={isRefused.value && wrongMark}
        onChanged={onChanged}
      />
    )
  }

  private readonly showReferral = () => {
    this.isReferralShown.value = true
  }

  private referral() {
    if (!this.isReferralShown.value)
      return (
        <CustomInkWell
          id="tvEnterRefCode"
          onTap={this.showReferral}
          class="subTitle1_16ptMedium flex items-center gap-1 text-left text-green-dark"
        >
          {getString('enter_referral_code')}
          <ChevronRight size={20} strokeWidth={1.5} class="shrink-0" />
        </CustomInkWell>
      )
    const { text, status, change } = this.bloc.referralCode
    return (
      <EditText
        controller={text}
        labelText={getString('hintReferralCode')}
        id="tvEnableRefCode"
        autoCapitalize="words"
        enterKeyHint="done"
        autoFocus={text.peek() === ''}
        error={status.value === 'invalid' ? getString('errorReferralCode') : undefined}
        suffixIcon={referralMarks[status.value]}
        onChanged={change}
      />
    )
  }

  override getStep() {
    const { fullName, businessName, isFarmer, isInvitedByLink } = this.bloc
    return (
      <>
        <OnBoardHeader picture={<DetailsPicture />} title={getString('enterYourPersonalDetails')} />
        <div class="space-y-6 px-4 pt-3 pb-6">
          {this.nameField(fullName, 'textEnterYourFullName', 'tvEnterName', 'name')}
          {!isFarmer && this.nameField(businessName, 'textYourBusinessName', 'tvEnterBusinessName', 'organization')}
          {!isInvitedByLink && this.referral()}
        </div>
      </>
    )
  }

  override getBottomNavigationBar() {
    return this.continueButton(this.goOn.run, this.bloc.canContinue.value)
  }
}
