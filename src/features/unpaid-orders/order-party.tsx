/*
 * Shows the counterparty of a new order, or an invitation to pick one while there is none. Both
 * forms are a single button that runs `pick`: it opens the party picker, hands the answer to the
 * controller and then tells the parent. The controller holds the choice, so this component only
 * reads it and redraws when it changes.
 */
import { ArrowDown, Building2, Pencil } from 'lucide-preact'
import { getPartyRole } from '../../core/app-preferences'
import { pickLoaderIntent } from '../../navigation/party-intents'
import { choose } from '../../navigation/until-quiet'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { Pressable } from '../../ui/buttons/pressable'
import { TextWithIcon } from '../../ui/cards/text-with-icon'
import { PersonPicture } from '../../ui/pictures/person-picture'
import type { NewOrderPaymentController } from './new-order-payment-controller'
import { getWording } from './payment-wording'

const photoSize = 64

interface Props {
  controller: NewOrderPaymentController
  onChosen: () => unknown
}

/** With whom the new order is. */
export const OrderParty = ({ controller, onChosen }: Props) => {
  // Read through `value`, so that a new counterparty redraws the row, whether it was picked here
  // or set elsewhere through the controller.
  const party = controller.counterparty.value

  const pick = async () => {
    // Sent before the picker opens, so it also counts the taps after which nobody is picked.
    sendGlobalEvent('app_add_payment_agent_select', 'CLICK')
    const picked = await choose(
      pickLoaderIntent('unsettled_order', {
        sourcePage: 'pay_for_new_order',
        landingPage: 'agent_list_picker',
      }),
    )
    // Without a pick the earlier counterparty stays, and the parent is not told to go on.
    if (!picked) return
    // This has to come before `onChosen`, which may rely on the controller knowing the
    // counterparty.
    controller.chooseCounterparty(picked)
    onChosen()
  }

  return party ? (
    <Pressable id="iv_edit" onTap={pick} class="flex w-full items-center gap-4 tight:flex-wrap pr-4 text-left">
      <PersonPicture imageUrl={party.profileImage} role={getPartyRole()} size={photoSize} />
      <span class="flex min-w-0 flex-1 tight:order-last tight:basis-full flex-col gap-0.5">
        <span class="subTitle1_16ptMedium wrap-anywhere text-ink" data-testid="tv_name">
          {party.firstName}
        </span>
        {party.businessName && (
          <TextWithIcon
            id="tv_businessName"
            title={party.businessName}
            icon={<Building2 size={12} class="shrink-0 text-ink-faint" />}
          />
        )}
      </span>
      <span role="img" aria-label={getString('change')} class="ml-auto shrink-0 text-berry">
        <Pencil size={20} strokeWidth={1.5} />
      </span>
    </Pressable>
  ) : (
    <Pressable id="iw_open_party_picker" onTap={pick} class="flex w-full items-center gap-4 pr-4 text-left">
      <span class="flex size-12 shrink-0 -rotate-90 items-center justify-center rounded-full bg-berry-soft text-berry">
        <ArrowDown size={24} class="animate-bounce motion-reduce:animate-none" />
      </span>
      <span class="subTitle1_16ptMedium text-berry">{getWording('selectParty')}</span>
    </Pressable>
  )
}
