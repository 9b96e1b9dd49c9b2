/*
 * Draws the two ways to pay as cards and passes a choice on to the controller, which owns all the
 * state. The look of a card and whether it can be tapped are worked out separately: the look from
 * the choice and the credit check, the tap also from whether a change is still offered. A new
 * answer or choice in the controller's signals draws the section again.
 */
import { Circle, CircleAlert, CircleCheck } from 'lucide-preact'
import type { ComponentChildren } from 'preact'
import { AppPreferences } from '../../core/app-preferences'
import { getFormattedAmountWithRupeeSymbol } from '../../core/money'
import { getString, type TextKey } from '../../texts/localization'
import { Pressable } from '../../ui/buttons/pressable'
import type { LiveController, WayToPay } from './live-controller'

/**
 * A refused way differs from an offered one by its sign alone; the border is the same faint one.
 */
const looks = {
  chosen: { Icon: CircleCheck, sign: 'fill-green text-white', border: 'border-green' },
  offered: { Icon: Circle, sign: 'text-ink-faint', border: 'border-ink-faint' },
  restricted: { Icon: CircleAlert, sign: 'fill-red text-white', border: 'border-ink-faint' },
}

interface CardProps {
  way: WayToPay
  title: TextKey
  look: keyof typeof looks
  /** Without it the card can't be chosen. */
  onTap: (() => unknown) | undefined
  children: ComponentChildren
}

/**
 * A missing `onTap` is also what disables the card, so it can't look enabled and do nothing.
 */
const PaymentCard = ({ way, title, look, onTap, children }: CardProps) => {
  const { Icon, sign, border } = looks[look]
  return (
    <Pressable
      id={`pay_${way}`}
      onTap={onTap}
      isEnabled={onTap !== undefined}
      isSelected={look === 'chosen'}
      class={`flex w-full items-start gap-3 rounded-lg border bg-white px-4 py-3 text-left ${border}`}
    >
      <Icon size={25} strokeWidth={1.5} class={`shrink-0 ${sign}`} />
      <span class="flex min-w-0 flex-1 flex-col gap-0.5">
        <span class="h4_20ptRegular text-ink">{getString(title)}</span>
        {children}
      </span>
    </Pressable>
  )
}

/** Online or by credit. How much credit there is for this payment, only the back end knows. */
export const WayToPaySection = ({ controller }: { controller: LiveController }) => {
  // `chooseCredit` is called without the controller in front of it, so it has to stay a function
  // that doesn't depend on how it is called.
  const { way, credit, creditCheck, offersChange, chooseCredit } = controller
  const chosen = way.value
  const check = credit.value
  // Compared with false because there is no check before an answer came, and no answer isn't a
  // refusal. A refused card can't be tapped, yet if credit was already chosen it keeps the chosen
  // look. Its texts don't exclude each other: a refusal with 500 left shows both the amount and
  // the reason, one with 0 left only the reason. After a failed check the card can still be tapped
  // as long as a change is offered.
  const isRefused = check?.isAllowed === false
  // Online needs no check, so the signal is set directly, while credit goes through the
  // controller.
  const chooseOnline = () => {
    way.value = 'online'
  }
  return (
    <section class="flex flex-col gap-2 px-4 pt-3 pb-4">
      <h2 class="caption12ptRegular text-ink-soft">{getString('modeOfPayment')}</h2>
      <PaymentCard
        way="online"
        title="online_payment"
        look={chosen === 'online' ? 'chosen' : 'offered'}
        onTap={offersChange.value ? chooseOnline : undefined}
      >
        {AppPreferences.cbIsEligibleOnline && (
          <span class="body2_14ptMedium text-green-dark">{getString('cashbackAvailable')}</span>
        )}
      </PaymentCard>
      <PaymentCard
        way="credit"
        title="zorviCredit"
        look={chosen === 'credit' ? 'chosen' : isRefused ? 'restricted' : 'offered'}
        onTap={offersChange.value && !isRefused ? chooseCredit : undefined}
      >
        {check && check.creditLeft > 0 && (
          <span class="body2_14ptRegular text-ink-soft">
            {getString('availableCredit')}: {getFormattedAmountWithRupeeSymbol(check.creditLeft)}
          </span>
        )}
        {isRefused && <span class="body2_14ptRegular text-red">{check.reason}</span>}
        {creditCheck.value?.failure.value && (
          <span class="body2_14ptMedium text-green-dark">{getString('try_again')}</span>
        )}
      </PaymentCard>
    </section>
  )
}
