import type { ComponentChildren } from 'preact'
import { useId } from 'preact/hooks'
import { getDoubt } from './edits'
import { FieldError } from './field-error'
import { getRefusal } from './refusals'
import { FieldFrame, type InputSettings, TextInput } from './text-input'

export interface TextFieldProps extends InputSettings {
  labelText: string
  error?: string | undefined
  /** Stands before the text, such as "₹", once there is one or the field is being filled in. */
  prefix?: ComponentChildren
  prefixIcon?: ComponentChildren
  suffixIcon?: ComponentChildren
  class?: string
}

const frames = {
  usual: 'border-ink-soft focus-within:border-green focus-within:ring-1 focus-within:ring-green',
  wrong: 'border-red focus-within:ring-1 focus-within:ring-red',
}

/** A field has one line: where letters are large, its own grow only as far as they fit. */
const textLook = 'subTitle1_16ptMedium tight:text-[min(1rem,6.5cqw)]'

/** In the outline, or in the field while that is empty. Large letters have lines of their own above the text. */
const labelPlace =
  'not-tight:absolute not-tight:-top-[0.5rem] not-tight:-left-1 not-tight:max-w-[calc(100%+8px)] not-tight:px-1 not-tight:group-not-focus-within:group-not-data-filled:top-1/2 not-tight:group-not-focus-within:group-not-data-filled:-translate-y-1/2 not-tight:group-not-focus-within:group-not-data-filled:text-base not-tight:group-not-focus-within:group-not-data-filled:whitespace-normal group-not-focus-within:group-not-data-filled:text-ink-soft tight:pt-3'

/**
 * An outlined field. Its label lies in it while it is empty and rises into the outline when it is filled in. A
 * read-only field is filled by the screen, mostly from what `onTap` opens.
 */
export const TextField = ({
  labelText,
  error: mistake,
  prefix,
  prefixIcon,
  suffixIcon,
  class: look = '',
  ...input
}: TextFieldProps) => {
  const isFilled = input.controller.value !== ''
  const errorId = useId()
  const error = getRefusal(input.controller) ?? getDoubt(input.inputFormatters, input.controller.value) ?? mistake
  return (
    <div class={look}>
      <FieldFrame
        class={`group relative flex items-center gap-2 rounded border bg-white px-4 ${input.isEnabled === false ? 'opacity-60' : ''} ${frames[error ? 'wrong' : 'usual']}`}
        data-filled={isFilled || undefined}
      >
        {prefixIcon}
        <span class="relative min-w-0 flex-1">
          <span
            class={`pointer-events-none block truncate bg-white text-xs transition-all duration-150 ${labelPlace} ${error ? 'text-red' : 'text-ink-soft group-focus-within:text-green-dark'}`}
            aria-hidden="true"
          >
            {labelText}
          </span>
          <span class="flex items-center">
            {prefix && (
              <span class={`hidden shrink-0 pr-2 group-focus-within:block group-data-filled:block ${textLook}`}>
                {prefix}
              </span>
            )}
            <TextInput
              {...input}
              label={labelText}
              errorId={error && errorId}
              class={`py-4 tight:pt-1 tight:pb-3 text-ink ${textLook}`}
            />
          </span>
        </span>
        {suffixIcon}
      </FieldFrame>
      <FieldError id={errorId} error={error} class="caption12ptRegular mt-1 px-4" />
    </div>
  )
}
