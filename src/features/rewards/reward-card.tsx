/*
 * Renders one invited person with role and earnings. The flag isEarned, not the amount, decides
 * about the lower part: until it is set, the card lists the steps and offers a reminder, and
 * afterwards it just says that the reward was earned.
 */
import { Building2, CircleCheck, Share2, ThumbsUp } from 'lucide-preact'
import type { RewardItemModel } from '../../backend/rewards/referral-models'
import { getString } from '../../texts/localization'
import { SecondaryButton } from '../../ui/buttons/button'
import { DividerDottedLine } from '../../ui/cards/divider'
import { TextWithIcon } from '../../ui/cards/text-with-icon'
import { getEarning } from './earning-band'
import { shareReminder } from './share-invitation'

/**
 * The negative margin cancels the padding of the card, so the row scrolls from edge to edge, while
 * its own padding keeps the first step in line with the text. Steps bring no id here, so their
 * position is the key.
 */
const Steps = ({ steps }: Pick<RewardItemModel, 'steps'>) => (
  <ul class="-mx-4 mt-5 flex gap-2 overflow-x-auto px-4">
    {steps.map(({ name, isDone }, index) => (
      <li
        key={index}
        class={`flex shrink-0 items-center gap-1 rounded-3xl border px-3 py-1 whitespace-nowrap ${
          isDone
            ? 'subTitle2_14ptMedium border-blue-dark bg-blue-dark text-white'
            : 'subTitle2_14ptRegular border-line text-ink'
        }`}
      >
        {isDone && <CircleCheck size={16} />}
        {name}
      </li>
    ))}
  </ul>
)

/** Somebody whom the trader has invited, and what is still missing until that earns something. */
export const RewardCard = ({ reward, currency }: { reward: RewardItemModel; currency: string }) => {
  // The amount may be missing. The figure turns green from 1 upwards: 100 reads "₹100" in green, 0
  // reads "₹0" in plain ink, and a missing amount reads "--" in plain ink as well.
  const { name, role, amount, isEarned, steps } = reward
  return (
    <li class="rounded border-2 border-line p-4" data-testid="itemReward">
      <div class="flex justify-between gap-4">
        <div class="min-w-0">
          <p class="subTitle1_16ptBold wrap-anywhere text-ink">{name}</p>
          <TextWithIcon title={role} icon={<Building2 size={16} class="shrink-0 text-ink-faint" />} />
        </div>
        <div class="shrink-0 text-right">
          <p class="caption12ptRegular text-ink-soft">{getString('earned')}</p>
          <p class={`h4_20ptBold ${!amount || amount < 1 ? 'text-ink' : 'text-green-dark'}`}>
            {getEarning(currency, amount)}
          </p>
        </div>
      </div>
      {!isEarned && <Steps steps={steps} />}
      <DividerDottedLine class="my-5 text-ink-faint" />
      {isEarned ? (
        <TextWithIcon
          title={getString('earned_a_reward')}
          icon={<ThumbsUp size={20} strokeWidth={1.5} class="shrink-0" />}
          class="body2_14ptRegular justify-center gap-2 text-ink-soft"
        />
      ) : (
        <SecondaryButton
          id="btnRemindUser"
          icon={<Share2 size={20} strokeWidth={1.5} />}
          title={getString('remind_user')}
          onTap={shareReminder}
        />
      )}
    </li>
  )
}
