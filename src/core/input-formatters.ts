export const CustomTextFormatter = {
  /** Groups the digits of an amount that is being typed by threes: 1,234,567. Shown amounts have Indian grouping. */
  amountFormatter: (digits: string | null | undefined) => (digits ?? '').replace(/\B(?=(...)+$)/g, ','),
}
