import { Plus } from 'lucide-preact'
import type { TruckConfig } from '../../backend/trucks/truck-config'
import { AppPreferences } from '../../core/app-preferences'
import { newTruckIntent } from '../../navigation/truck-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { BottomButton } from '../../ui/buttons/button'
import { openZorviCallScreen } from '../../ui/overlays/call-sheets/zorvi-call-sheet'

interface Props {
  /** Where it stands, as events name it. */
  screen: 'info' | 'manage'
  /** False until the back end has answered. */
  isReady: boolean
  config: TruckConfig | undefined
}

/** Leads to a new booking; customer care books for a managed client. */
export const NewTruckButton = ({ screen, isReady, config }: Props) => {
  if (!isReady) return null
  const book = () => {
    const isManaged = AppPreferences.isManagedClient
    // What a managed client does in his list is told by the sheet alone.
    if (!isManaged || screen === 'info') sendGlobalEvent('app_truck_new_booking', 'CLICK', { screen })
    return isManaged ? openZorviCallScreen({ source: screen }) : newTruckIntent(screen, config)
  }
  return (
    <BottomButton id="btnTruckBooking" title={getString('newTruckBooking')} icon={<Plus size={20} />} onTap={book} />
  )
}
