import type { ComponentChildren } from 'preact'
import { getRefusal } from '../../ui/fields/refusals'
import { FieldFrame, type InputSettings, TextInput } from '../../ui/fields/text-input'

interface Props extends InputSettings {
  label: string
  placeholder: string
  isInvalid?: boolean
  /** What is wrong, in words below the field. */
  error?: string | undefined
  prefix?: ComponentChildren
  suffix?: ComponentChildren
  /** How the digits stand. */
  class?: string
}

/** The one field of a sign-in screen, with large digits. */
export const LoginField = ({
  prefix,
  suffix,
  error: mistake,
  isInvalid = mistake !== undefined,
  class: look = '',
  ...input
}: Props) => {
  const refusal = getRefusal(input.controller)
  const error = refusal ?? mistake
  return (
    <>
      <FieldFrame
        class={`flex min-h-14 tight:*:text-[6cqw] items-center gap-3 tight:gap-1 rounded-lg border bg-white px-4 tight:px-2 focus-within:ring-1 ${refusal || isInvalid ? 'border-red focus-within:ring-red' : 'border-ink-faint focus-within:border-green focus-within:ring-green'}`}
      >
        {prefix}
        <TextInput
          {...input}
          isInvalid={isInvalid || refusal !== undefined}
          inputMode="numeric"
          enterKeyHint="done"
          autoFocus
          class={`h4_20ptMedium self-stretch text-ink placeholder:font-normal placeholder:text-ink-faint ${look}`}
        />
        {suffix}
      </FieldFrame>
      {error && (
        <p class="body2_14ptRegular mt-2 text-red" role="alert">
          {error}
        </p>
      )}
    </>
  )
}
