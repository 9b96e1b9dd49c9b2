import { signal } from '@preact/signals'
import type { EZorviDynamicDataModel } from '../../backend/e-bill/e-zorvi-dynamic-data-model'
import { withDecimal } from '../../core/money'
import { hideSoftKeyboard } from '../../platform/keyboard'
import { getString } from '../../texts/localization'
import { PrimaryButton } from '../../ui/buttons/button'
import { getNumber, getPlainText, isEmptyOrNumber } from '../../ui/fields/field-rules'
import { BaseSheet } from '../../ui/overlays/base-sheet'
import { openSheet } from '../../ui/overlays/open-overlay'
import { PercentField } from './percent-field'

interface Props {
  config: EZorviDynamicDataModel
  percent: number
}

/** Asks a buyer for his commission before anything else. */
class CommissionSheet extends BaseSheet<Props> {
  private readonly text = signal(`${withDecimal(this.props.percent)}%`)

  override getTitle() {
    return getString('commission')
  }

  override getHeaderDecoration() {
    return 'bg-ground'
  }

  private readonly confirm = async () => {
    await hideSoftKeyboard()
    this.context?.close(getNumber(getPlainText(this.text.peek(), '%')))
  }

  override getBody() {
    const { config } = this.props
    const percent = getPlainText(this.text.value, '%')
    return (
      <div class="flex flex-col gap-11 px-4 pt-6 pb-4">
        <PercentField controller={this.text} config={config} suffixText="%" enterKeyHint="done" />
        <PrimaryButton
          id="confirm"
          title={getString('confirm')}
          isEnabled={isEmptyOrNumber(percent) && getNumber(percent) <= config.maxCommissionPercent}
          onTap={this.confirm}
        />
      </div>
    )
  }
}

/** The percentage; nothing when he closes the sheet without confirming. */
export const askForCommission = (props: Props) => openSheet<number>(<CommissionSheet {...props} />).closed
