/*
 * Lets a place be chosen from a list or by a search and hands it back to whoever opened the
 * screen. One controller holds the search, the places and the selection, and both the field and
 * the list work on it. Tapping a row only stores the place through choose; the bottom button runs
 * submit, which closes the screen with it. Opened from payments, the screen also reports the
 * location type and each selection.
 */
import { ArrowLeft } from 'lucide-preact'
import { LocationPickerController } from '../../backend/places/location-picker-controller'
import type { LocationModel } from '../../backend/records/location-model'
import { searchDistricts } from '../../backend/rest-client/places'
import type { LocationPickerInputs } from '../../navigation/place-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { BottomButton } from '../../ui/buttons/button'
import { PlaceField } from '../../ui/fields/place-field'
import { PlaceList } from '../../ui/lists/place-list'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { ToolBarAction } from '../../ui/pages/tool-bar-action'

/** Lets a trader pick a place near him or by its name. The page closes with the choice. */
export class LocationPicker extends BaseScreen<LocationPickerInputs> {
  /**
   * Without a filter the second argument is undefined and the controller gets no search of its
   * own. With one, the search is narrowed by the filter's isGlobal and role.
   */
  private readonly controller = new LocationPickerController(
    { screen: this.props.sourceScreen },
    this.props.filter && ((text) => searchDistricts(text, this.props.filter!.isGlobal, this.props.filter!.role)),
  )

  override onScreenReady() {
    const { sourceScreen, locationType } = this.props
    // Spreading false adds nothing, so other source screens send no location_type at all.
    sendGlobalEvent('app_location_screen', 'PAGE_LOAD', {
      screen: sourceScreen,
      ...(sourceScreen === 'payments' && { location_type: locationType }),
    })
    // Not awaited: the trader can already type while the nearby places are looked up.
    void this.controller.places.getNearbyLocation()
  }

  /**
   * The place is stored before the source is checked, because the selection matters to every
   * caller and the event only to payments. Without a previous location its city and state are sent
   * as the text 'null'.
   */
  private readonly choose = (place: LocationModel) => {
    this.controller.setLocation(place)
    const { sourceScreen, locationType, previousLocation } = this.props
    if (sourceScreen !== 'payments') return
    sendGlobalEvent('app_location_select', 'CLICK', {
      screen: sourceScreen,
      location_type: locationType,
      type: this.controller.type,
      prev_city: previousLocation?.cityName.default_lang ?? 'null',
      prev_state: previousLocation?.stateName.default_lang ?? 'null',
      new_city: place.cityName.default_lang,
      new_state: place.stateName.default_lang,
    })
  }

  /**
   * Closing with the location is what delivers the result. With nothing selected the screen stays
   * open, and the events go out before it closes.
   */
  private readonly submit = () => {
    const location = this.controller.selectedLocation.peek()
    if (!location) return
    this.controller.sendSubmitEvents(location, this.props.previousLocationText)
    this.context?.close(location)
  }

  override getPageName() {
    return getString('selectLocation')
  }

  override getToolBar() {
    return (
      <ToolBar
        color="white"
        hasShadow={false}
        leading={
          <ToolBarAction
            icon={<ArrowLeft size={24} strokeWidth={1.5} />}
            label={getString('goBack')}
            id="btn_back"
            onTap={this.performBack}
          />
        }
      />
    )
  }

  /**
   * Reading the selection through value, not peek, lets a new choice redraw the list with its row
   * marked.
   */
  override getBody() {
    const { controller } = this
    return (
      <>
        <div class="sticky top-0 z-10 bg-white px-4 pt-2 pb-1">
          <PlaceField controller={controller} hint={getString('searchBusinessLocation')} id="etLocationSearch" />
        </div>
        <PlaceList
          places={controller.places}
          chosen={controller.selectedLocation.value}
          rowId={({ districtId }) => `locationselect${districtId}`}
          onTap={this.choose}
        />
      </>
    )
  }

  override getBottomBar() {
    return (
      <BottomButton
        id="btnChooseLocation"
        title={getString('continue')}
        isEnabled={this.controller.selectedLocation.value !== undefined}
        onTap={this.submit}
      />
    )
  }
}
