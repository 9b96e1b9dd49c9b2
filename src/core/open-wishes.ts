import { LastingRecords } from './lasting-records'
import { onLogOut } from './session'

/** What has been sent and must exist once, as it lies on the phone. Only a `WishBook` reads and writes it. */
export const openWishes = new LastingRecords('openWishes')

/** No account number stays on the phone. The next time he adds one, his list is looked at first (`looksFirst`). */
onLogOut('records', () => {
  const { bankAccount, ...others } = openWishes.read()
  if (bankAccount) openWishes.write(others)
})
