import { ClipboardPlus, ReceiptText } from 'lucide-preact'
import { UserProfileSingleton } from '../../backend/records/user-profile-singleton'
import { AppPreferences } from '../../core/app-preferences'
import { eZorviModuleIntent } from '../../navigation/e-bill-intents'
import { homeTabWanted } from '../../navigation/home-intents'
import { createOrderIntent } from '../../navigation/order-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { SecondaryButton } from '../../ui/buttons/button'
import { Pressable } from '../../ui/buttons/pressable'
import { openManagedClientCallSheet } from '../../ui/overlays/call-sheets/managed-client-call-sheet'

async function addOrder() {
  sendGlobalEvent('app_add_new_order', 'CLICK', { screen: 'home' })
  if (AppPreferences.isManagedClient) return openManagedClientCallSheet()
  if (await createOrderIntent('home')) homeTabWanted.emit('orders')
}

/** The shortest road to a new order. Whoever has no counterparty yet has nobody to record one with. */
export const HomeActions = () =>
  (UserProfileSingleton.userData.value?.partyCount ?? 0) > 0 && (
    <div class="relative h-0">
      <div class="absolute inset-x-10 bottom-[15px] rounded bg-white shadow-md shadow-shadow">
        <Pressable class="flex w-full flex-col items-center gap-1 py-2" id="fab_add_order" onTap={addOrder}>
          <span class="flex size-8 items-center justify-center rounded-full bg-primary text-white">
            <ClipboardPlus size={16} strokeWidth={1.5} />
          </span>
          <span class="caption12ptMedium text-ink">{getString('fabAddOrder')}</span>
        </Pressable>
      </div>
    </div>
  )

const createEZorvi = () => {
  if (AppPreferences.isManagedClient) return openManagedClientCallSheet()
  return eZorviModuleIntent()
}

export const CreateEZorvi = () => (
  <SecondaryButton
    id="create_ezorvi"
    title={getString('ezorvi_banner_heading')}
    icon={<ReceiptText size={20} strokeWidth={1.5} class="shrink-0" />}
    onTap={createEZorvi}
  />
)
