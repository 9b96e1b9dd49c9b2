import { type Signal, signal } from '@preact/signals'
import { Component, type ComponentChildren } from 'preact'
import { type FieldRules, getFieldError, getNumber, getPlainText } from './field-rules'
import { TextField, type TextFieldProps } from './text-field'
import { withSuffix } from './text-formatters'

interface Props extends Omit<TextFieldProps, 'error'>, FieldRules {
  /** The unit that stays behind the number, such as "%". */
  suffixText?: string | undefined
  /** Stands at the end instead of `suffixIcon` while something is wrong. */
  errorSuffixIcon?: ComponentChildren
  /** What is wrong now. A screen that also checks on its own, say when it is sent, brings it and writes into it. */
  error?: Signal<string | undefined> | undefined
  /** Says at once what is wrong with the text that stands there when the field comes. */
  isCheckedAtOnce?: boolean | undefined
  onNumberChanged?: ((value: number) => void) | undefined
  onIntChanged?: ((value: number) => void) | undefined
}

/** A field that checks its own text with every change and says what is wrong. */
export class TextFieldError extends Component<Props> {
  private readonly ownError = signal(
    this.props.isCheckedAtOnce
      ? getFieldError(getPlainText(this.props.controller.peek(), this.props.suffixText), this.props)
      : undefined,
  )

  private get error() {
    return this.props.error ?? this.ownError
  }

  private readonly change = (text: string) => {
    const { suffixText, onNumberChanged, onIntChanged, onChanged } = this.props
    const plainText = getPlainText(text, suffixText)
    const value = getNumber(plainText)
    onNumberChanged?.(value)
    onIntChanged?.(Math.trunc(value))
    onChanged?.(text)
    this.error.value = getFieldError(plainText, this.props)
  }

  override render({ suffixText, inputFormatters = [], suffixIcon, errorSuffixIcon, error: _, ...props }: Props) {
    const error = this.error.value
    return (
      <TextField
        {...props}
        inputFormatters={suffixText ? [...inputFormatters, withSuffix(suffixText)] : inputFormatters}
        suffixIcon={error ? errorSuffixIcon : suffixIcon}
        error={error}
        onChanged={this.change}
      />
    )
  }
}
