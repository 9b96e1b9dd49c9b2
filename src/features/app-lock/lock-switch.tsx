/*
 * Joins the toggle to a LockController of its own and draws it from the controller's signals. The
 * toggle shows the new state only once the change is recorded, as isOn isn't touched before.
 */
import { Component } from 'preact'
import { getString } from '../../texts/localization'
import { Toggle } from '../../ui/fields/check-box'
import { ProgressRing } from '../../ui/overlays/progress-bar'
import { LockController } from './lock-controller'

interface Props {
  /**
   * Called after a successful change in either direction, not after a failed one.
   */
  onSwitched?: () => void
}

/** The switch of the lock. While the change is being recorded, it covers what it lies on. */
export class LockSwitch extends Component<Props> {
  private readonly controller = new LockController()

  private readonly change = async (isOn: boolean) => {
    if (await this.controller.switchTo(isOn)) this.props.onSwitched?.()
  }

  /**
   * The cover is placed absolutely, so it fills the nearest positioned element around the switch,
   * not just the toggle.
   */
  override render() {
    const { isOn, isRecording } = this.controller
    return (
      <>
        <Toggle
          id="toggleSecurity"
          title={getString('enableSecurityLock')}
          isSelected={isOn.value}
          onChanged={this.change}
          class={isOn.value ? 'body2_14ptMedium text-green-dark' : 'body2_14ptRegular text-ink'}
        />
        {isRecording.value && (
          <div class="absolute inset-0 z-10 flex items-center justify-center bg-white/60">
            <ProgressRing />
          </div>
        )}
      </>
    )
  }
}
