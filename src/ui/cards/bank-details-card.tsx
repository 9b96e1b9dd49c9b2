import { Check, Landmark } from 'lucide-preact'
import type { ComponentChildren } from 'preact'
import type { BankDetails } from '../../backend/records/bank-details'
import { formatAccountNumber } from '../../core/account-numbers'
import { getString } from '../../texts/localization'
import { Pressable } from '../buttons/pressable'
import { NetworkImageView } from '../pictures/network-image-view'

interface Props {
  account: BankDetails
  /** Where one is to be picked: whether this is it. */
  isSelected?: boolean | undefined
  /** Without it the card is only there to be read. */
  onTap?: (() => unknown) | undefined
  /** What can be done with the account, at the upper right. */
  menu?: ComponentChildren
}

const size = 40

const Mark = ({ account, isSelected }: Pick<Props, 'account' | 'isSelected'>) =>
  isSelected ? (
    <span class="flex size-10 shrink-0 items-center justify-center rounded-full border-2 border-green text-green">
      <Check size={24} strokeWidth={2.5} />
    </span>
  ) : (
    <NetworkImageView
      imageUrl={account.bankLogo}
      width={size}
      height={size}
      isCircular
      placeholder={
        <span class="flex items-center justify-center bg-green-soft text-green-dark">
          <Landmark size={20} strokeWidth={1.5} />
        </span>
      }
    />
  )

/** A bank account as every list shows it, with its number masked. */
export const BankDetailsCard = ({ account, isSelected, onTap, menu }: Props) => {
  const id = `itemBankDetails${account.id}`
  const look = `flex w-full gap-4 rounded bg-white p-4 text-left shadow-sm shadow-shadow ${isSelected ? 'outline outline-green' : ''}`
  const content = (
    <>
      <Mark account={account} isSelected={isSelected} />
      <span class="flex min-w-0 flex-1 flex-col gap-1">
        <span class={`subTitle1_16ptMedium truncate text-ink ${menu ? 'pr-10' : ''}`}>
          {account.bankAccountHolderName}
        </span>
        <span class="caption12ptRegular text-ink-soft">{getString('accountNumberShort')}</span>
        <span class="subTitle2_14ptMedium text-ink">{formatAccountNumber(account.bankAccountNumber)}</span>
        <span class="caption12ptRegular text-ink-soft">
          {getString('ifscCode')} {account.bankIfscCode}
        </span>
      </span>
    </>
  )
  if (onTap)
    return (
      <Pressable id={id} isSelected={isSelected} onTap={onTap} class={look}>
        {content}
      </Pressable>
    )
  return (
    <div data-testid={id} class={`relative ${look}`}>
      {content}
      {menu && <span class="absolute top-3 right-3">{menu}</span>}
    </div>
  )
}
