import type { ComponentChildren } from 'preact'
import { decimal, inside, recordReader, text, unlessEmpty } from '../../../backend/records/fields'
import { getString } from '../../../texts/localization'
import { PrimaryButton } from '../../../ui/buttons/button'
import { LinearPercentIndicator } from '../../../ui/cards/linear-percent-indicator'
import { isAddress } from '../../../ui/pictures/media-type'
import { CardLink, CardPicture, Tappable, Words } from './card-elements'
import { action, button, type CardProps, linkRow, picture, type ServerAction, wording } from './card-records'
import { runAction } from './run-action'

const readOffer = unlessEmpty(
  recordReader({
    shield: picture('rupee_shield_image'),
    logo: picture('zorvi_credit_image'),
    title: text('title'),
    subtitle: text('sub_title'),
    background: text('bg_image'),
    action,
  }),
)

const readLine = unlessEmpty(
  recordReader({
    logo: picture('zorvi_credit_image'),
    totalLabel: text('total_credit_title'),
    total: text('total_credit_sub_title'),
    /** From 0 to 1. */
    usedShare: decimal('used_percent'),
    usedLabel: text('used_advance_credit_title'),
    used: text('used_advance_credit_sub_title'),
    availableLabel: text('available_credit_title'),
    available: text('available_credit_sub_title'),
    background: text('bg_image'),
    action,
  }),
)

const readCashBack = unlessEmpty(
  recordReader({
    image: picture('image1'),
    title: wording('title'),
    badge: wording('time_text'),
    badgeIcon: picture('image2'),
    note: wording('sub_title'),
  }),
)

export const readCreditCard = recordReader({
  offer: inside('deactivate_credit_card', readOffer),
  line: inside('active_credit_card', readLine),
  other: linkRow,
  cashBack: inside('cash_back_text', readCashBack),
  button,
})

type Content = ReturnType<typeof readCreditCard>
type Part<Name extends keyof Content> = NonNullable<Content[Name]>

interface PanelProps {
  background: string
  action: ServerAction | undefined
  children: ComponentChildren
}

const Panel = ({ background, action, children }: PanelProps) => (
  <Tappable action={action} class="relative block w-full rounded-xl bg-green-dark p-6 text-left text-white">
    {isAddress(background) && <img src={background} alt="" class="absolute inset-0 size-full rounded-xl object-fill" />}
    <span class="relative block">{children}</span>
  </Tappable>
)

/** For a buyer whose credit line isn't open yet. */
const Offer = ({ offer: { shield, logo, title, subtitle, ...panel } }: { offer: Part<'offer'> }) => (
  <Panel {...panel}>
    <span class="flex items-start justify-between">
      <CardPicture of={shield} />
      <CardPicture of={logo} />
    </span>
    <span class="h4_20ptBold mt-8 block">{title}</span>
    <span class="subTitle2_14ptRegular mt-1 block">{subtitle}</span>
  </Panel>
)

const Line = ({ line }: { line: Part<'line'> }) => (
  <Panel background={line.background} action={line.action}>
    <span class="flex justify-end">
      <CardPicture of={line.logo} />
    </span>
    <span class="caption12ptRegular block text-white/88">{line.totalLabel}</span>
    <span class="mt-1 block text-[min(2rem,9cqw)] font-bold whitespace-nowrap">{line.total}</span>
    <span class="my-4 block" aria-hidden="true">
      <LinearPercentIndicator percent={line.usedShare} label={line.usedLabel} />
    </span>
    <span class="flex justify-between gap-4">
      <span>
        <span class="caption12ptRegular block text-white/88">{line.usedLabel}</span>
        <span class="subTitle1_16ptBold block">{line.used}</span>
      </span>
      <span class="text-right">
        <span class="caption12ptRegular block text-white/88">{line.availableLabel}</span>
        <span class="subTitle1_16ptBold block">{line.available}</span>
      </span>
    </span>
  </Panel>
)

const CashBack = ({ cashBack: { image, title, badge, badgeIcon, note } }: { cashBack: Part<'cashBack'> }) => (
  <>
    <div class="mb-4 flex items-center gap-2">
      <CardPicture of={image} />
      <Words of={title} class="subTitle2_14ptMedium min-w-0 flex-1 text-ink" />
      {badge.text && (
        <span class="flex shrink-0 items-center gap-1 rounded-full bg-primary px-2 py-1 text-white">
          <CardPicture of={badgeIcon} />
          <Words of={badge} class="caption12ptMedium" />
        </span>
      )}
    </div>
    <Words of={note} as="p" class="caption12ptRegular mb-4 text-ink-soft" />
  </>
)

/** How a buyer's credit line stands, or how he gets one. */
export const CreditCard = ({ content: { offer, line, other, cashBack, button } }: CardProps<Content>) => (
  <article class="m-4 rounded-xl bg-white shadow-md shadow-shadow">
    {offer && <Offer offer={offer} />}
    {line && <Line line={line} />}
    {other && (
      <div class="px-4">
        <CardLink of={other} color="var(--color-berry)" />
      </div>
    )}
    {button && (
      <div class="p-4">
        {cashBack && <CashBack cashBack={cashBack} />}
        {button.action && (
          <PrimaryButton
            id="payBackCredit"
            title={getString('payBackCredit')}
            onTap={() => runAction(button.action!)}
          />
        )}
      </div>
    )}
  </article>
)
