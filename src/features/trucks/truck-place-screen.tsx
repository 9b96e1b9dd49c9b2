/*
 * Lets the user pick where a truck sets out or arrives, and closes with that place. The controller
 * owns the selection, the check and the nearby places; the screen draws their signals and sends
 * taps back to it. Once ready it reports the page load and lets the controller open with the place
 * it was given, if there is one. The button at the bottom follows isServed, and submitting asks
 * the controller again before the page closes.
 */
import { ArrowLeft, Phone } from 'lucide-preact'
import type { TruckPlaceProps } from '../../navigation/truck-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { BottomButton, TextButton } from '../../ui/buttons/button'
import { PlaceField } from '../../ui/fields/place-field'
import { RetryRow } from '../../ui/lists/load-state-view'
import { PlaceList } from '../../ui/lists/place-list'
import { openPhoneDialog } from '../../ui/overlays/phone-dialog'
import { ProgressRing } from '../../ui/overlays/progress-bar'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { ToolBarAction } from '../../ui/pages/tool-bar-action'
import { TruckPlaceController } from './truck-place-controller'

/**
 * Everything in the wording that depends on the side, keyed by its name. `as const` keeps the
 * values as literal types, so the compiler can check them as text keys.
 */
const texts = {
  source: {
    title: 'textSource',
    heading: 'textEnterSourceLocation',
    field: 'source_location',
    helpScreen: 'truck_source',
  },
  destination: {
    title: 'textDestination',
    heading: 'textEnterDestinationLocation',
    field: 'destination_location',
    helpScreen: 'truck_dest',
  },
} as const

/** Where a truck is to set out or to arrive. The page closes with a place to which trucks go. */
export class TruckPlaceScreen extends BaseScreen<TruckPlaceProps> {
  /**
   * Fields are set up after the base constructor has run, so this.props is already there. The side
   * is read once for the life of the screen.
   */
  private readonly controller = new TruckPlaceController(this.props)
  private readonly texts = texts[this.props.side]

  override onScreenReady() {
    // Sent before open(), which may choose a place at once and so lead to a selection event.
    sendGlobalEvent('app_location_screen', 'PAGE_LOAD', this.controller.facts)
    this.controller.open()
  }

  private readonly askForHelp = () => {
    const { helpScreen } = this.texts
    sendGlobalEvent('app_help', 'CLICK', { screen: helpScreen })
    openPhoneDialog(helpScreen)
  }

  private readonly submit = () => {
    // Undefined means that no served place is chosen, and then the page stays open. Otherwise the
    // place is handed to whoever opened it.
    const place = this.controller.submit()
    if (place) this.context?.close(place)
  }

  override getToolBar() {
    return (
      <ToolBar
        title={getString(this.texts.title)}
        leading={
          <ToolBarAction
            id="iv_back"
            label={getString('goBack')}
            icon={<ArrowLeft size={24} strokeWidth={1.5} />}
            onTap={this.performBack}
          />
        }
        actions={
          <TextButton
            id="btnContinue"
            size="medium"
            title={getString('contactUs')}
            icon={<Phone size={20} strokeWidth={1.5} />}
            onTap={this.askForHelp}
            class="shrink-0 text-white"
          />
        }
      />
    )
  }

  override getBody() {
    // `choose` can be taken off the controller and passed as a handler because it is an arrow
    // function in a field.
    const { picker, check, choose, hasPlaces } = this.controller
    // Only a clear false is a refusal; a check that is running or has failed leaves isAllowed
    // undefined. The field then shows the back end's message, and `||` falls back to the general
    // text for an empty message as well. A failed check gets a retry row instead, but only while a
    // place is selected.
    const isRefused = picker.selectedLocation.value && check.value.value?.isAllowed === false
    return (
      <>
        <h2 class="subTitle1_16ptBold px-4 pt-4 text-ink">{getString(this.texts.heading)}</h2>
        <div class="sticky top-0 z-10 bg-white px-4 pt-3 pb-1">
          <PlaceField
            controller={picker}
            hint={`${getString(this.texts.field)}*`}
            error={isRefused ? check.value.value?.message || getString('truck_booking_unavailable') : undefined}
          />
          {check.isLoading.value && <ProgressRing class="absolute top-1 right-4 size-4 border-2 text-green" />}
        </div>
        {picker.selectedLocation.value && check.failure.value && <RetryRow source={check} />}
        {hasPlaces.value && <PlaceList places={picker.places} chosen={picker.selectedLocation.value} onTap={choose} />}
      </>
    )
  }

  override getBottomBar() {
    return <BottomButton title={getString('continue')} isEnabled={this.controller.isServed.value} onTap={this.submit} />
  }
}
