/*
 * Lets somebody choose his role and saves it before the photo step opens. A user handed in as a
 * prop is put into the shared user data before the first drawing, and the card that fits his saved
 * role is selected from there. A tap on a card changes the local choice alone; the shared data
 * follows when he continues.
 */
import { signal } from '@preact/signals'
import type { UserAgentModel } from '../../backend/records/user-agent-model'
import { openStep, prefetchStep } from '../../navigation/onboarding-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { RoleCard, type ZorviAppRole, zorviAppRoles } from '../../ui/cards/role-card'
import { OnboardingBar } from '../../ui/pages/onboarding-bar'
import { OnboardingController } from './onboarding-controller'
import { OnboardingHeader } from './onboarding-header'
import { OnboardingStep } from './onboarding-step'
import { RolePicture } from './pictures'

/**
 * The order in which the cards are shown, and in which a saved role is looked up.
 */
const roles = [zorviAppRoles.agent, zorviAppRoles.supplier, zorviAppRoles.farmer]

interface Props {
  /** Who has just signed in. */
  user?: UserAgentModel
}

/** The first step: what somebody does in the market. */
export class RoleStep extends OnboardingStep<Props> {
  protected readonly screen = 'onboarding_role_selection'
  private readonly chosen = signal<ZorviAppRole | undefined>(undefined)

  /**
   * The user has to be stored first, because the lines below read him back through the shared
   * data.
   */
  override componentWillMount() {
    if (this.props.user) OnboardingController.setUserDetails(this.props.user)
    const { role, isFarmer = false } = this.user
    // A farmer is found by his flag, anybody else by the type of his role. Without a role no card
    // is selected and the button stays disabled.
    this.chosen.value = roles.find((card) => role && (isFarmer ? card.isFarmer : card.type === role))
  }

  override onScreenReady() {
    sendGlobalEvent('app_onboarding_profile_screen', 'PAGE_LOAD')
    prefetchStep('picture')
  }

  private readonly goOn = async () => {
    const role = this.chosen.peek()
    if (!role) return
    const type = role.isFarmer ? 'farmer' : role.type
    sendGlobalEvent('app_onboarding_profile_selection_submit', 'CLICK', { type })
    sendGlobalEvent(`app_onboarding_profile_${type}`, 'CLICK')
    // Type and flag are set together, so that a farmer who picks another role loses the flag. The
    // save takes no arguments and needs both in place.
    OnboardingController.edit({ role: role.type, isFarmer: role.isFarmer })
    if (await this.save.run()) openStep('picture')
  }

  /**
   * Replaces the bar of the base to leave out the way back, as no step comes before this one.
   */
  override getToolBar() {
    return <OnboardingBar screen={this.screen} hasShadow={this.isScrolled.value} />
  }

  override getStep() {
    return (
      <>
        <OnboardingHeader picture={<RolePicture />} title={getString('pleaseSelectYourProfile')} />
        <div class="space-y-4 px-4 pt-2 pb-6">
          {roles.map((role) => (
            <RoleCard
              key={role.label}
              id={`tvRole${getString(role.label)}`}
              role={role}
              isSelected={role === this.chosen.value}
              onTap={() => {
                this.chosen.value = role
              }}
            />
          ))}
        </div>
      </>
    )
  }

  override getBottomBar() {
    return this.continueButton(this.goOn, this.chosen.value !== undefined)
  }
}
