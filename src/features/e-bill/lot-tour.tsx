import { type ComponentChildren, createRef } from 'preact'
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
  private readonly places = {
    lotName: createRef<HTMLDivElement>(),
    packets: createRef<HTMLDivElement>(),
    weight: createRef<HTMLDivElement>(),
    rate: createRef<HTMLDivElement>(),
  }

  readonly wait = (seconds: number) =>
    this.beginIn(seconds, () => {
      AppPreferences.addLotTutorialStatus = true
      this.show('lotName')
    })

  readonly giveUp = () => {
    if (this.stopWaiting()) AppPreferences.addLotTutorialStatus = true
  }

  private show(name: LotFieldName | undefined) {
    if (!name) return this.dismiss()
    this.places[name].current?.scrollIntoView({ block: 'center' })
    this.startShowCase(name)
  }

  readonly frame = (name: LotFieldName, field: ComponentChildren) => {
    const next = lotFieldNames[lotFieldNames.indexOf(name) + 1]
    return (
      <div ref={this.places[name]}>
        <Explained
          tour={this}
          name={name}
          screen="lot"
          title={getString(hints[name].title)}
          text={getString(hints[name].text)}
          isLast={!next}
          onRead={() => this.show(next)}
        >
          {field}
        </Explained>
      </div>
    )
  }
}
