import { effect } from '@preact/signals'
import { restoreOrder } from '../backend/orders/order'
import { restoreUserAgentModel } from '../backend/records/user-agent-model'
import { UserProfileSingleton } from '../backend/records/user-profile-singleton'
import { after } from '../core/after'
import { AppPreferences, getUserRoleEnum } from '../core/app-preferences'
import { dropIfGone, type FormCopy, type FormKind, findCopies, keepForms, takeCopy } from '../core/forms/kept-forms'
import { removeUploadedFile } from '../platform/object-store'
import { type KeptBill, loadEZorviModule, reopenEZorvi } from './e-bill-intents'
import { endOnTab } from './home-intents'
import { fetchScreen } from './lazy-screen'
import { createOrderIntent, type KeptOrder, loadCreateOrder } from './order-intents'
import { type AnyPage, pageStack } from './page-stack'
import {
  type KeptNewOrder,
  type KeptPayment,
  loadNewOrderPayment,
  loadPaymentType,
  makePaymentIntent,
  payForNewOrderIntent,
} from './payment-intents'
import { fillIn } from './until-quiet'

interface Form {
  /** Fetches the form's code. If that doesn't come, the copy stays on the phone. */
  load: () => Promise<unknown>
  open: (copy: FormCopy) => Promise<unknown>
}

/** The forms that open again above the home screen. */
const forms: Partial<Record<FormKind, Form>> = {
  order: {
    load: () => fetchScreen(loadCreateOrder),
    open: async ({ key, content }) => {
      const kept = content as unknown as KeptOrder
      const party = restoreUserAgentModel(kept.party)
      const userAgentModel = kept.isPartyGiven ? party : undefined
      const opener = { ...kept.opener, userAgentModel, kept: { ...kept, key, party } }
      if (await createOrderIntent(opener.source, opener)) endOnTab('orders')
    },
  },
  payment: {
    load: () => fetchScreen(loadPaymentType),
    open: async ({ key, content }) => {
      const kept = content as unknown as KeptPayment
      const opener = { source: kept.source, order: restoreOrder(kept.order), kept: { ...kept, key } }
      if (await makePaymentIntent(opener)) endOnTab('payments')
    },
  },
  newOrder: {
    load: () => fetchScreen(loadNewOrderPayment),
    open: async ({ key, content }) => {
      const kept = content as unknown as KeptNewOrder
      const party = kept.party && restoreUserAgentModel(kept.party)
      if (await payForNewOrderIntent({ ...kept.opener, kept: { ...kept, key, party } })) endOnTab('payments')
    },
  },
  bill: {
    load: () => fetchScreen(loadEZorviModule),
    open: ({ key, content }) => {
      const kept = content as unknown as KeptBill
      return reopenEZorvi({ ...kept, key, party: restoreUserAgentModel(kept.party) })
    },
  },
}

const dropPhotos = ({ photos }: FormCopy) => {
  for (const url of photos) void removeUploadedFile(url)
}

/** Forms show the trader's name and place, which come a moment after a sign-in. */
function untilProfile(): Promise<void> {
  let stop = () => {}
  return new Promise<void>((resolve) => {
    stop = effect(() => {
      if (UserProfileSingleton.userData.value) resolve()
    })
  }).finally(() => stop())
}

async function reopen(found: FormCopy, home: AnyPage) {
  const { key, kind, traderId, role, isOld } = found
  const isOwn = traderId === AppPreferences.userId
  const form = forms[kind]
  // A buyer's form means something else once he has become a supplier.
  const isGone = isOld || (isOwn && role !== getUserRoleEnum())
  if (!isGone) {
    if (!isOwn) return
    if (!form) return dropIfGone(found)
    await form.load()
    // He has begun something else meanwhile, or has another window before him.
    if (home.sight.peek() === 0) return
  }
  await takeCopy(key, async (copy) => {
    if (isGone) return dropPhotos(copy)
    void form?.open(copy)
    // By then the form's further steps lie open too, as he had left them.
    await after(0)
    for (const page of pageStack.getAbove(home)) fillIn(page)
  })
}

/**
 * Opens what he had filled in when its page was thrown away, or when he had to sign in again. Call it whenever he comes
 * to the home screen, and follow no link before it has ended for the first time: that leads above his forms.
 */
export async function reopenForms(home: AnyPage) {
  const copies = findCopies()
  if (copies.length === 0) return
  await untilProfile()
  // The code of a form may be out of reach: then it waits until he comes back.
  for (const copy of copies) await reopen(copy, home).catch(() => {})
}

/** Call it when he signs out himself: then nothing waits for him. */
export function forgetForms() {
  keepForms()
  for (const copy of findCopies()) {
    if (copy.traderId !== AppPreferences.userId) continue
    localStorage.removeItem(copy.key)
    dropPhotos(copy)
  }
}
