/*
 * Asks for the trader's home place and finishes his registration. The picker controller holds the
 * typed text, the suggested places and the chosen one; the field, the list and the button all work
 * on it. On submit the choice goes into the shared record, the record is saved, and only a user
 * who comes back as registered is led to the home screen.
 */
import { signal } from '@preact/signals'
import { LocationPickerController } from '../../backend/places/location-picker-controller'
import { getDisplayAddress } from '../../backend/records/district'
import { sendUserLoginProfileEvent } from '../../backend/sign-in'
import { showToast } from '../../core/messages'
import { homeScreenIntent, prefetchFirstScreen } from '../../navigation/start-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { hideSoftKeyboard } from '../../platform/keyboard'
import { followTopics } from '../../platform/push-topics'
import { getString } from '../../texts/localization'
import { PlaceField } from '../../ui/fields/place-field'
import { PlaceList } from '../../ui/lists/place-list'
import { OnboardingController } from './onboarding-controller'
import { OnboardingHeader } from './onboarding-header'
import { OnboardingStep } from './onboarding-step'
import { LocationPicture } from './pictures'

const source = { screen: 'onboarding' }

/** The last step: where the trader is at home. It leads to the home screen. */
export class LocationStep extends OnboardingStep {
  protected readonly screen = 'onboarding_location_selection'
  private readonly controller = new LocationPickerController(source)
  /**
   * Taken on arrival, since submit overwrites the record's location. An empty one is reported as
   * the word 'null'.
   */
  private readonly previousLocationText = this.user.location || 'null'
  /** While the trader types, the places get the room of the header. */
  private readonly isTyping = signal(false)

  override onScreenReady() {
    sendGlobalEvent('app_location_screen', 'PAGE_LOAD', source)
    void this.controller.places.getNearbyLocation()
    // The home screen comes next, so its code is fetched while the trader is still choosing.
    prefetchFirstScreen('home')
  }

  override onBackPressedManual() {
    this.goBackTo('commodities')
  }

  /**
   * Serves both focus events: 'focusin' sets the flag, 'focusout' clears it. Unlike focus and blur
   * these two bubble, so the wrapper hears them from the field inside.
   */
  private readonly onFocus = ({ type }: FocusEvent) => {
    this.isTyping.value = type === 'focusin'
  }

  /** Whoever has deleted the whole text is back where he began. */
  private readonly onTyped = () => {
    if (this.controller.searchText.peek() === '') void hideSoftKeyboard()
  }

  private readonly submit = async () => {
    const place = this.controller.selectedLocation.peek()
    if (!place) return
    // Sent before the save, so an attempt that then fails is reported as well.
    this.controller.sendSubmitEvents(place, this.previousLocationText)
    // Place and address text are set together, so the form can't send the district of one place
    // with the name of another.
    OnboardingController.edit({ district: place, location: getDisplayAddress(place) })
    const user = await this.save.run()
    if (!user) return
    // A save can succeed and still leave the user unregistered. He then gets a message and stays
    // on this step, without the registration event.
    if (!user.isRegistered) return showToast(getString('someWentWrong'))
    sendGlobalEvent('app_registration_complete', 'BACKEND')
    sendUserLoginProfileEvent(user, user.username)
    // Clears the pages below, so that going back from home doesn't lead into the finished
    // onboarding.
    homeScreenIntent({ clearAllBackStack: true })
    followTopics()
  }

  /**
   * The header folds by moving its grid row from 1fr to 0fr, which can be animated without knowing
   * its height. The inner box hides the overflow, or the picture would spill over the field.
   */
  override getStep() {
    const { controller } = this
    const { isFarmer } = this.user
    return (
      <>
        <div
          class={`grid transition-[grid-template-rows] duration-200 ${this.isTyping.value ? 'grid-rows-[0fr]' : 'grid-rows-[1fr]'}`}
        >
          <div class="overflow-hidden">
            <OnboardingHeader
              picture={<LocationPicture />}
              title={getString(isFarmer ? 'selectYourLocation' : 'selectBusinessLocation')}
            />
          </div>
        </div>
        <div
          class="sticky top-0 z-1 bg-white px-4 pt-2 pb-1"
          onFocusIn={this.onFocus}
          onFocusOut={this.onFocus}
          onInput={this.onTyped}
        >
          <PlaceField controller={controller} hint={getString(isFarmer ? 'my_location' : 'searchBusinessLocation')} />
        </div>
        <PlaceList
          places={controller.places}
          chosen={controller.selectedLocation.value}
          onTap={controller.setLocation}
        />
      </>
    )
  }

  override getBottomBar() {
    // Enabled by the same condition that submit checks again for itself.
    return this.continueButton(this.submit, this.controller.selectedLocation.value !== undefined)
  }
}
