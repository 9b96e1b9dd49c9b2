import { isJsonMap } from './json-readers'
import { LastingRecords } from './lasting-records'
import { onLogOut } from './session'

/** What has been sent and must exist once, as it lies on the phone. Only a `WishBook` reads and writes it. */
export const openWishes = new LastingRecords('openWishes')

/** No account number stays on the phone: of one in doubt only this mark does, until he adds the next. */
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
