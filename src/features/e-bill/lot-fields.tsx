import type { ComponentChildren } from 'preact'
import { getString } from '../../texts/localization'
import type { TextFormatter } from '../../ui/fields/edits'
import { decimalNumber, wholeNumber } from '../../ui/fields/number-formatters'
import { TextFieldError } from '../../ui/fields/text-field-error'
import { UnitChips } from '../../ui/fields/unit-chips'
import { isCutOff, type LotFieldName, type LotForm } from './lot-form'

interface Props {
  form: LotForm
  isTentative: boolean
  /** Lets a tour point at a field. */
  frame?: (name: LotFieldName, field: ComponentChildren) => ComponentChildren
}

const sayCutOff: TextFormatter = (_, edited) =>
  isCutOff(edited.text) ? { ...edited, doubt: getString('oneWholeNumber') } : edited
const wholeWeight = [...wholeNumber, sayCutOff]

const whole = { inputMode: 'numeric', inputFormatters: wholeNumber } as const

/** The fields of one lot, wherever it is entered or corrected. */
export const LotFields = ({ form, isTentative, frame = (_, field) => field }: Props) => {
  const { texts, errors, config, weightUnit, priceUnit, choose, getError } = form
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
          {...whole}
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
            {...whole}
            inputFormatters={wholeWeight}
            id="total_weight"
            controller={texts.weight}
            error={errors.weight}
            labelText={getString('total_weight')}
            enterKeyHint="next"
          />
          <UnitChips
            units={config.units}
            chosen={weightUnit.value.id}
            onChoose={(unit) => choose('weightUnit', unit)}
            getId={({ id }) => `weight_unit_${id}`}
          />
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
            inputFormatters={decimalNumber}
          />
          <UnitChips
            units={config.units}
            chosen={priceUnit.value.id}
            onChoose={(unit) => choose('priceUnit', unit)}
            prefix={`${getString('per')} `}
            getId={({ id }) => `price_unit_${id}`}
          />
        </>,
      )}
    </div>
  )
}
