/*
 * Explains the invitation scheme and shows people who earn with it, each part from its own loader,
 * so one can appear or fail without the other. The steps stand in equal columns, joined by a
 * dotted line half-way down their 56-pixel pictures. The line's inset on either side is 100 /
 * (steps + 2) percent: with two steps 25%, exactly the middle of the outer columns, and with three
 * 20%, a little inside their middles at about 16.7%. The line comes first in the list, so the
 * pictures, which are positioned too, are painted over its ends.
 */
import type { ReferralUserItem } from '../../backend/rewards/referral-models'
import { getString } from '../../texts/localization'
import { DividerDottedLine, DividerLine } from '../../ui/cards/divider'
import { LoadStateView } from '../../ui/lists/load-state-view'
import { InvitationPicture } from '../../ui/pictures/invitation-picture'
import { NetworkImageView } from '../../ui/pictures/network-image-view'
import { PersonPicture } from '../../ui/pictures/person-picture'
import { getEarning } from './earning-band'
import type { RewardsController } from './rewards-controller'

interface Props {
  /**
   * Passed on whole, though the views below need just its two loaders for the steps and the
   * earners; starting them is left to the controller.
   */
  controller: RewardsController
}

/** How an invitation earns something. */
const Scheme = ({ controller: { scheme } }: Props) => (
  <LoadStateView source={scheme}>
    {({ headline, summary, steps }) => (
      <div class="flex flex-col items-center px-4 pt-4 pb-6 text-center text-ink">
        <InvitationPicture size={160} />
        <h2 class="h3_24ptMedium mt-4 text-balance">{headline}</h2>
        <p class="subTitle1_16ptRegular mt-2 text-ink-soft">{summary.toUpperCase()}</p>
        <ol class="relative mt-6 flex w-full">
          <li aria-hidden="true" class="absolute top-7" style={{ insetInline: `${100 / (steps.length + 2)}%` }}>
            <DividerDottedLine class="text-blue" />
          </li>
          {steps.map(({ name, image }, index) => (
            <li key={index} class="relative flex min-w-0 flex-1 flex-col items-center gap-2 px-1">
              <NetworkImageView imageUrl={image} width={56} height={56} isCircular class="bg-blue-soft" />
              <span class="caption12ptRegular wrap-anywhere">{name}</span>
            </li>
          ))}
        </ol>
      </div>
    )}
  </LoadStateView>
)

/**
 * The prop is renamed because `class` is a reserved word and can't name a variable. The white
 * border sets a face off from the one that it overlaps.
 */
const Face = ({ imageUrl, class: look = '' }: { imageUrl: string; class?: string }) => (
  <PersonPicture imageUrl={imageUrl} size={64} class={`border-2 border-white ${look}`} />
)

/**
 * A secondary item shows two overlapping faces: the second is pulled 44 pixels to the left, so 20
 * of its 64 remain in sight, and z-1 keeps the first in front although it comes earlier. A line of
 * text then replaces the role and the amount.
 */
const Earner = ({ earner }: { earner: ReferralUserItem }) => {
  // For a secondary item the role, amount and currency go unused; for an ordinary one the second
  // image does.
  const { name, role, amount, currency, image, secondaryImage, isSecondaryItem } = earner
  return (
    <li class="flex min-w-0 flex-col items-center gap-1 text-center">
      {isSecondaryItem ? (
        <span class="flex">
          <Face imageUrl={image} class="z-1" />
          <Face imageUrl={secondaryImage} class="-ml-11" />
        </span>
      ) : (
        <Face imageUrl={image} />
      )}
      <p class="subTitle1_16ptMedium max-w-full wrap-anywhere text-ink">{name}</p>
      {isSecondaryItem ? (
        <p class="subTitle1_16ptBold text-green-dark">{getString('earningEveryday')}</p>
      ) : (
        <>
          <p class="caption12ptMedium text-berry">{role}</p>
          <p class="caption12ptRegular text-ink-soft">
            {getString('earned')}: <span class="text-green-dark">{getEarning(currency, amount)}</span>
          </p>
        </>
      )}
    </li>
  )
}

/** For a trader who has invited nobody yet. */
export const SchemeView = ({ controller }: Props) => (
  <>
    <Scheme controller={controller} />
    <DividerLine class="text-line" />
    <h2 class="subTitle1_16ptRegular p-4 text-ink">{getString('peopleEarningThroughZorvi')}</h2>
    <LoadStateView source={controller.earners}>
      {(earners) => (
        <ul class="grid grid-cols-2 gap-x-4 gap-y-6 px-4 pb-8">
          {earners.map((earner, index) => (
            <Earner key={index} earner={earner} />
          ))}
        </ul>
      )}
    </LoadStateView>
  </>
)
