import type { Signal } from '@preact/signals'
import { getString } from '../../texts/localization'
import { IndianFlag } from '../pictures/indian-flag'
import { ClearButton } from './clear-button'
import { atMost, digitsOnly } from './text-formatters'
import { FieldFrame, TextInput } from './text-input'

const formatters = [digitsOnly, atMost(10)]

interface Props {
  /** The ten digits without the country's code. */
  controller: Signal<string>
  autoFocus?: boolean
  class?: string
}

/** An Indian mobile number: typed, not pasted. */
export const MobileNumberField = ({ controller, autoFocus, class: look = '' }: Props) => (
  <FieldFrame
    class={`flex items-center gap-2 border-green-dark border-b-2 ${look}`}
    onPaste={(event) => event.preventDefault()}
  >
    <IndianFlag />
    <span class="subTitle1_16ptMedium py-4 text-ink">+91</span>
    <TextInput
      controller={controller}
      label={getString('mobile_number')}
      placeholder={getString('mobile_number')}
      id="phone_text"
      inputMode="numeric"
      autoFocus={autoFocus}
      inputFormatters={formatters}
      class="subTitle1_16ptMedium py-4 text-ink placeholder:font-normal placeholder:text-ink-faint"
    />
    {controller.value && (
      <ClearButton
        onTap={() => {
          controller.value = ''
        }}
      />
    )}
  </FieldFrame>
)
