/*
 * Lets the trader add, change or retry his photo, and go on with or without it. The list of photos
 * is shared beyond this screen, so an upload goes on after he has left and its address is picked
 * up by a later save. The screen draws the latest file of that list, while the button and the save
 * look at the latest one that has arrived. A request is made here only when that address differs
 * from the saved one.
 */
import { Check, CirclePlus, RefreshCw } from 'lucide-preact'
import { showToast } from '../../core/messages'
import { openStep, prefetchStep } from '../../navigation/onboarding-intents'
import { pageStack } from '../../navigation/page-stack'
import { sendGlobalEvent } from '../../platform/analytics'
import { isConnected } from '../../platform/connection'
import { getString } from '../../texts/localization'
import { Pressable } from '../../ui/buttons/pressable'
import { addFile, retryUpload } from '../../ui/photos/add-file'
import { ProfilePhoto } from '../../ui/photos/profile-photo'
import { OnboardingStep } from './onboarding-step'
import { getArrivedPhoto, getProfilePhotos } from './profile-photos'

const benefits = ['textBenefitsOfProfilePic1', 'textBenefitsOfProfilePic2'] as const

/** The second step: a photo of the trader. He can also go on without one. */
export class UploadProfilePictureScreen extends OnboardingStep {
  protected readonly screen = 'onboarding_profile_pic'
  /** What the back end has. */
  private savedProfileImage = this.user.profileImage
  /**
   * The same list as on an earlier visit, until the session is renewed. It starts with the saved
   * photo, if there is one.
   */
  private readonly photos = getProfilePhotos()

  override onScreenReady() {
    sendGlobalEvent('app_onboarding_profile_picture_screen', 'PAGE_LOAD')
    prefetchStep('name')
  }

  override onBackPressedManual() {
    this.goBackTo('role')
  }

  /**
   * The latest file, whether it has arrived or not, so that one whose upload failed can be shown
   * and retried.
   */
  private get photo() {
    return this.photos.files.value.at(-1)
  }

  /**
   * Serves the picture as well as the link below it. The checks run in order: an upload under way,
   * then the connection, then whether this page is still on top.
   */
  private readonly cameraGalleryIntent = async () => {
    if (this.photos.isUploading.peek()) return showToast(getString('photoUploadInProgress'))
    const isReached = await isConnected()
    // He need not wait for it, and may be at another step by now.
    if (pageStack.top !== this.context) return
    // Comes after the check of the page, so that no message about a photo appears on another step.
    if (!isReached) return showToast(getString('noInternetMessage'))
    sendGlobalEvent('app_photo_upload', 'CLICK', { screen: 'onboarding' })
    await addFile(this.photos, { screen: 'onboarding', title: 'addProfilePhoto', isCropped: true })
  }

  private readonly retry = () => this.photo && retryUpload(this.photos, this.photo)

  /** A photo that still travels holds him up no longer: it goes with the next step that is saved. */
  private readonly goOn = async () => {
    // Read once, so that the event, the comparison and the remembered address speak of the same
    // photo.
    const profileImage = getArrivedPhoto()
    sendGlobalEvent('app_onboarding_profile_picture_submit', 'CLICK', { status: String(profileImage !== '') })
    // With no photo saved and none arrived both sides are "", and he goes on without a request. A
    // new address is saved first, and when that fails he stays here.
    if (profileImage !== this.savedProfileImage) {
      if (!(await this.save.run())) return
      // Coming back and continuing with the same photo then needs no second save.
      this.savedProfileImage = profileImage
    }
    openStep('name')
  }

  override getStep() {
    const { photo } = this
    const Icon = photo ? RefreshCw : CirclePlus
    return (
      <div class="flex flex-col items-center px-4 pt-10 pb-6">
        <ProfilePhoto
          id="userPic"
          photo={photo}
          isComing={this.photos.isComing.value}
          role={this.user.role === 'ca' ? 'ca' : 'la'}
          onChange={this.cameraGalleryIntent}
          onRetry={this.retry}
        />
        <Pressable
          id="tvUserPic"
          onTap={this.cameraGalleryIntent}
          class="subTitle1_16ptMedium mt-6 flex items-center gap-2 text-center text-green-dark"
        >
          {getString(photo ? 'txtChangeThisPhoto' : 'textUploadYourProfilePic')}
          <Icon size={20} strokeWidth={1.5} class="shrink-0" />
        </Pressable>
        <p class="caption12ptRegular mt-3 text-balance text-center text-ink-soft">
          {getString('textChangeProfilePicLater')}
        </p>
        <section class="mt-10 w-full rounded-lg bg-ground p-4">
          <h2 class="subTitle1_16ptMedium text-ink">{getString('textBenefitsOfProfilePic')}</h2>
          <ul>
            {benefits.map((benefit) => (
              <li key={benefit} class="body2_14ptRegular mt-3 flex gap-3 text-ink-soft">
                <Check size={16} strokeWidth={2.5} class="mt-0.5 shrink-0 text-green" />
                {getString(benefit)}
              </li>
            ))}
          </ul>
        </section>
      </div>
    )
  }

  override getBottomBar() {
    // True while a picked photo is being read. The button is disabled for that time, and already
    // says continue, because going on without a photo is no longer what he has chosen.
    const isComing = this.photos.isComing.value
    const title = isComing || getArrivedPhoto() ? 'continue' : 'continueWithoutPhoto'
    return this.continueButton(this.goOn, !isComing, getString(title))
  }
}
