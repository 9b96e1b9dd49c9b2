/*
 * Adds to the waiting tour what is particular to the fields of a lot: their texts, their order and
 * a stored flag that the tour is done with. The flag is set either when the tour begins or when it
 * is called off while still waiting.
 */
import type { ComponentChildren } from 'preact'
import { AppPreferences } from '../../core/app-preferences'
import { getString, type TextKey } from '../../texts/localization'
import { type LotFieldName, lotFieldNames } from './lot-form'
import { Explained, WaitingTour } from './tour'

const hints: Readonly<Record<LotFieldName, Record<'title' | 'text', TextKey>>> = {
  lotName: { title: 'enter_your_lot_name', text: 'name_lot' },
  packets: { title: 'add_number_of_packet', text: 'number_packets_LA' },
  weight: { title: 'add_total_weight', text: 'total_weight_lots' },
  rate: { title: 'enter_rate', text: 'total_rate_lots' },
}

/** Leads through the fields of a lot, one after the other: once for each bill, also when he needed no help. */
export class LotTour extends WaitingTour {
  readonly wait = (seconds: number) =>
    this.beginIn(seconds, () => {
      // Set at the start, so that a tour broken off halfway counts too.
      AppPreferences.addLotTutorialStatus = true
      this.startShowCase('lotName')
    })

  readonly giveUp = () => {
    if (this.stopWaiting()) AppPreferences.addLotTutorialStatus = true
  }

  readonly frame = (name: LotFieldName, field: ComponentChildren) => {
    // After the last name this is undefined, so the hint is marked as the last and reading it
    // dismisses the tour.
    const next = lotFieldNames[lotFieldNames.indexOf(name) + 1]
    return (
      <Explained
        tour={this}
        name={name}
        screen="lot"
        title={getString(hints[name].title)}
        text={getString(hints[name].text)}
        isLast={!next}
        onRead={() => (next ? this.startShowCase(next) : this.dismiss())}
      >
        {field}
      </Explained>
    )
  }
}
