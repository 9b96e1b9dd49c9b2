import type { ComponentChildren } from 'preact'
import { useId } from 'preact/hooks'
import { FieldError } from '../../ui/fields/field-error'
import { getRefusal } from '../../ui/fields/refusals'
import { FieldFrame, type InputSettings, TextInput } from '../../ui/fields/text-input'

interface Props extends InputSettings {
  label: string
  placeholder: string
  /** What is wrong, in words below the field. */
  error?: string | undefined
  /** Where the screen itself says what is wrong. */
  errorId?: string | undefined
  prefix?: ComponentChildren
  suffix?: ComponentChildren
  /** How the digits stand. */
  class?: string
}

/** The one field of a sign-in screen, with large digits. */
export const LoginField = ({ prefix, suffix, error: mistake, errorId: otherId, class: look = '', ...input }: Props) => {
  const ownId = useId()
  const error = getRefusal(input.controller) ?? mistake
  const errorId = error ? ownId : otherId
  return (
    <>
      <FieldFrame
        class={`flex min-h-14 tight:*:text-[6cqw] items-center gap-3 tight:gap-1 rounded-lg border bg-white px-4 tight:px-2 focus-within:ring-1 ${errorId ? 'border-red focus-within:ring-red' : 'border-ink-faint focus-within:border-green focus-within:ring-green'}`}
      >
        {prefix}
        <TextInput
          {...input}
          errorId={errorId}
          inputMode="numeric"
          enterKeyHint="done"
          autoFocus
          class={`h4_20ptMedium self-stretch text-ink placeholder:font-normal placeholder:text-ink-faint ${look}`}
        />
        {suffix}
      </FieldFrame>
      <FieldError id={ownId} error={error} class="body2_14ptRegular mt-2" />
    </>
  )
}
