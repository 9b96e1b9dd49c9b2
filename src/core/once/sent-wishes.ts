import { AppPreferences } from '../app-preferences'
import { isJsonMap } from '../json-readers'
import { lastingRecords } from '../lasting-records'
import { onLogOut } from '../session'

/**
 * What has been sent and must exist once, as it lies on the phone. Each `WishBook` writes its own kind. Beside them
 * only this file writes to it: at a logout, and through `clearForgottenAccount` once a bank account has been added.
 */
export const { sentWishes } = lastingRecords

/** No account number outlasts a logout: this alone tells that one was in doubt, until he has added an account. */
const mark = 'hadAccountInDoubt'

const holdsDoubt = (kind: unknown) =>
  isJsonMap(kind) && Object.values(kind).some((wish) => isJsonMap(wish) && wish.isInDoubt === true)

/** Something that he has sent may exist, and he doesn't know it. */
export const isAnyInDoubt = () => Object.values(sentWishes.read()).some(holdsDoubt)

function forgetAccounts(traderId: string) {
  const { bankAccount, ...others } = sentWishes.read(traderId)
  if (!isJsonMap(bankAccount)) return
  sentWishes.write(holdsDoubt(bankAccount) ? { ...others, [mark]: true } : others, traderId)
}

onLogOut('records', () => {
  const { userId } = AppPreferences
  sentWishes.whenRestored(() => forgetAccounts(userId))
})

/** Before a logout he has sent an account, and the phone no longer knows which. */
export const isAccountForgotten = () => sentWishes.read()[mark] === true

export function clearForgottenAccount() {
  const { [mark]: had, ...others } = sentWishes.read()
  if (had) sentWishes.write(others)
}
