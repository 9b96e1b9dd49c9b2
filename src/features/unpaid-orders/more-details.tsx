/*
 * Shows the two places and the date of an order, folded behind a heading until the user opens
 * them. The values live in the controller's signals, and only the folding is local state. Picking
 * a place goes through the location picker and back into the controller, while the date field is
 * given the controller's date directly. Each action also sends an event.
 */
import { CirclePlus, Pencil } from 'lucide-preact'
import { Component } from 'preact'
import { getAddressInBrackets } from '../../backend/records/district'
import { locationPickerIntent } from '../../navigation/place-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString, type TextKey } from '../../texts/localization'
import { Pressable } from '../../ui/buttons/pressable'
import { RouteMarker } from '../../ui/cards/route-marker'
import { TextWithIcon } from '../../ui/cards/text-with-icon'
import { DateField } from '../../ui/fields/date-field'
import { TimelineView } from '../../ui/lists/timeline-view'
import type { NewOrderPaymentController, PlaceName } from './new-order-payment-controller'
import { getWording } from './payment-wording'

interface Props {
  controller: NewOrderPaymentController
}

/**
 * `satisfies` makes the compiler demand an entry for each place name and a real text key for each
 * value, while `as const` keeps the literals that getString needs.
 */
const labels = {
  source: { place: 'sourceLocation', add: 'add_source_location' },
  destination: { place: 'destinationLocation', add: 'add_destination_location' },
} as const satisfies Record<PlaceName, Record<string, TextKey>>

const link = 'subTitle2_14ptMedium gap-2 text-berry'

/** From where the goods come, where they go, and when. It all has a value already, and lies folded until it is wanted. */
export class MoreDetails extends Component<Props, { isOpen: boolean }> {
  /**
   * Goes from false to true only; once opened, the section stays open for as long as it is
   * mounted.
   */
  override state = { isOpen: false }

  private readonly open = () => {
    sendGlobalEvent('app_add_payment_add_details', 'CLICK')
    this.setState({ isOpen: true })
  }

  private readonly pickPlace = async (name: PlaceName) => {
    const { controller } = this.props
    // Peeked at, as a handler needs the value of the moment and no subscription. It is read before
    // the picker opens, so it is the old place that the event and the picker get.
    const previousLocation = controller.places.peek()[name]
    sendGlobalEvent('app_location', 'CLICK', {
      screen: 'payments',
      location_type: name,
      edit: previousLocation ? 'yes' : 'no',
    })
    const place = await locationPickerIntent({
      sourceScreen: 'payments',
      locationType: name,
      previousLocation,
      previousLocationText: previousLocation ? getAddressInBrackets(previousLocation) : '',
    })
    // If the picker ends without a place, the earlier one is kept.
    if (place) controller.choosePlace(name, place)
  }

  /**
   * Called by the div around the date field, which hears change events as they bubble up. It only
   * reports; the new date does not pass through here. The role 'ca' reports an arrival, any other
   * a dispatch.
   */
  private readonly tellDate = () =>
    sendGlobalEvent('app_add_payment_date', 'CLICK', {
      type: this.props.controller.role === 'ca' ? 'arrival' : 'dispatch',
      edit: 'yes',
    })

  private place(name: PlaceName) {
    // Read through .value during render, so a newly chosen place redraws the row. Whether there is
    // a place settles the icon, the address and the wording of the link together: a pencil with
    // "change", or a plus with the text for adding.
    const place = this.props.controller.places.value[name]
    const Icon = place ? Pencil : CirclePlus
    return (
      <TimelineView
        type={name === 'source' ? 'TOP' : 'BOTTOM'}
        icon={<RouteMarker isSource={name === 'source'} />}
        header={getString(labels[name].place)}
        text={
          <>
            <span class="block" data-testid={`tv_${name}_location_value`}>
              {place && getAddressInBrackets(place)}
            </span>
            <Pressable id={`iw_change_${name}_location`} onTap={() => this.pickPlace(name)} class="py-1 text-left">
              <TextWithIcon
                title={getString(place ? 'change' : labels[name].add)}
                icon={<Icon size={16} strokeWidth={1.5} class="shrink-0" />}
                class={link}
              />
            </Pressable>
          </>
        }
      />
    )
  }

  override render({ controller }: Props, { isOpen }: { isOpen: boolean }) {
    // Built once for both forms, so folded and open show the same heading.
    const heading = <h2 class="subTitle1_16ptMedium text-ink">{getString('additional_details')}</h2>
    if (!isOpen)
      return (
        <section class="flex items-center justify-between gap-4 bg-white px-4 py-2">
          {heading}
          <Pressable id="iw_additional_detail" onTap={this.open} class="shrink-0 py-2">
            <TextWithIcon
              title={getString('add_details')}
              icon={<CirclePlus size={16} strokeWidth={1.5} class="shrink-0" />}
              class={link}
            />
          </Pressable>
        </section>
      )
    // The source comes first because its row is drawn as the top end of the timeline and the
    // destination as the bottom end.
    return (
      <section class="bg-white py-4">
        <div class="px-4">
          {heading}
          <h3 class="body2_14ptMedium mt-4 mb-3 text-ink">{getString('location_details_optional')}</h3>
        </div>
        {this.place('source')}
        {this.place('destination')}
        <div class="mt-5 border-t border-dashed border-line-strong px-4 pt-4">
          <h3 class="body2_14ptMedium mb-4 text-ink">{getWording('date')}</h3>
          <div onChange={this.tellDate}>
            <DateField id="etDate" labelText={getString('date')} date={controller.date} />
          </div>
        </div>
      </section>
    )
  }
}
