import type { Signal } from '@preact/signals'
import { isValidMobile } from '../../backend/login-flow-repository'
import { getString } from '../../texts/localization'
import { IndianFlag } from '../pictures/indian-flag'
import { ClearButton } from './clear-button'
import { atMost, digitsOnly } from './text-formatters'
import { FieldFrame, TextInput } from './text-input'

const digits = 10
const formatters = [digitsOnly, atMost(digits)]

interface Props {
  /** The ten digits without the country's code. */
  controller: Signal<string>
  autoFocus?: boolean
  class?: string
}

/** An Indian mobile number: typed, not pasted. It says so when the digits can't be one. */
export const MobileNumberField = ({ controller, autoFocus, class: look = '' }: Props) => {
  const isWrong = controller.value.length === digits && !isValidMobile(controller.value)
  return (
    <div class={look}>
      <FieldFrame
        class={`flex items-center gap-2 border-b-2 ${isWrong ? 'border-red' : 'border-green-dark'}`}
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
          isInvalid={isWrong}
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
      {isWrong && (
        <p class="caption12ptRegular mt-1 text-red" role="alert">
          {getString('wrongMobileNumber')}
        </p>
      )}
    </div>
  )
}
