import { Building2, Check, CircleAlert, CirclePlus, Leaf, MapPin, Star } from 'lucide-preact'
import type { ComponentChildren } from 'preact'
import { getDisplayAddress } from '../../backend/records/district'
import {
  getCommoditiesNames,
  getRatings,
  isGuaranteedPayment,
  type UserAgentModel,
} from '../../backend/records/user-agent-model'
import { getPartyRole, getUserRoleEnum } from '../../core/app-preferences'
import { getString } from '../../texts/localization'
import { Pressable } from '../buttons/pressable'
import { RatedPhoto } from './rating'
import { TextWithIcon } from './text-with-icon'

interface Props {
  party: UserAgentModel
  /** In a list in which one stays marked: whether he is it. */
  isSelected?: boolean | undefined
  /** Without it the card is only there to be read. */
  onTap?: (() => unknown) | undefined
  /** Fills in a missing mobile number. */
  onAddNumber?: (() => unknown) | undefined
  /**
   * Becomes the `id` of the tappable surface, but only a `data-testid` where there is no `onTap`.
   */
  id?: string | undefined
}

/**
 * Hangs out over the top left corner of the card, so the nearest box around it must be `relative`,
 * and `PartyPickerCard` has to leave room both above the card and inside it.
 */
const GuaranteedPaymentRibbon = () => (
  <span class="caption12ptBold absolute -top-3 -left-1 z-1 flex h-6 min-w-44 items-center gap-1.5 rounded-r-full rounded-tl bg-linear-to-r from-sun to-amber pr-4 pl-2 text-ink">
    <Star size={14} class="fill-white text-white" />
    {getString('gauranted_payment')}
  </span>
)

/**
 * Takes the place of the photo in a marked card. Its `size-16` is 64 pixels on Tailwind's default
 * scale, the same as the `size` given to `RatedPhoto`, so the text beside it doesn't move sideways
 * when the mark changes.
 */
const SelectedMark = () => (
  <span class="flex size-16 shrink-0 items-center justify-center rounded-full bg-green-dark text-white">
    <Check size={36} />
  </span>
)

export const ManagedClientMark = () => (
  <TextWithIcon
    title={getString('managedClient').toUpperCase()}
    icon={<Leaf size={12} class="shrink-0" />}
    class="caption12ptBold w-fit gap-1 rounded-sm bg-berry-soft px-1.5 py-0.5 text-berry"
  />
)

/**
 * A managed client goes by the name of the business, with the mark below it; anybody else goes by
 * the first name, with the business below if there is one. So the business name is never written
 * twice. `min-w-0` lets the column shrink within the row, without which a long name would push it
 * wider than the card.
 */
const Details = ({ party }: { party: UserAgentModel }) => (
  <span class="flex min-w-0 flex-1 flex-col gap-1">
    {party.district && (
      <TextWithIcon
        title={getDisplayAddress(party.district)}
        icon={<MapPin size={12} class="shrink-0" />}
        class="caption12ptRegular gap-1 text-ink-soft"
      />
    )}
    <span class="subTitle1_16ptBold wrap-anywhere text-ink" data-testid="tv_party_name">
      {party.isManagedClient ? party.businessName : party.firstName}
    </span>
    {party.isManagedClient ? (
      <ManagedClientMark />
    ) : (
      party.businessName && (
        <TextWithIcon
          title={party.businessName}
          icon={<Building2 size={12} class="shrink-0 text-berry" />}
          isOneLine
          class="caption12ptMedium gap-1 text-ink"
        />
      )
    )}
    <span class="caption12ptRegular line-clamp-2 text-ink-soft">{getCommoditiesNames(party)}</span>
  </span>
)

/**
 * Here `onAddNumber` is required, so the caller checks for it first. The label adds the first name
 * to the words on the button, because several cards in a list may show the same words.
 */
const MissingNumberStrip = ({ party, onAddNumber }: { party: UserAgentModel; onAddNumber: () => unknown }) => (
  <div class="flex items-center justify-between gap-2 rounded-b bg-red px-3 text-white">
    <TextWithIcon
      title={getString('mobile_number_missing')}
      icon={<CircleAlert size={16} class="shrink-0" />}
      class="caption12ptMedium gap-1.5 py-2"
    />
    <Pressable
      id="btnAddNumber"
      label={`${getString('add_now')} ${party.firstName}`}
      onTap={onAddNumber}
      class="caption12ptBold flex shrink-0 items-center gap-1.5 py-2"
    >
      {getString('add_now')}
      <CirclePlus size={16} />
    </Pressable>
  </div>
)

interface SurfaceProps extends Pick<Props, 'onTap' | 'id' | 'isSelected'> {
  class: string
  children: ComponentChildren
}

/**
 * Passes `isSelected` on only when it can be tapped; the plain `div` has no use for it.
 */
const Surface = ({ onTap, id, isSelected, class: look, children }: SurfaceProps) =>
  onTap ? (
    <Pressable class={look} id={id} isSelected={isSelected} onTap={onTap}>
      {children}
    </Pressable>
  ) : (
    <div class={look} data-testid={id}>
      {children}
    </div>
  )

/** A counterparty as every list shows him: who he is, where, and what he trades in. */
export const PartyPickerCard = ({ party, isSelected, onTap, onAddNumber, id }: Props) => {
  const viewer = getUserRoleEnum()
  // Needed in three places that must agree: the ribbon itself, the space above the card and the
  // space above its content. On Tailwind's default scale the ribbon is 24 pixels high and starts
  // 12 above the card, so 12 fall inside it: `pt-4` (16) clears the upper part and `pt-5` (20) the
  // lower.
  const isGuaranteed = isGuaranteedPayment(party)
  return (
    <div class={`px-3 pb-1 ${isGuaranteed ? 'pt-4' : 'pt-1'}`}>
      <div
        class={`relative rounded shadow-sm shadow-shadow ${isSelected ? 'bg-green-soft outline outline-green-dark' : 'bg-white'}`}
      >
        {isGuaranteed && <GuaranteedPaymentRibbon />}
        <Surface
          id={id}
          isSelected={isSelected}
          onTap={onTap}
          class={`flex w-full items-center gap-4 px-3 pb-3 text-left ${isGuaranteed ? 'pt-5' : 'pt-3'}`}
        >
          {isSelected ? (
            <SelectedMark />
          ) : (
            <RatedPhoto
              imageUrl={party.profileImage}
              rating={getRatings(party, viewer)}
              role={getPartyRole(viewer)}
              size={64}
            />
          )}
          <Details party={party} />
        </Surface>
        {party.hasInvalidNumber && onAddNumber && <MissingNumberStrip party={party} onAddNumber={onAddNumber} />}
      </div>
    </div>
  )
}
