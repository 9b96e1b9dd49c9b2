import { isJsonMap } from './json-readers'
import { LastingRecords } from './lasting-records'
import { onLogOut } from './session'

/**
 * What has been sent and must exist once, as it lies on the phone. Each `WishBook` writes its own kind. Beside them
 * only this file writes to it: at a logout, and through `clearForgottenAccount` once a bank account has been added.
 */
export const openWishes = new LastingRecords('openWishes')

/** No account number outlasts a logout: this alone tells that one was in doubt, until he has added an account. */
const mark = 'hadAccountInDoubt'

onLogOut('records', () => {
  const { bankAccount, ...others } = openWishes.read()
  if (!isJsonMap(bankAccount)) return
  const isInDoubt = Object.values(bankAccount).some((wish) => isJsonMap(wish) && wish.isInDoubt === true)
  openWishes.write(isInDoubt ? { ...others, [mark]: true } : others)
})

/** Before a logout he has sent an account, and the phone no longer knows which. */
export const isAccountForgotten = () => openWishes.read()[mark] === true

export function clearForgottenAccount() {
  const { [mark]: had, ...others } = openWishes.read()
  if (had) openWishes.write(others)
}
