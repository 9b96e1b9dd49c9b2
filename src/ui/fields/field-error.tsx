interface Props {
  /** By it the field points here, so that this is read out whenever he comes back to the field. */
  id: string
  error: string | undefined
  class?: string
}

/** What is wrong with a field, in words below it. */
export const FieldError = ({ id, error, class: look = 'caption12ptRegular mt-1' }: Props) =>
  error ? (
    <p id={id} class={`text-red ${look}`} role="alert">
      {error}
    </p>
  ) : null
