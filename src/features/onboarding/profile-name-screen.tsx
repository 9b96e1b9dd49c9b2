/*
 * Asks the trader for his names and an optional referral code, and saves them before the
 * commodities step opens. The controller holds the fields, filled at the start from the shared
 * user data. The screen reads their signals while it draws, so refusals and the state of the code
 * appear as they change. A tap on the button validates, sends the event, edits the shared user
 * data and saves, in that order, and a failure on the way leaves him on this step.
 */
import { signal } from '@preact/signals'
import { ChevronRight, CircleAlert, CircleCheck } from 'lucide-preact'
import type { ComponentChildren } from 'preact'
import { Submit } from '../../core/once/submit'
import { openStep, prefetchStep } from '../../navigation/onboarding-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { hideSoftKeyboard } from '../../platform/keyboard'
import { getString, type TextKey } from '../../texts/localization'
import { Pressable } from '../../ui/buttons/pressable'
import { TextField } from '../../ui/fields/text-field'
import { ProgressRing } from '../../ui/overlays/progress-bar'
import { OnboardingController } from './onboarding-controller'
import { OnboardingHeader } from './onboarding-header'
import { OnboardingStep } from './onboarding-step'
import { DetailsPicture } from './pictures'
import { type NameField, ProfileNameController } from './profile-name-controller'
import type { ReferralStatus } from './referral-code'

const wrongMark = <CircleAlert size={24} strokeWidth={1.5} class="shrink-0 text-red" />

/**
 * What stands beside and below the code in each state. An unchecked code gets an error text but no
 * red mark, because nobody has called it wrong.
 */
const referralWords: Record<ReferralStatus, { mark?: ComponentChildren; error?: TextKey }> = {
  open: {},
  checking: { mark: <ProgressRing class="size-5 border-2 text-green" /> },
  valid: { mark: <CircleCheck size={24} strokeWidth={1.5} class="shrink-0 text-green" /> },
  invalid: { mark: wrongMark, error: 'errorReferralCode' },
  unchecked: { error: 'referralCodeUnchecked' },
}

/** The third step: who the trader is, and who has invited him. */
export class ProfileNameScreen extends OnboardingStep {
  protected readonly screen = 'app_onboarding_personal_detail_screen'
  private readonly controller = new ProfileNameController(this.user)
  /**
   * Starts unfolded when a code is already kept, so that he sees what he goes on with. It reads
   * the controller, which therefore has to be declared above it.
   */
  private readonly isReferralShown = signal(this.controller.referralCode.text.peek() !== '')

  override onScreenReady() {
    sendGlobalEvent('app_onboarding_personal_detail_screen', 'PAGE_LOAD')
    prefetchStep('commodities')
  }

  override onBackPressedManual() {
    this.goBackTo('picture')
  }

  private readonly goOn = new Submit(async () => {
    void hideSoftKeyboard()
    // Marks refused names and settles the code, which may wait for the server. Unless he came by a
    // link, FRIEND0 with its 7 characters is turned down here without a request, since a code
    // needs 8.
    if (!(await this.controller.validate())) return
    const { names } = this.controller
    // For a farmer this is the text of the field that he is not shown, while the names saved below
    // carry the fixed farm name.
    sendGlobalEvent('app_onboarding_personal_detail_submit', 'CLICK', {
      name: names.firstName,
      business_name: this.controller.businessName.name.peek(),
    })
    // The save takes no arguments, so the names have to be in the shared user data before it runs.
    OnboardingController.edit(names)
    // A save that failed or ended gives undefined, and the next step stays closed.
    if (await this.save.run()) openStep('commodities')
  })

  /**
   * The error stands until the next edit, when onChanged clears the refusal; it is not checked
   * again before the next tap on the button.
   */
  private nameField({ text, isRefused, onChanged }: NameField, label: TextKey, id: string, autoComplete: string) {
    return (
      <TextField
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
        <Pressable
          id="tvEnterRefCode"
          onTap={this.showReferral}
          class="subTitle1_16ptMedium flex items-center gap-1 text-left text-green-dark"
        >
          {getString('enter_referral_code')}
          <ChevronRight size={20} strokeWidth={1.5} class="shrink-0" />
        </Pressable>
      )
    // Each edit goes through change, which drops the kept code and asks the server again once the
    // text is long enough.
    const { text, status, change } = this.controller.referralCode
    const { mark, error } = referralWords[status.value]
    return (
      <TextField
        controller={text}
        labelText={getString('hintReferralCode')}
        id="tvEnableRefCode"
        autoCapitalize="words"
        enterKeyHint="done"
        autoFocus={text.peek() === ''}
        error={error && getString(error)}
        suffixIcon={mark}
        onChanged={change}
      />
    )
  }

  override getStep() {
    const { fullName, businessName, isFarmer, isInvitedByLink } = this.controller
    return (
      <>
        <OnboardingHeader picture={<DetailsPicture />} title={getString('enterYourPersonalDetails')} />
        <div class="space-y-6 px-4 pt-3 pb-6">
          {this.nameField(fullName, 'textEnterYourFullName', 'tvEnterName', 'name')}
          {!isFarmer && this.nameField(businessName, 'textYourBusinessName', 'tvEnterBusinessName', 'organization')}
          {!isInvitedByLink && this.referral()}
        </div>
      </>
    )
  }

  override getBottomBar() {
    // Waits for the names that he is asked for, blank after tidying counting as empty. The code
    // does not disable the button, as it is settled after the tap.
    return this.continueButton(this.goOn.run, this.controller.canContinue.value)
  }
}
