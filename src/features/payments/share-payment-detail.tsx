/*
 * Lays out one payment as a card to be shared: the two sides, a ribbon for its status and the
 * facts below. Party draws both sides and decides for each whether to show the payment's own
 * party, the signed-in user or the operator. StatusRibbon prefers the standing worked out from the
 * payment and falls back on the status name that came with it. Apart from the payment, the card
 * depends on the role, name and rating in AppPreferences, so the same payment can look different
 * for two users.
 */
import { CalendarDays, CircleCheck, CircleX, Clock, Hash, IndianRupee, Info, Landmark } from 'lucide-preact'
import {
  getRatingAs,
  getReceiptText,
  getStanding,
  isPaidOut,
  isPaybackPayment,
  type PaymentItem,
} from '../../backend/payments/payment-item'
import { showRating } from '../../backend/records/ratings'
import { AppPreferences, getUserRoleEnum } from '../../core/app-preferences'
import { toColor } from '../../core/colors'
import { getString } from '../../texts/localization'
import { DividerLine } from '../../ui/cards/divider'
import { ServerHtml } from '../../ui/cards/server-html'
import { ShareHead, ShareLink, ShareParty } from '../../ui/cards/share-card'
import { ShareFooter } from '../../ui/cards/share-footer'
import { TextWithIcon } from '../../ui/cards/text-with-icon'
import { TimelineFact } from '../../ui/lists/timeline-fact'

interface Props {
  payment: PaymentItem
}

/** Without a trader on the other side, the operator himself has paid or was paid. */
const isBetweenTraders = (payment: PaymentItem) =>
  payment.relatedOrder !== undefined ||
  (!isPaybackPayment(payment) && payment.ca.fullName !== '' && payment.la.fullName !== '')

const Party = ({ payment, side }: Props & { side: 'ca' | 'la' }) => {
  const label = side === 'ca' ? 'buyer' : 'loader'
  // A related order is enough by itself, even with blank names. Without one, a payback never
  // counts, and other payments need both names: a filled ca name with an empty la name goes on to
  // the branch below.
  if (isBetweenTraders(payment)) {
    const party = payment[side]
    return (
      <ShareParty
        side={side}
        label={label}
        name={party.fullName}
        businessName={party.businessName}
        imageUrl={party.profileImage}
        rating={getRatingAs(side, party)}
      />
    )
  }
  // The user takes the side of his own role and the operator the other. With the role 'la', the
  // 'ca' call shows the operator and the 'la' call the user.
  return side === getUserRoleEnum() ? (
    <ShareParty
      side={side}
      label={label}
      name={AppPreferences.userName}
      rating={showRating(AppPreferences.userRating)}
    />
  ) : (
    <ShareParty side={side} name={getString('zorvi')} rating="--" />
  )
}

/**
 * Keyed by the kind of a standing. StatusRibbon destructures the entry without a check, so a new
 * kind needs one here.
 */
const looks = {
  good: { Icon: CircleCheck, colors: 'from-green to-green-dark' },
  waiting: { Icon: Clock, colors: 'from-amber to-amber-dark' },
  bad: { Icon: CircleX, colors: 'from-red to-red-dark' },
}

/**
 * Shared by both ribbons. It has no background, as each of them brings its own.
 */
const ribbon = 'subTitle2_14ptMedium min-h-9 gap-2.5 px-4 text-white'

/** A payment that failed or was refunded must not pass for one that was made. */
const StatusRibbon = ({ payment }: Props) => {
  const standing = getStanding(payment)
  if (standing) {
    const { Icon, colors } = looks[standing.kind]
    // A bad standing is worded as rejected whatever its own text says; the other kinds keep
    // theirs.
    const status = getString(standing.kind === 'bad' ? 'label_rejected' : standing.text)
    return (
      <TextWithIcon
        title={`${getString('payment')} ${status}`}
        icon={<Icon size={16} class="shrink-0" />}
        class={`${ribbon} bg-linear-to-r ${colors}`}
      />
    )
  }
  const { uiName, backgroundColor } = payment.paymentStatus
  // Without a name there would be an empty coloured bar, and a payment that is paid out needs no
  // warning.
  if (!uiName || isPaidOut(payment)) return null
  // This colour is known only at run time, so it is an inline style on a wrapper instead of a
  // class.
  return (
    <div style={{ backgroundColor: toColor(backgroundColor, 'var(--color-ink-soft)') }}>
      <TextWithIcon title={uiName} icon={<Info size={16} class="shrink-0" />} class={ribbon} />
    </div>
  )
}

/** A payment as a picture, for whoever isn't in the app. */
export const SharePaymentDetail = ({ payment }: Props) => (
  <article class="bg-white">
    <ShareHead title={getReceiptText(payment)} />
    <div class="h-6" />
    <Party payment={payment} side="ca" />
    <ShareLink text={getString('paid_to')} />
    <Party payment={payment} side="la" />
    <DividerLine class="mt-6 text-line" />
    <StatusRibbon payment={payment} />
    <TimelineFact icon={Hash} label={getString('payment_id')} text={payment.id} hasDottedLine />
    <TimelineFact
      icon={IndianRupee}
      label={getString('orderItemAmountLabel')}
      text={<ServerHtml html={payment.amount} />}
      hasDottedLine
    />
    <TimelineFact icon={CalendarDays} label={getString('labelPaymentDate')} text={payment.date} hasDottedLine />
    <TimelineFact icon={Landmark} label={getString('payment_medium')} text={payment.paymentMode} />
    <ShareFooter class="mt-6" />
  </article>
)
