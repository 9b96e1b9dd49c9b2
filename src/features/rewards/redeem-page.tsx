/*
 * Lays out a page before a payout, with a picture on a green band above the title and contents,
 * and supplies its pair of buttons, of which one goes on and the other declines.
 */
import type { ComponentChildren } from 'preact'
import { getString } from '../../texts/localization'
import { PrimaryButton, SecondaryButton } from '../../ui/buttons/button'

interface Props {
  picture: ComponentChildren
  title: string
  children: ComponentChildren
}

/** How the pages on the way to a payout look. */
export const RedeemPage = ({ picture, title, children }: Props) => (
  <>
    <div class="flex justify-center bg-green-soft pt-10 pb-6">{picture}</div>
    <div class="flex flex-col gap-4 px-4 py-6">
      <h1 class="h3_24ptBold text-balance text-ink">{title}</h1>
      {children}
    </div>
  </>
)

interface ChoiceProps {
  id: string
  title: string
  onTap: () => unknown
  /** It pays out money. */
  isBinding?: boolean
  /**
   * Goes to the secondary button alone. What remains of the props is spread onto the primary one,
   * so a prop added here reaches that button too.
   */
  onNotNow: () => unknown
}

/** Goes on, or not now. */
export const RedeemChoice = ({ onNotNow, ...props }: ChoiceProps) => (
  <div class="flex flex-col gap-2 px-4 pt-2 pb-[max(16px,env(safe-area-inset-bottom))]">
    <PrimaryButton {...props} />
    <SecondaryButton id="btnNotNow" class="text-ink-soft" title={getString('not_now')} onTap={onNotNow} />
  </div>
)
