import { effect } from '@preact/signals'
import { restoreOrder } from '../backend/orders/order'
import { restoreUserAgentModel } from '../backend/records/user-agent-model'
import { UserProfileSingleton } from '../backend/records/user-profile-singleton'
import { after } from '../core/after'
import { AppPreferences, getUserRoleEnum } from '../core/app-preferences'
import { type FormCopy, type FormKind, findCopies, keepForms, takeCopy } from '../core/kept-forms'
import { currentSession } from '../core/session'
import { removeUploadedFile } from '../platform/object-store'
import { endOnTab } from './home-intents'
import { fetchScreen } from './lazy-screen'
import { createOrderIntent, type KeptOrder, loadCreateOrder } from './order-intents'
import { pageStack } from './page-stack'
import { type KeptPayment, loadPaymentType, makePaymentIntent } from './payment-intents'
import { fillIn } from './until-quiet'

interface Form {
  /** Fetches its code, without which its copy stays where it is. */
  load: () => Promise<unknown>
  /** An earlier version of the app may have kept less. */
  open: (copy: FormCopy) => Promise<unknown>
}

/** The forms that open again above the home screen. */
const forms: Partial<Record<FormKind, Form>> = {
  order: {
    load: () => fetchScreen(loadCreateOrder),
    open: async ({ key, content, photos }) => {
      const { opener, totalAmount = '', date = '', ...filledIn } = content as unknown as KeptOrder
      const party = restoreUserAgentModel(filledIn.party)
      const userAgentModel = filledIn.isPartyGiven ? party : undefined
      const kept = { ...filledIn, key, opener, party, totalAmount, date, photos }
      if (await createOrderIntent(opener.source, { ...opener, userAgentModel, kept })) endOnTab('orders')
    },
  },
  payment: {
    load: () => fetchScreen(loadPaymentType),
    open: async ({ key, content, photos }) => {
      const { source, amount = '', mode = 'bank', date = '', steps, ...filledIn } = content as unknown as KeptPayment
      const order = restoreOrder(filledIn.order)
      const kept = { key, source, order, amount, mode, date, photos, steps }
      if (await makePaymentIntent({ source, order, kept })) endOnTab('payments')
    },
  },
}

const dropPhotos = ({ photos }: FormCopy) => {
  for (const url of photos) void removeUploadedFile(url)
}

/** Forms show who he is and where, and after a sign-in that comes a moment later. */
function untilProfile(): Promise<void> {
  let stop = () => {}
  return new Promise<void>((resolve) => {
    stop = effect(() => {
      if (UserProfileSingleton.userData.value) resolve()
    })
  }).finally(() => stop())
}

async function reopen({ key, kind, traderId, role, isOld }: FormCopy) {
  const isOwn = traderId === AppPreferences.userId
  const form = forms[kind]
  // On the other side of the market it would mean something else.
  const isGone = isOld || (isOwn && role !== getUserRoleEnum())
  if (!isGone) {
    if (!isOwn || !form) return
    await form.load()
  }
  await takeCopy({ key }, (copy) => {
    if (isGone) dropPhotos(copy)
    else void form?.open(copy)
  })
}

/**
 * Opens what he had filled in when its page was thrown away, or when he had to sign in again. Open nothing else before
 * it has ended: links and notifications lead above his forms.
 */
export async function reopenForms() {
  const copies = findCopies()
  if (copies.length === 0) return
  const session = currentSession()
  await untilProfile()
  if (session.isOver) return
  const home = pageStack.front
  // The code of a form may be out of reach: then it waits for the next start.
  for (const copy of copies) await reopen(copy).catch(() => {})
  // By then each stands at the step at which he had left it.
  await after(0)
  for (const page of home ? pageStack.getAbove(home) : []) fillIn(page)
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
