/*
 * Shows a mobile number behind a fixed +91, with its text in the caller's signal, which the clear
 * button empties. The formatter strips a country's code that is typed or pasted along. An error
 * below the field comes either from a refused edit or from a finished number that fails the check.
 */
import type { Signal } from '@preact/signals'
import { useId } from 'preact/hooks'
import { isValidMobile } from '../../backend/login-flow-repository'
import { getString } from '../../texts/localization'
import { IndianFlag } from '../pictures/indian-flag'
import { ClearButton } from './clear-button'
import { mobileNumber } from './digit-formatters'
import { FieldError } from './field-error'
import { getRefusal } from './refusals'
import { FieldFrame, TextInput } from './text-input'

const formatters = [mobileNumber]

interface Props {
  /** The ten digits without the country's code. */
  controller: Signal<string>
  autoFocus?: boolean
  class?: string
}

/** An Indian mobile number. It says so when the digits can't be one. */
export const MobileNumberField = ({ controller, autoFocus, class: look = '' }: Props) => {
  // Links the input to the message. It is handed over only while there is an error, because the
  // paragraph with this id exists only then.
  const errorId = useId()
  // Below ten characters the number may still be growing, so nothing is said yet.
  const isWrong = controller.value.length >= 10 && !isValidMobile(controller.value)
  // A refusal goes first, since it explains the edit just tried.
  const error = getRefusal(controller) ?? (isWrong ? getString('wrongMobileNumber') : undefined)
  return (
    <div class={look}>
      <FieldFrame class={`flex items-center gap-2 border-b-2 ${error ? 'border-red' : 'border-green-dark'}`}>
        <IndianFlag />
        <span class="subTitle1_16ptMedium py-4 text-ink">+91</span>
        <TextInput
          controller={controller}
          label={getString('mobile_number')}
          placeholder={getString('mobile_number')}
          id="phone_text"
          inputMode="numeric"
          autoFocus={autoFocus}
          errorId={error && errorId}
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
      <FieldError id={errorId} error={error} />
    </div>
  )
}
