import { signal } from '@preact/signals'
import type { ComponentType } from 'preact'
import type { UserAgentModel } from '../../backend/records/user-agent-model'
import { openStep, prefetchStep } from '../../navigation/onboarding-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString, type TextKey } from '../../texts/localization'
import { Pressable } from '../../ui/buttons/pressable'
import { RadioMark } from '../../ui/fields/check-box'
import { OnboardingBar } from '../../ui/pages/onboarding-bar'
import type { PictureProps } from '../../ui/pictures/drawing'
import { CommissionAgentPicture, FarmerPicture, LoaderPicture } from '../../ui/pictures/trader-pictures'
import { OnboardingController } from './onboarding-controller'
import { OnboardingHeader } from './onboarding-header'
import { OnboardingStep } from './onboarding-step'
import { RolePicture } from './pictures'

interface ZorviAppRole {
  type: 'ca' | 'la'
  isFarmer: boolean
  label: TextKey
  Picture: ComponentType<PictureProps>
}

const roles: readonly ZorviAppRole[] = [
  { type: 'ca', isFarmer: false, label: 'labelUserTypeSelectionCA', Picture: CommissionAgentPicture },
  { type: 'la', isFarmer: false, label: 'labelUserTypeSelectionLA', Picture: LoaderPicture },
  { type: 'la', isFarmer: true, label: 'labelUserTypeSelectionFarmer', Picture: FarmerPicture },
]

interface Props {
  /** Who has just signed in. */
  user?: UserAgentModel
}

/** The first step: what somebody does in the market. */
export class RoleStep extends OnboardingStep<Props> {
  protected readonly screen = 'onboarding_role_selection'
  private readonly chosen = signal<ZorviAppRole | undefined>(undefined)

  override componentWillMount() {
    if (this.props.user) OnboardingController.setUserDetails(this.props.user)
    const { role, isFarmer = false } = this.user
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
    OnboardingController.edit({ role: role.type, isFarmer: role.isFarmer })
    if (await this.save.run()) openStep('picture')
  }

  override getToolBar() {
    return <OnboardingBar screen={this.screen} hasShadow={this.isScrolled.value} />
  }

  private card(role: ZorviAppRole) {
    const { label, Picture } = role
    const isSelected = role === this.chosen.value
    return (
      <Pressable
        key={label}
        id={`tvRole${getString(label)}`}
        onTap={() => {
          this.chosen.value = role
        }}
        isSelected={isSelected}
        class={`flex min-h-24 w-full items-center gap-4 rounded-lg border p-4 text-left ${isSelected ? 'border-green bg-green-soft shadow-md shadow-shadow' : 'border-line-strong bg-white'}`}
      >
        <RadioMark isSelected={isSelected} />
        <Picture size={64} />
        <span class={`min-w-0 flex-1 text-ink ${isSelected ? 'h4_20ptMedium' : 'h4_20ptRegular'}`}>
          {getString(label)}
        </span>
      </Pressable>
    )
  }

  override getStep() {
    return (
      <>
        <OnboardingHeader picture={<RolePicture />} title={getString('pleaseSelectYourProfile')} />
        <div class="space-y-4 px-4 pt-2 pb-6">{roles.map((role) => this.card(role))}</div>
      </>
    )
  }

  override getBottomBar() {
    return this.continueButton(this.goOn, this.chosen.value !== undefined)
  }
}
