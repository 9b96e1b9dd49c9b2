/*
 * Shows the trader his own profile with his commodities, options, credit account and support
 * links, all drawn from the shared ownProfile source. The profile is loaded again when the screen
 * is mounted and, for traders with a credit line, when the app comes back to the foreground. Both
 * forms open only after the profile has been brought up to date. The security row combines three
 * things: whether the phone has a lock, what the profile says, and a wish that is still being
 * saved.
 */
import { signal } from '@preact/signals'
import { LockKeyhole, SquarePen } from 'lucide-preact'
import { hasCreditLine } from '../../backend/credit/credit-line'
import { ownProfile } from '../../backend/own-profile'
import { getCommodityName } from '../../backend/records/commodity-picker-model'
import { getDisplayAddress } from '../../backend/records/district'
import { getDisplayRating } from '../../backend/records/ratings'
import type { UserProfileData } from '../../backend/records/user-profile-data'
import type { VirtualCardModel } from '../../backend/records/virtual-card-model'
import { AppPreferences, getUserRoleEnum } from '../../core/app-preferences'
import { securityCheckIntent, switchLockIntent } from '../../navigation/lock-intents'
import { editProfileIntent, manageCommodityIntent } from '../../navigation/profile-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { checkDeviceSecurity } from '../../platform/authenticator'
import { tellFailure } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { SecondaryButton, TextButton } from '../../ui/buttons/button'
import { RatedPhoto } from '../../ui/cards/rating'
import { UserDetailCard } from '../../ui/cards/user-detail-card'
import { VirtualAccountActions, VirtualAccountCard } from '../../ui/cards/virtual-account'
import { LoadStateView } from '../../ui/lists/load-state-view'
import { readWithLoader } from '../../ui/overlays/loader'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { CommodityPicture } from '../../ui/pictures/commodity-picture'
import { ProfileShimmer } from '../../ui/skeletons/profile-shimmer'
import { AppVersion } from './app-version'
import { type Option, ProfileMenu } from './profile-menu'
import { getAccountOptions, getSupportOptions, online, policyOptions } from './profile-options'

const Heading = ({ title }: { title: string }) => <h2 class="subTitle1_16ptBold px-4 pt-6 pb-3 text-ink">{title}</h2>

/** Through it he pays used credit back. */
const CreditAccount = ({ account }: { account: VirtualCardModel }) => (
  <>
    <Heading title={getString('zorviAccount')} />
    <section class="bg-white pb-2">
      <VirtualAccountCard account={account} kind="own" />
      <VirtualAccountActions account={account} />
    </section>
  </>
)

/** Who the trader is for the others, and the way to all that belongs to his account. */
export class ViewProfileScreen extends BaseScreen {
  /**
   * Starts from the value in the preferences, so that the security row has a form to show before
   * checkDeviceSecurity has answered.
   */
  private readonly hasPhoneLock = signal(AppPreferences.bioMetricSecurityOnDevice)
  /** Whether he wants the lock, while that is being saved. */
  private readonly lockWish = signal<boolean>()

  /** Before the first picture: that nothing came at his last visit is no news. */
  override componentDidMount() {
    super.componentDidMount()
    void ownProfile.reload()
  }

  override onScreenReady() {
    sendGlobalEvent('app_screen_open', 'PAGE_LOAD', { screen: 'profile' })
    void this.checkPhoneLock()
  }

  /** He may have been in the settings of his phone. */
  override onForeground() {
    // Without a credit line there is no security row to keep right, and the profile isn't loaded
    // again on this way either.
    if (!hasCreditLine()) return
    // Loads only while this screen is the one in front and no replacement of the profile is under
    // way. The check of the phone lock below doesn't depend on that and runs even when another
    // screen covers this one.
    if (this.context?.isInFront && !ownProfile.isBeingReplaced) void ownProfile.reload()
    void this.checkPhoneLock()
  }

  private async checkPhoneLock() {
    // Without a credit line the device isn't asked at all, and hasPhoneLock keeps the value from
    // the preferences.
    if (hasCreditLine()) this.hasPhoneLock.value = await checkDeviceSecurity()
  }

  /** Opens a form once it can show the profile as it is now. */
  private async openForm(open: () => void) {
    // The form opens only on "done". With any other outcome the trader stays on this screen and is
    // told why.
    const outcome = await readWithLoader(ownProfile.bringUpToDate())
    if (outcome.status === 'done') open()
    else tellFailure(outcome)
  }

  private readonly edit = () => {
    sendGlobalEvent('app_profile_edit', 'CLICK')
    return this.openForm(editProfileIntent)
  }

  private readonly manageCommodities = online(() => {
    sendGlobalEvent('app_profile_commodities_manage', 'CLICK')
    return this.openForm(manageCommodityIntent)
  })

  /**
   * Builds the security row in one of two forms. A phone without a lock gets a plain row that
   * leads to securityCheckIntent, and a phone with one gets a switch. Both signals are read while
   * drawing, so a change of either redraws the row.
   */
  private lockOption(profile: UserProfileData): Option {
    const option = {
      icon: LockKeyhole,
      title: 'security',
      subtitle: 'enableSecurity',
      // It guards the credit line.
      isShown: hasCreditLine(profile),
      isNew: AppPreferences.securityNew,
    } as const
    if (!this.hasPhoneLock.value) return { ...option, id: 'optionEnableSecurity', onTap: securityCheckIntent }
    // A wish of false is a real answer, hence ?? and not ||. With the profile saying true and a
    // wish of false the switch shows off; only undefined falls back to the profile.
    const isOn = this.lockWish.value ?? profile.securityCheckEnabled
    // The tap asks for the opposite of what is shown, not of what is saved, so that it always
    // matches the switch the trader sees.
    return { ...option, id: 'toggleSecurity', isOn, onTap: () => this.switchLock(!isOn) }
  }

  /** The switch moves at once, and back when that couldn't be saved. He may go on meanwhile. */
  private async switchLock(isOn: boolean) {
    // A tap during a running save is dropped, so two saves can't overtake each other. The
    // comparison is with undefined because false is a wish too.
    if (this.lockWish.peek() !== undefined) return
    this.lockWish.value = isOn
    await switchLockIntent(isOn)
    // From here the profile decides again. If it has taken on the new value the switch stays where
    // it is, otherwise it moves back.
    this.lockWish.value = undefined
  }

  /**
   * The role on the photo comes from the preferences through getUserRoleEnum; the other details
   * are taken from the profile passed in.
   */
  private identity(profile: UserProfileData) {
    const { firstName, district, username, businessName, profileImage } = profile
    return (
      <section class="bg-white px-4 pb-4">
        <UserDetailCard
          name={firstName}
          location={getDisplayAddress(district)}
          phone={username}
          businessName={businessName}
          photo={<RatedPhoto imageUrl={profileImage} rating={getDisplayRating(profile)} role={getUserRoleEnum()} />}
        />
        <SecondaryButton
          id="btnEditProfile"
          title={getString('edit_profile')}
          icon={<SquarePen size={20} strokeWidth={1.5} />}
          onTap={this.edit}
        />
      </section>
    )
  }

  private commodities({ businessItems }: UserProfileData) {
    return (
      <section class="mt-2 bg-white pb-4">
        <div class="flex items-center justify-between gap-2 py-3 pr-2 pl-4">
          <h2 class="subTitle1_16ptBold text-ink">{getString('yourCommodities')}</h2>
          <TextButton
            id="btnManageCommodity"
            title={getString('manage')}
            icon={<SquarePen size={16} strokeWidth={1.5} />}
            onTap={this.manageCommodities}
          />
        </div>
        <ul class="flex gap-4 overflow-x-auto px-4">
          {businessItems.map((commodity) => (
            <li key={commodity.id} class="flex w-17 shrink-0 flex-col items-center gap-2">
              <CommodityPicture imageUrl={commodity.imageUrl} isCircular size={60} />
              <span class="caption12ptRegular max-w-full truncate text-ink">{getCommodityName(commodity)}</span>
            </li>
          ))}
        </ul>
      </section>
    )
  }

  override getScreenColor() {
    return 'bg-ground'
  }

  override getToolBar() {
    return <ToolBar title={getString('my_profile')} onBack={this.performBack} />
  }

  /**
   * Everything except the tool bar is built inside the function given to LoadStateView, so these
   * parts can count on having a profile. The credit account depends on virtualAccount being there,
   * not on hasCreditLine.
   */
  override getBody() {
    return (
      <LoadStateView source={ownProfile} skeleton={<ProfileShimmer />}>
        {(profile) => (
          <>
            {this.identity(profile)}
            {this.commodities(profile)}
            <Heading title={getString('your_options')} />
            <ProfileMenu options={getAccountOptions(profile, this.lockOption(profile))} />
            {profile.virtualAccount && <CreditAccount account={profile.virtualAccount} />}
            <Heading title={getString('labelSupport')} />
            <ProfileMenu options={getSupportOptions()} />
            <div class="h-6" />
            <ProfileMenu options={policyOptions} />
            <AppVersion />
          </>
        )}
      </LoadStateView>
    )
  }
}
