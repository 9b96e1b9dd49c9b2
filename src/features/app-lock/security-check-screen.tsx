import { signal } from '@preact/signals'
import { AppPreferences } from '../../core/app-preferences'
import { getWayTo } from '../../navigation/home-intents'
import { pageStack } from '../../navigation/page-stack'
import { viewProfileIntent } from '../../navigation/profile-intents'
import { checkDeviceSecurity } from '../../platform/authenticator'
import { getString } from '../../texts/localization'
import { BottomButton, PrimaryButton } from '../../ui/buttons/button'
import { DividerDottedLine } from '../../ui/cards/divider'
import { DialogCard } from '../../ui/overlays/dialog-card'
import { openDialog } from '../../ui/overlays/open-overlay'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { LockSwitch } from './lock-switch'

/** No browser opens the settings of the phone, so this says what to do there. */
function explainPhoneLock() {
  const dialog = openDialog(
    <DialogCard>
      <p class="body1_16ptRegular mb-6 text-ink">{getString('createLockInSettings')}</p>
      <PrimaryButton title={getString('done')} onTap={() => dialog.close()} />
    </DialogCard>,
  )
}

/** Where the trader switches the lock on or off, or learns that his phone needs one first. */
export class SecurityCheckScreen extends BaseScreen {
  private readonly hasPhoneLock = signal(AppPreferences.bioMetricSecurityOnDevice)

  private readonly check = async () => {
    this.hasPhoneLock.value = await checkDeviceSecurity()
  }

  override onScreenReady() {
    void this.check()
  }

  /** He may have been in the settings of the phone. */
  override onForeground() {
    void this.check()
  }

  private readonly createLock = async () => {
    await this.check()
    if (!this.hasPhoneLock.peek()) explainPhoneLock()
  }

  /** Leads to the profile, with nothing below it but the home screen, or a form that he had begun. */
  override onBackPressedManual() {
    const passed = getWayTo(this.context)
    viewProfileIntent()
    pageStack.remove(passed)
  }

  override getToolBar() {
    return <ToolBar title={getString('security')} onBack={this.performBack} />
  }

  override getBody() {
    const hasPhoneLock = this.hasPhoneLock.value
    return (
      <div class="p-6">
        <h2 class="h4_20ptMedium text-ink">
          {getString(hasPhoneLock ? 'secureYourTransaction' : 'protectYourTransactionTitle')}
        </h2>
        <p class="caption12ptRegular mt-4 text-ink-soft">{getString('secureYourTransactionDesc')}</p>
        {hasPhoneLock && (
          <>
            <DividerDottedLine class="my-6 text-ink-soft" />
            <LockSwitch />
            <DividerDottedLine class="mt-6 text-ink-soft" />
          </>
        )}
      </div>
    )
  }

  override getBottomBar() {
    return (
      !this.hasPhoneLock.value && (
        <BottomButton id="createPhoneLock" title={getString('createPhoneLock')} onTap={this.createLock} />
      )
    )
  }
}
