import { signal } from '@preact/signals'
import { onLogOut } from '../../core/session'
import type { DashBoardConfigModel } from './dash-board-config-model'

const userData = signal<DashBoardConfigModel | undefined>(undefined)

onLogOut('records', () => {
  userData.value = undefined
})

/** The signed-in trader's configuration, once it is known. */
export const UserConfigSingleton = {
  userData,
  getCounterPartyEmptyConfig: () => userData.value?.emptyCpConfig,
  getOrderEmptyConfig: () => userData.value?.emptyOrderConfig,
  getPaymentEmptyConfig: () => userData.value?.emptyPaymentConfig,
}
