/*
 * Fits the general login field to a mobile number, with the country prefix, a digit formatter and
 * a button to empty it. The text lives in the caller's signal.
 */
import type { Signal } from '@preact/signals'
import { getString } from '../../texts/localization'
import { ClearButton } from '../../ui/fields/clear-button'
import { mobileNumber } from '../../ui/fields/digit-formatters'
import { IndianFlag } from '../../ui/pictures/indian-flag'
import { LoginField } from './login-field'

/**
 * Created once, so every rendering passes the same array.
 */
const formatters = [mobileNumber]

interface Props {
  controller: Signal<string>
  id: string
  autoComplete?: string
  error: string | undefined
  /** Also when he empties the field. */
  onChanged: () => void
  onSubmitted: () => void
}

/** Takes the ten digits of a mobile number. */
export const LoginNumberField = (props: Props) => {
  const { controller, onChanged } = props
  // Setting the signal is not typing, so the change is reported by hand; otherwise the login
  // screen would keep the link of the removed number.
  const clear = () => {
    controller.value = ''
    onChanged()
  }
  return (
    <LoginField
      {...props}
      label={getString('hintTextMobile')}
      placeholder={getString('hintTextMobile')}
      inputFormatters={formatters}
      prefix={
        <span class="h4_20ptMedium flex shrink-0 items-center gap-2 text-ink">
          <IndianFlag />
          +91 -
        </span>
      }
      suffix={controller.value && <ClearButton onTap={clear} />}
    />
  )
}
