/*
 * Shows the trader's own profile as a form and sends it when he submits. The controller holds the
 * form's state in signals; the screen draws from them and passes taps on, so a new value redraws
 * the fields and the button that depend on it. Photo, number and place have ways of their own: a
 * photo is uploaded at once, a number is changed in another dialog, and a place is picked
 * elsewhere but waits in the form. Submitting looks for mistakes first, then asks about a new
 * role, then saves.
 */
import { ChevronRight, Info, LockKeyhole } from 'lucide-preact'
import { after } from '../../core/after'
import { getUserRoleEnum } from '../../core/app-preferences'
import { showSnackBar, showToast } from '../../core/messages'
import { locationPickerIntent } from '../../navigation/place-intents'
import { changeNumberIntent } from '../../navigation/profile-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { tellFailure } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { BottomButton, TextButton } from '../../ui/buttons/button'
import { TextWithIcon } from '../../ui/cards/text-with-icon'
import { TextField } from '../../ui/fields/text-field'
import { changeWithLoader } from '../../ui/overlays/loader'
import { askRoleChange } from '../../ui/overlays/question-dialog'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { addFile, retryUpload } from '../../ui/photos/add-file'
import { ProfilePhoto } from '../../ui/photos/profile-photo'
import { EditProfileController } from './edit-profile-controller'
import { online } from './profile-options'
import { RoleSection } from './role-section'

const source = { screen: 'profile' }

const lockSign = <LockKeyhole size={20} strokeWidth={1.5} class="shrink-0 text-ink-faint" />

/** Where the trader changes who he is for the others. */
export class EditProfileScreen extends BaseScreen {
  /**
   * Built together with the screen and filled from the profile as it is then, so the profile has
   * to be loaded before this screen opens. What was typed is gone with the screen, but the list of
   * photos is shared and outlives it.
   */
  private readonly controller = new EditProfileController()

  override onScreenReady() {
    sendGlobalEvent('app_profile_edit_screen', 'PAGE_LOAD')
  }

  /**
   * One photo at a time: a tap during an upload only shows a message, and neither the event nor
   * the picker follows.
   */
  private readonly changePhoto = online(() => {
    const { photos } = this.controller
    if (photos.isUploading.peek()) return showToast(getString('photoUploadInProgress'))
    sendGlobalEvent('app_photo_upload', 'CLICK', source)
    return addFile(photos, { screen: 'Edit_Profile', title: 'addProfilePhoto', isCropped: true })
  })

  private readonly retryPhoto = () => {
    const { photo, photos } = this.controller
    return photo.value && retryUpload(photos, photo.value)
  }

  private readonly changeNumber = online(async () => {
    sendGlobalEvent('app_profile_edit_mobile', 'CLICK')
    if (!(await changeNumberIntent())) return
    // The field was filled once when the controller was built and doesn't follow the profile, so
    // the new number has to be copied in by hand.
    this.controller.mobileNumber.value = this.controller.profile.username
    await after(1000)
    showSnackBar(getString('number_registered_successfully'))
  })

  /**
   * The picker gets the address now shown. If it returns nothing the form stays as it was;
   * otherwise `setPlace` changes the place and its text together, so that the two can't differ.
   */
  private readonly choosePlace = async () => {
    sendGlobalEvent('app_location', 'CLICK', source)
    const { location, setPlace } = this.controller
    const place = await locationPickerIntent({ sourceScreen: 'profile', previousLocationText: location.peek() })
    if (place) setPlace(place)
  }

  private readonly submit = async () => {
    const { controller } = this
    const mistake = controller.findMistake()
    // Only the first mistake is told: with an empty name and a nine-digit number, the trader reads
    // about the name, and about the number on his next try.
    if (mistake) return showToast(getString(mistake))
    // Asked only for a role that differs from the saved one. A no sends nothing and leaves the
    // form open as it is.
    if (controller.hasNewRole.peek() && !(await askRoleChange())) return
    const outcome = await changeWithLoader(controller.save())
    // Any status but "done" keeps the screen and what was typed, and is handed on to be explained.
    // That includes "ended", which `save` gives when the change of role has closed the session.
    if (outcome?.status === 'done') this.context?.close()
    else tellFailure(outcome)
  }

  /**
   * The role comes from the app preferences and not from the form, so a role picked below isn't
   * passed on here. A failed photo can be sent again or replaced by another.
   */
  private photo() {
    const photo = this.controller.photo.value
    return (
      <div class="relative flex flex-col items-center gap-2 pt-4 pb-2">
        <span class="absolute inset-x-0 top-0 h-20 bg-primary" />
        <ProfilePhoto
          id="ivChangeProfilePhoto"
          photo={photo}
          isComing={this.controller.photos.isComing.value}
          role={getUserRoleEnum()}
          onChange={this.changePhoto}
          onRetry={this.retryPhoto}
        />
        {photo?.state === 'failed' && (
          <TextButton size="medium" title={getString('txtChangeThisPhoto')} onTap={this.changePhoto} />
        )}
      </div>
    )
  }

  /**
   * The business name is left out as soon as the farmer role is picked, but its text stays in the
   * controller and is back when another role is chosen. The two locks can differ: a farmer with
   * approved KYC who switches to supplier can't touch his name, yet can type a business name,
   * because he has none so far. Number and place are never typed here, only set through their own
   * taps.
   */
  private fields() {
    const { controller } = this
    const { areNamesLocked, isBusinessNameLocked } = controller
    return (
      <div class="flex flex-col gap-6 px-4 pt-4">
        <TextField
          controller={controller.name}
          labelText={getString('textYourName')}
          id="etYourName"
          autoCapitalize="words"
          autoComplete="name"
          enterKeyHint="next"
          readOnly={areNamesLocked}
          suffixIcon={areNamesLocked && lockSign}
        />
        {!controller.isFarmer.value && (
          <TextField
            controller={controller.businessName}
            labelText={getString('companyName')}
            id="etCompanyName"
            autoCapitalize="words"
            autoComplete="organization"
            enterKeyHint="done"
            readOnly={isBusinessNameLocked}
            suffixIcon={isBusinessNameLocked && lockSign}
          />
        )}
        <TextField
          controller={controller.mobileNumber}
          labelText={getString('registeredMobileNumber')}
          id="etMobileNumber"
          readOnly
          suffixIcon={<TextButton id="tvChangeNumber" title={getString('change')} onTap={this.changeNumber} />}
        />
        <TextField
          controller={controller.location}
          labelText={getString('enterYourLocation')}
          id="etYourLocation"
          readOnly
          onTap={this.choosePlace}
          suffixIcon={<ChevronRight size={20} strokeWidth={1.5} class="shrink-0 text-ink-soft" />}
        />
        {areNamesLocked && (
          <TextWithIcon
            title={getString('changeUsernameBusiness')}
            icon={<Info size={16} strokeWidth={1.5} class="shrink-0" />}
            isIconAtTop
            class="caption12ptRegular gap-2 text-ink-soft"
          />
        )}
      </div>
    )
  }

  override getToolBar() {
    return <ToolBar title={getString('edit_profile')} hasShadow={false} onBack={this.performBack} />
  }

  /**
   * The role section works on the same controller, which is how a choice there reaches the fields
   * above and the button below.
   */
  override getBody() {
    return (
      <>
        {this.photo()}
        {this.fields()}
        <RoleSection controller={this.controller} />
      </>
    )
  }

  override getBottomBar() {
    return (
      <BottomButton
        id="btnEditProfileSubmit"
        title={getString('submit')}
        isEnabled={this.controller.hasChanges.value}
        onTap={this.submit}
      />
    )
  }
}
