/*
 * Draws the rows of labels and values on the payment cards. Facts is the dl that the dt and dd of
 * each Fact need around them, while BankAccountItem stacks its value under a ready-made title and
 * stands on its own. Only BankAccountItem can offer a copy button, which passes its value to the
 * clipboard and tells the result in a toast.
 */
import type { ComponentChildren } from 'preact'
import { showToast } from '../../core/messages'
import { copyToClipBoard } from '../../platform/clipboard'
import { getString, type TextKey } from '../../texts/localization'
import { Pressable } from '../../ui/buttons/pressable'

/** Labels at the left, their values at the right. */
export const Facts = ({ children }: { children: ComponentChildren }) => (
  <dl class="flex flex-col gap-4 px-4 pb-4">{children}</dl>
)

interface FactProps {
  label: TextKey
  value: string
  id?: string
  /** The value's colour. */
  class?: string
}

/**
 * The colour class replaces the default rather than joining it, so 'text-red' leaves no 'text-ink'
 * behind. The prop is renamed because class is a reserved word and cannot be a variable.
 */
export const Fact = ({ label, value, id, class: color = 'text-ink' }: FactProps) => (
  <div class="flex items-baseline justify-between gap-4">
    <dt class="body2_14ptRegular text-ink-soft">{getString(label)}</dt>
    <dd class={`subTitle2_14ptBold min-w-0 text-right wrap-anywhere ${color}`} data-testid={id}>
      {value}
    </dd>
  </div>
)

async function copy(text: string) {
  // The toast waits for the answer, since the same tap can end in either message.
  const isCopied = await copyToClipBoard(text)
  showToast(getString(isCopied ? 'paymentDetailsTxtUTR_NumberCopied' : 'someWentWrong'))
}

interface BankAccountItemProps {
  title: string
  value: string
  canBeCopied?: boolean
}

/** Something that the bank tells of a payment, under its title. */
export const BankAccountItem = ({ title, value, canBeCopied }: BankAccountItemProps) => (
  <div class="px-4">
    <p class="caption12ptRegular text-ink-soft">{title}</p>
    <div class="mt-1 flex items-center justify-between gap-4">
      <p class="subTitle2_14ptBold min-w-0 wrap-anywhere text-ink">{value}</p>
      {canBeCopied && (
        <Pressable id="btnCopyUtr" onTap={() => copy(value)} class="subTitle2_14ptBold shrink-0 text-berry">
          {getString('paymentDetailsTxtCopy').toUpperCase()}
        </Pressable>
      )}
    </div>
  </div>
)
