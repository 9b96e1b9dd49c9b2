import type { ComponentChildren } from 'preact'
import { getCityName } from '../../backend/records/district'
import { showToast } from '../../core/messages'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString, type TextKey } from '../../texts/localization'
import { ChoiceRow, ChosenPlace } from '../../ui/fields/choice-row'
import { ClearButton } from '../../ui/fields/clear-button'
import { decimalNumberUpTo } from '../../ui/fields/number-formatters'
import { TextField } from '../../ui/fields/text-field'
import { UnitChips } from '../../ui/fields/unit-chips'
import type { FileSource } from '../../ui/photos/file-choice-sheet'
import { PhotoPicker } from '../../ui/photos/photo-picker'
import { CommodityField } from './commodity-field'
import { ContactSection } from './contact-section'
import type { PostForm } from './post-form'

interface Props {
  form: PostForm
  onChoosePlace: () => unknown
  onPhotoSource: (source: FileSource) => void
}

type FormProps = Pick<Props, 'form'>

const decimal = { inputMode: 'decimal', enterKeyHint: 'next' } as const
const rateFormatters = decimalNumberUpTo(10)
const quantityFormatters = decimalNumberUpTo(6)
const unitIds = { getId: () => 'select_qty_unit', nameId: 'tv_qty_unit' }

const Section = ({ children }: { children: ComponentChildren }) => (
  <section class="border-ground border-b-8 p-4">{children}</section>
)

const OptionalHeading = ({ title, id }: { title: TextKey; id?: string }) => (
  <h2 class="subTitle1_16ptBold mb-4 text-ink" data-testid={id}>
    {getString(title).trimEnd()}
    <span class="subTitle1_16ptRegular"> {getString('optionalNonBold').trim()}</span>
  </h2>
)

const tell = (missing: TextKey | undefined) => missing && showToast(getString(missing), { isAtHead: true })

/** From how much to how much, and for which unit. */
const RateSection = ({ form }: FormProps) => {
  const { minPrice, maxPrice, rateUnit } = form.texts
  return (
    <Section>
      <OptionalHeading
        id="tv_selling_buying_rate_range"
        title={form.isSupply ? 'sellingRateRangeOptional' : 'buyingRateRangeOptional'}
      />
      <div class="flex gap-4 *:min-w-0 *:flex-1 tight:flex-col">
        <TextField
          {...decimal}
          id="et_min_amount"
          controller={minPrice}
          labelText={getString('minAmount')}
          prefix="₹"
          inputFormatters={rateFormatters}
          onChanged={form.dropRateUnit}
        />
        <TextField
          {...decimal}
          id="et_max_amount"
          controller={maxPrice}
          labelText={getString('maxAmount')}
          prefix="₹"
          inputFormatters={rateFormatters}
        />
      </div>
      <UnitChips
        units={form.config.quantityUnits}
        chosen={rateUnit.value}
        onChoose={({ id }) => tell(form.chooseRateUnit(id))}
        {...unitIds}
      />
    </Section>
  )
}

const QuantitySection = ({ form }: FormProps) => {
  const { quantity, quantityUnit } = form.texts
  return (
    <Section>
      <OptionalHeading title="weeklyTradeVolumeLabel" />
      <TextField
        {...decimal}
        enterKeyHint={Object.values(form.asksFor).includes(true) ? 'next' : 'done'}
        id="et_trade_volume"
        controller={quantity}
        labelText={getString('weeklyTradeVolume')}
        inputFormatters={quantityFormatters}
        onChanged={form.dropQuantityUnit}
      />
      <UnitChips
        units={form.config.quantityUnits}
        chosen={quantityUnit.value}
        onChoose={({ id }) => tell(form.chooseQuantityUnit(id))}
        {...unitIds}
      />
    </Section>
  )
}

const PlaceSection = ({ form, onChoosePlace }: Pick<Props, 'form' | 'onChoosePlace'>) => {
  const place = form.place.value
  const remove = () => {
    sendGlobalEvent('app_ds_feed_requirements_location_remove', 'CLICK')
    form.place.value = undefined
  }
  return (
    <div class="px-4">
      <ChoiceRow
        id="tv_select_location"
        title={getString('selectLocation')}
        action={getString(place ? 'editLocation' : 'selectLocation')}
        onTap={onChoosePlace}
      >
        {place && (
          <>
            <ClearButton id="tap_cancel_location" of={getCityName(place)} onTap={remove} />
            <ChosenPlace location={place} />
          </>
        )}
      </ChoiceRow>
    </div>
  )
}

/** All that a post says, from its commodity to whom to ask about it. */
export const PostFormView = ({ form, onChoosePlace, onPhotoSource }: Props) => (
  <fieldset disabled={form.state.value !== 'new'} class="min-w-0 disabled:opacity-60">
    <Section>
      <h2 class="subTitle1_16ptBold mb-4 text-ink">
        {getString(form.isSupply ? 'sellCommodity' : 'requestCommodity')}
      </h2>
      <div class="flex flex-col gap-5">
        <CommodityField form={form} />
        <TextField
          id="et_variety"
          controller={form.texts.variety}
          labelText={getString('varietyOptional')}
          autoCapitalize="words"
          enterKeyHint="next"
        />
      </div>
    </Section>
    {form.isSupply && (
      <div class="border-ground border-b-8 py-4">
        <PhotoPicker
          list={form.photos}
          screen="ds_feed_requirements"
          fromScreen="DS_FORM"
          sendOptionCallback={onPhotoSource}
        />
      </div>
    )}
    <RateSection form={form} />
    <QuantitySection form={form} />
    <PlaceSection form={form} onChoosePlace={onChoosePlace} />
    <ContactSection form={form} />
  </fieldset>
)
