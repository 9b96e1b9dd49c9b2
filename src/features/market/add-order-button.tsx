import { ClipboardPlus } from 'lucide-preact'
import type { DSListItemModel } from '../../backend/market/ds-list-item-model'
import { AppPreferences } from '../../core/app-preferences'
import { startPostOrder } from '../../navigation/market-intents'
import { createOrderIntent } from '../../navigation/order-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { tellIfOffline } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { PrimaryButton, RoundButton } from '../../ui/buttons/button'
import { openManagedClientCallSheet } from '../../ui/overlays/call-sheets/managed-client-call-sheet'
import { namePost } from './post-facts'

interface Props {
  post: DSListItemModel
  /** The opener's name in the events. */
  screen: string
}

/** Without its owner's id a post has nobody to order from. */
export const canBeOrdered = ({ owner }: DSListItemModel) => AppPreferences.isManagedClient || !!owner?.userId

function addOrder(post: DSListItemModel, screen: string) {
  const { postId, commodityId, commodityName, isManagedClient, owner } = post
  const isCareCalled = AppPreferences.isManagedClient
  if (!isCareCalled && tellIfOffline()) return undefined
  sendGlobalEvent('app_add_new_order', 'CLICK', {
    commodity_id: commodityId || '0',
    commodity_name: commodityName,
    screen,
    managed_client: isCareCalled || isManagedClient ? 'Yes' : 'No',
    post_id: postId,
  })
  if (isCareCalled) return openManagedClientCallSheet({ postId })
  if (isManagedClient) return startPostOrder(post)
  return createOrderIntent('dsfeed', { userAgentModel: owner, commodityId, postId })
}

const icon = <ClipboardPlus size={20} strokeWidth={1.5} class="shrink-0" />

const getTap = ({ post, screen }: Props) => ({
  id: `btn_add_order ${post.postId}`,
  onTap: () => addOrder(post, screen),
})

/** Orders from whoever has published a post. For a trader who is a managed client, customer care does it. */
export const AddOrderPill = (props: Props) => (
  <RoundButton
    {...getTap(props)}
    size="medium"
    title={getString('fabAddOrder')}
    label={`${getString('fabAddOrder')}: ${namePost(props.post)}`}
    icon={icon}
    iconSide="right"
    class="min-w-0 flex-1 bg-primary text-white shadow-none!"
  />
)

/** The same across the page. */
export const AddOrderButton = (props: Props) => (
  <PrimaryButton {...getTap(props)} title={getString('fabAddOrder')} icon={icon} iconSide="right" />
)
