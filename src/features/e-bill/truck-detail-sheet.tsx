/*
 * Opens a sheet with one text field and resolves to what was confirmed. An empty string and
 * undefined mean different things to the caller: the first is a confirmed empty field, the second
 * a sheet closed without an answer.
 */
import { signal } from '@preact/signals'
import { getString } from '../../texts/localization'
import { PrimaryButton } from '../../ui/buttons/button'
import { TextField } from '../../ui/fields/text-field'
import { atMost } from '../../ui/fields/text-formatters'
import { BaseSheet } from '../../ui/overlays/base-sheet'
import { openSheet } from '../../ui/overlays/open-overlay'

/**
 * Made once outside the class, so that each render passes the same array.
 */
const formatters = [atMost(20)]

/** Takes the number of the truck that carries the goods; an empty one takes it off the bill. */
class TruckDetailSheet extends BaseSheet<{ truckDetail: string }> {
  /**
   * A working copy of the text: typing changes only this signal, and the caller learns of it when
   * confirm closes the sheet with its value.
   */
  private readonly text = signal(this.props.truckDetail)

  override getTitle() {
    return getString('truck_details')
  }

  override getHeaderDecoration() {
    return 'bg-ground'
  }

  override getBody() {
    return (
      <div class="flex flex-col gap-6 px-4 py-6">
        <TextField
          id="truckNo"
          controller={this.text}
          labelText={getString('truckNo')}
          autoCapitalize="characters"
          enterKeyHint="done"
          inputFormatters={formatters}
          autoFocus
        />
        <PrimaryButton id="confirm" title={getString('confirm')} onTap={() => this.context?.close(this.text.peek())} />
      </div>
    )
  }
}

/** Nothing when he closes it without confirming. */
export const askForTruck = (truckDetail: string) =>
  openSheet<string>(<TruckDetailSheet truckDetail={truckDetail} />).closed
