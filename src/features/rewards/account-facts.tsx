/*
 * Lists the holder, number and IFSC code of a bank account as pairs of label and value.
 */
import { getString } from '../../texts/localization'

interface Props {
  holderName: string
  accountNumber: string
  ifscCode: string
}

/** The bank account to which a reward goes. */
export const AccountFacts = ({ holderName, accountNumber, ifscCode }: Props) => {
  // The order here is the order on the screen. Each label serves as text key and as list key, so
  // no two may be equal.
  const facts = [
    ['account_holder', holderName],
    ['account_no', accountNumber],
    ['ifsc_code', ifscCode],
  ] as const
  return (
    <dl class="body2_14ptRegular flex flex-col gap-2 text-ink-soft">
      {facts.map(([label, value]) => (
        <div key={label} class="flex justify-between gap-4">
          <dt>{getString(label)}</dt>
          <dd class="body2_14ptMedium min-w-0 text-right wrap-anywhere text-ink">{value}</dd>
        </div>
      ))}
    </dl>
  )
}
