/*
 * Draws an invitation to post, with a picture, a text and one button, and holds the step such a
 * tap can lead to. The component takes its tap handler from the caller, so it can be drawn without
 * tying it to startPost or to the facts that function needs. Only the button title is decided
 * here, by the trader's role.
 */
import { Leaf } from 'lucide-preact'
import { AppPreferences, getUserRoleEnum } from '../../core/app-preferences'
import { postRequirementIntent } from '../../navigation/market-intents'
import { sendGlobalEvent, track } from '../../platform/analytics'
import { tellIfOffline } from '../../texts/failure-reason'
import { getString, type TextKey } from '../../texts/localization'
import { PrimaryButton } from '../../ui/buttons/button'
import { openZorviCallScreen } from '../../ui/overlays/call-sheets/zorvi-call-sheet'

/** Leads the trader to a post of his own. `facts` say in the events where he was asked to. */
export function startPost(facts: { screen: string; card_position?: string }) {
  // A managed client goes to the call screen before the connection is looked at, and neither of
  // the click events is sent for him.
  if (AppPreferences.isManagedClient) return openZorviCallScreen()
  // Stands before the events, so a tap that ends here isn't counted as a click.
  if (tellIfOffline()) return
  sendGlobalEvent('app_ds_feed_requirements', 'CLICK', facts)
  track('firebase', 'post_sell_requirement_click', { content: 'clicked_post_sell_requirement' })
  return postRequirementIntent()
}

/**
 * A function and not a constant, so that role and language are read at each drawing. Any role but
 * 'ca' gets the selling title.
 */
export const getPostTitle = () =>
  getString(getUserRoleEnum() === 'ca' ? 'feed_banner_header_ca' : 'feed_banner_header_sell_LA')

interface Props {
  text: TextKey
  onTap: () => unknown
  /** Colour and distances. */
  class?: string
}

/** Asks whoever hasn't found what he needs to say so himself. */
export const PostPrompt = ({ text, onTap, class: look = 'bg-white pb-10' }: Props) => (
  <section class={`flex flex-col items-center gap-4 px-4 pt-6 text-center ${look}`}>
    <span class="flex size-24 items-center justify-center rounded-full bg-amber-soft text-green-dark">
      <Leaf size={48} strokeWidth={1.25} />
    </span>
    <p class="subTitle1_16ptBold text-balance text-ink">{getString(text)}</p>
    <PrimaryButton
      id="btn_fab_buy_sell_commodity"
      title={getPostTitle()}
      icon={<Leaf size={20} strokeWidth={1.5} class="shrink-0" />}
      onTap={onTap}
    />
  </section>
)
