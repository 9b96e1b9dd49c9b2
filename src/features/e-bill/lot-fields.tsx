import type { ComponentChildren } from 'preact'
import { getString } from '../../texts/localization'
import { TextFieldError } from '../../ui/fields/text-field-error'
import { digitsOnly } from '../../ui/fields/text-formatters'
import { decimalFormatters } from './decimal-formatters'
import type { LotFieldName, LotForm } from './lot-form'
import { UnitChips } from './unit-chips'

interface Props {
  form: LotForm
  isTentative: boolean
  /** Lets a tour point at a field. */
  frame?: (name: LotFieldName, field: ComponentChildren) => ComponentChildren
}

const wholeNumber = { inputMode: 'numeric', inputFormatters: [digitsOnly] } as const

/** The fields of one lot, wherever it is entered or corrected. */
export const LotFields = ({ form, isTentative, frame = (_, field) => field }: Props) => {
  const { texts, errors, config, weightUnit, priceUnit, getError } = form
  return (
    <div class="flex flex-col gap-4">
      <h2 class="subTitle1_16ptMedium text-ink">{getString('specify_lot_details')}</h2>
      {frame(
        'lotName',
        <TextFieldError
          id="lot_name"
          controller={texts.lotName}
          error={errors.lotName}
          labelText={getString('lot_name')}
          autoCapitalize="words"
          enterKeyHint="next"
          maxTextLength={config.maxLotNameLength}
          maxError={getError('lotName')}
        />,
      )}
      {frame(
        'packets',
        <TextFieldError
          {...wholeNumber}
          id="number_of_packets"
          controller={texts.packets}
          error={errors.packets}
          labelText={getString('number_of_packets')}
          enterKeyHint="next"
          maxValue={config.maxPackets}
          maxError={getError('packets')}
        />,
      )}
      {frame(
        'weight',
        <>
          <TextFieldError
            {...wholeNumber}
            id="total_weight"
            controller={texts.weight}
            error={errors.weight}
            labelText={getString('total_weight')}
            enterKeyHint="next"
          />
          <UnitChips id="weight_unit" units={config.units} chosen={weightUnit} />
        </>,
      )}
      {frame(
        'rate',
        <>
          <TextFieldError
            id="rate"
            controller={texts.rate}
            error={errors.rate}
            labelText={getString(isTentative ? 'tentative_rate' : 'rate')}
            prefix="₹"
            inputMode="decimal"
            enterKeyHint="done"
            inputFormatters={decimalFormatters}
          />
          <UnitChips id="price_unit" units={config.units} chosen={priceUnit} prefix={`${getString('per')} `} />
        </>,
      )}
    </div>
  )
}
