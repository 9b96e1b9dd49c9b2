/*
 * Shows the form for a new bank account, sends it and closes with the result. What is typed,
 * looked up or refused lives in the controller's signals, which the screen reads while it draws. A
 * complete code starts the search for its branch, and only a branch that was found switches the
 * button on. The button then has the other fields validated and sends the account behind a loader.
 * Once the account may exist, the fields are locked and the same button tries again.
 */
import { CircleAlert, CircleCheck, RotateCw } from 'lucide-preact'
import { showSnackBar, showToast } from '../../core/messages'
import type { AddBankAccountProps } from '../../navigation/bank-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { playSuccessSound } from '../../platform/haptics'
import { hideSoftKeyboard } from '../../platform/keyboard'
import { getFailureReason, hasOwnReason } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { BottomButton } from '../../ui/buttons/button'
import { Pressable } from '../../ui/buttons/pressable'
import { CreationStrip, NoticeStrip } from '../../ui/cards/creation-strip'
import { digitsUpTo } from '../../ui/fields/digit-formatters'
import { TextField, type TextFieldProps } from '../../ui/fields/text-field'
import { atMost, codeOf, inCapitals, lettersOnly } from '../../ui/fields/text-formatters'
import { changeWithLoader } from '../../ui/overlays/loader'
import { ProgressRing } from '../../ui/overlays/progress-bar'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { AddAccountController, type FieldName, ifscLength } from './add-account-controller'

/**
 * The text for each state that a creation can be left in. `unsure` stands apart from `failed`,
 * because there the account may have been added after all.
 */
const notices = {
  failed: 'bankAccountNotAdded',
  unsure: 'bankAccountMayBeAdded',
  created: 'bankAccountAddedSuccessfully',
} as const

/**
 * Made once for all screens, as the length is fixed. The formatters in the class depend on limits
 * from the preferences.
 */
const ifscFormatters = [...codeOf(ifscLength), inCapitals]

/** Adds a bank account whose branch is known. The page closes with the account once it is there. */
export class AddBankAccountScreen extends BaseScreen<AddBankAccountProps> {
  /**
   * Has to stand above the two formatters, which read its limits while the fields are set up in
   * order. Without a `userId` the controller takes the one in the preferences.
   */
  private readonly controller = new AddAccountController(this.props.userId)
  /**
   * Only the upper limit can be kept while he types. Whether a name is too short is told by
   * `validate`, after the tap on the button.
   */
  private readonly nameFormatters = [lettersOnly, atMost(this.controller.nameLimits.max)]
  private readonly numberFormatters = [digitsUpTo(this.controller.numberLimits.max)]

  override onScreenReady() {
    // The form belongs to two flows with event names of their own, and only outside of payments is
    // the opener's name sent along.
    const { screen, isForPayment } = this.props
    if (isForPayment) sendGlobalEvent('app_payments_bank_details_add_screen', 'PAGE_LOAD')
    else sendGlobalEvent('app_bank_details_add_account_screen', 'PAGE_LOAD', { screen })
  }

  override componentWillUnmount() {
    super.componentWillUnmount()
    this.controller.leave()
  }

  override onInternetConnected() {
    // Only a search that failed for want of a connection is repeated by itself. A code that was
    // refused, for example, stays refused.
    const branch = this.controller.branch.peek()
    if (branch?.failure.peek()?.reason === 'offline') void branch.retry()
  }

  private sendSubmitEvent() {
    const { screen, isForPayment } = this.props
    const { fields, ifscCode } = this.controller
    const details = { name: fields.holderName.peek(), ifsc: ifscCode.peek() }
    if (isForPayment) sendGlobalEvent('app_payments_bank_details_add_submit', 'CLICK', details)
    else sendGlobalEvent('app_bank_details_add_account_submit', 'CLICK', { screen, ...details })
  }

  private readonly add = async () => {
    // The mistake then stands beside its field, and neither the event nor the account is sent.
    if (!this.controller.validate()) return
    this.sendSubmitEvent()
    void hideSoftKeyboard()
    // A refusal gets no snack bar, since the strip below the tool bar gives its message. When the
    // account is there, closing with it hands it to whoever opened the form.
    const outcome = await changeWithLoader(this.controller.add())
    if (outcome?.status === 'done') {
      showToast(getString('bankAccountAddedSuccessfully'), { showAsSnackBar: false })
      playSuccessSound()
      this.context?.close(outcome.value)
    } else if (outcome && outcome.status !== 'refused' && hasOwnReason(outcome))
      showSnackBar(getFailureReason(outcome, 'checkAndTryInternetConnectivity'))
  }

  override getToolBar() {
    // The back end's own words go before the general notice, and an empty message counts as none.
    // The refusal disappears when the account number or the code is changed, because that makes a
    // new wish, and the refusal belongs to the former one.
    const { notice, refusedBecause } = this.controller
    return (
      <>
        <ToolBar title={getString('new_bank_account')} onBack={this.performBack} />
        {refusedBecause.value ? (
          <NoticeStrip kind="failed" text={refusedBecause.value} id="account_state" />
        ) : (
          <CreationStrip notice={notice.value} texts={notices} id="account_state" />
        )}
      </>
    )
  }

  private field(name: FieldName, props: Partial<TextFieldProps> & Pick<TextFieldProps, 'labelText' | 'id'>) {
    // Shared by the three fields that `validate` looks at. Typing removes the mistake of this
    // field only, and `props` comes last, so a caller can replace what is set here.
    const { fields, mistake, clearMistake, canChange } = this.controller
    return (
      <TextField
        controller={fields[name]}
        enterKeyHint="next"
        isEnabled={canChange.value}
        error={mistake.value?.field === name ? mistake.value.text : undefined}
        onChanged={() => clearMistake(name)}
        {...props}
      />
    )
  }

  /** What the back end knows of the code, where the code ends. */
  private ifscSign() {
    const { branch, ifscCode } = this.controller
    switch (branch.value?.state.value) {
      case 'loading':
        return <ProgressRing class="size-6 border-2 text-green" />
      case 'ready':
        return <CircleCheck size={24} class="shrink-0 text-green" />
      case undefined:
        // There is no branch until the code fits the pattern. At full length that means the code
        // is malformed, while a shorter one is still being typed and gets no sign.
        return ifscCode.value.length === ifscLength && <CircleAlert size={24} class="shrink-0 text-red" />
      default:
        // `findBranch` sees to it that every refusal has a message, and asking again wouldn't help
        // there. The button to try again is left for failures without one.
        if (branch.value?.failure.value?.message) return <CircleAlert size={24} class="shrink-0 text-red" />
        return (
          <Pressable
            id="checkAgain"
            label={getString('try_again')}
            onTap={branch.value?.retry}
            class="flex rounded-full text-green-dark"
          >
            <RotateCw size={24} />
          </Pressable>
        )
    }
  }

  private ifscError() {
    const { branch, ifscCode } = this.controller
    const failure = branch.value?.failure.value
    // The message of the failure goes first. Where there is none, as there may be without a
    // connection, the text is made from the reason.
    if (failure) return failure.message || getFailureReason({ status: failure.reason })
    // Says nothing about `ABCD012345`, which has ten characters and isn't complete. `12345678901`
    // has eleven but doesn't begin with four letters, so no search was started and it is called
    // invalid here.
    return !branch.value && ifscCode.value.length === ifscLength ? getString('enter_valid_ifsc_code') : undefined
  }

  private ifscField() {
    const { branch, ifscCode, canChange } = this.controller
    // Another code gets another `Loadable` or none, so the address of the former code vanishes at
    // once.
    const address = branch.value?.value.value
    return (
      <div>
        <TextField
          id="etIfscCode"
          labelText={getString('ifsc_code_label')}
          controller={ifscCode}
          enterKeyHint="done"
          autoCapitalize="characters"
          inputFormatters={ifscFormatters}
          isEnabled={canChange.value}
          error={this.ifscError()}
          suffixIcon={this.ifscSign()}
        />
        {address && (
          <p class="caption12ptRegular mt-1 px-4 text-ink-soft" data-testid="branch" role="status">
            {address}
          </p>
        )}
      </div>
    )
  }

  override getBody() {
    // Both number fields have the same formatters, so a number that is cut at the upper limit is
    // cut alike in both and can still match.
    return (
      <div class="flex flex-col gap-5 p-4">
        <p class="subTitle1_16ptRegular text-ink">{getString('newBankAccountDetails')}</p>
        {this.field('holderName', {
          id: 'etHolderName',
          labelText: getString('a_c_holder_s_name'),
          autoCapitalize: 'words',
          inputFormatters: this.nameFormatters,
        })}
        {this.field('accountNumber', {
          id: 'etAccountNumber',
          labelText: getString('a_c_number'),
          inputMode: 'numeric',
          inputFormatters: this.numberFormatters,
        })}
        {this.field('repeatedNumber', {
          id: 'etRepeatedNumber',
          labelText: getString('confirm_a_c_number'),
          inputMode: 'numeric',
          isObscured: true,
          inputFormatters: this.numberFormatters,
        })}
        {this.ifscField()}
      </div>
    )
  }

  override getBottomBar() {
    // Only the code decides whether the button is on. The other fields are looked at after the
    // tap, so that he can be told what to mend. With the fields locked the title changes, and a
    // tap sends the same details once more.
    return (
      <BottomButton
        id="btnContinue"
        title={getString(this.controller.canChange.value ? 'continue' : 'try_again')}
        isEnabled={this.controller.isIfscChecked.value}
        onTap={this.add}
      />
    )
  }
}
