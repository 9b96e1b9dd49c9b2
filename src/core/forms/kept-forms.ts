import { AppPreferences, getUserRoleEnum } from '../app-preferences'
import { dayLength } from '../day-length'
import { getMapCheckedMap, getMapCheckedString, getMapCheckedTexts, type JsonMap, parseJsonMap } from '../json-readers'
import { currentSession, sessionExpiring } from '../session'
import { isGoneSince, noteGone } from './gone-forms'
import { copyPlace, findCopyKeys, openForms } from './open-forms'

/**
 * So long each form waits for him: his papers only while he takes their photos. After ten minutes a one-time code is
 * worth nothing.
 */
const lifetimes = {
  order: dayLength,
  payment: dayLength,
  bill: dayLength,
  newOrder: dayLength,
  post: dayLength,
  papers: 3_600_000,
  code: 600_000,
} as const

export type FormKind = keyof typeof lifetimes

/** No code, and no number of an account, a card or a person, stays on the phone. */
const neverKept = /account|token|otp|card|aadhaar|^pan$/i

export interface KeptContent {
  /** The addresses of its stored photos: they leave the store with it. */
  photos?: readonly string[]
  /** Since when its time runs, where that isn't the moment at which it is written. */
  since?: number
}

/** What a form is given beside its `KeptContent` when it opens again. */
export interface KeptState {
  key: string
  /** How many of its steps lay open above the first. */
  steps: number
}

/**
 * A form that outlives its page: cheap phones throw that away while the camera or another app is in front. `read` gives
 * what he has filled in, nothing while that isn't worth keeping. Make one with the form, and call `leave` when it closes.
 * What has been sent is never kept, unless it is certain that nothing came of it: opened again, it would be done twice.
 */
export class KeptForm {
  private readonly traderId = AppPreferences.userId
  private readonly role = getUserRoleEnum()
  private readonly session = currentSession()
  private isSent = false
  private isClosed = false
  private steps = 0
  /** What the form held when its session expired between the tap that sends it and the request. */
  private unsent?: KeptContent | undefined
  private letGo = () => {}

  constructor(
    private readonly kind: FormKind,
    private readonly read: () => KeptContent | undefined,
    /** The key of the form's copy on the phone: given where it opens again from one. */
    private readonly key = `${copyPlace}${crypto.randomUUID()}`,
  ) {
    openForms.add(this)
    // For as long as this window has it open, no other one opens it.
    const closed = new Promise<void>((resolve) => {
      this.letGo = resolve
    })
    void navigator.locks?.request(this.key, () => closed).catch(() => {})
  }

  get isKept() {
    return localStorage.getItem(this.key) !== null
  }

  /** What he would find again; nothing where it may be done already. */
  get content() {
    return this.isSent ? undefined : this.filledIn
  }

  private get filledIn() {
    // Without locks another window would open it as well.
    if (this.isClosed || !navigator.locks) return undefined
    const filledIn = this.read()
    return filledIn && { ...filledIn, steps: this.steps }
  }

  readonly write = () => {
    if (this.isSent || this.session.isOver || AppPreferences.userId !== this.traderId) return
    this.store(this.content)
  }

  private store(content: KeptContent | undefined) {
    const { kind, traderId, role } = this
    // A full phone keeps none rather than an old one, whose photos may be gone.
    localStorage.removeItem(this.key)
    if (!content) return
    try {
      const copy = { kind, traderId, role, writtenAt: Date.now(), content }
      const text = JSON.stringify(copy, (name, value) => (neverKept.test(name) ? undefined : value))
      localStorage.setItem(this.key, text)
    } catch {
      // He still has it before him.
    }
  }

  /** Call it when a further step opens, with the promise that resolves when that closes. */
  readonly countStep = async (closed: Promise<unknown>) => {
    this.steps += 1
    await closed
    this.steps -= 1
  }

  /** Call it before anything goes out, and wait for it where that must not be done twice. */
  readonly withdraw = async () => {
    if (this.isSent) return
    this.isSent = true
    // Last of all: should the page die before that, nothing has gone out.
    await noteGone(this.key)
    localStorage.removeItem(this.key)
  }

  /** Call it once it is certain that nothing has come of what went out. */
  readonly putBack = () => {
    this.isSent = false
    if (this.unsent) this.store(this.unsent)
    else this.write()
  }

  /** Call it when the session is about to end without the trader's doing, while the form is still open. */
  readonly expire = () => {
    if (this.isSent) this.unsent = this.filledIn
    else this.write()
  }

  /** False where the session has ended under it: then it waits for him, and its photos stay in the store. */
  readonly leave = () => {
    this.isClosed = true
    openForms.delete(this)
    this.letGo()
    if (this.session.isOver) return false
    localStorage.removeItem(this.key)
    void noteGone(this.key)
    return true
  }
}

/** Call it before another app comes to the front without the page being hidden first. */
export function keepForms() {
  for (const form of openForms) form.write()
}

/** Call it when photos have come into the store or are about to leave it: no copy names one that isn't there. */
export function renewKeptForms() {
  const isAway = document.visibilityState === 'hidden'
  for (const form of openForms) if (form.isKept || isAway) form.write()
}

document.addEventListener('visibilitychange', () => {
  if (document.visibilityState === 'hidden') keepForms()
})
sessionExpiring.listen(() => {
  for (const form of openForms) form.expire()
})

export interface FormCopy {
  key: string
  kind: FormKind
  traderId: string
  role: string
  isOld: boolean
  writtenAt: number
  content: JsonMap
  photos: readonly string[]
}

function readCopy(key: string): FormCopy | undefined {
  const copy = parseJsonMap(localStorage.getItem(key))
  const kind = getMapCheckedString(copy, 'kind') as FormKind
  const content = getMapCheckedMap(copy, 'content')
  const writtenAt = Number(copy?.writtenAt)
  return (
    copy && {
      key,
      kind,
      traderId: getMapCheckedString(copy, 'traderId'),
      role: getMapCheckedString(copy, 'role'),
      writtenAt,
      isOld: !(Date.now() - Number(content?.since ?? writtenAt) < lifetimes[kind]),
      content,
      photos: getMapCheckedTexts(content, 'photos'),
    }
  )
}

/** All that lie on the phone, also those of other traders and of forms that are open in a window. */
export const findCopies = (): readonly FormCopy[] => findCopyKeys().flatMap((key) => readCopy(key) ?? [])

/**
 * Takes a copy from the phone and hands it to `use`: once, and never again if it can't be drawn. Nothing happens where a
 * window still has the form open, another one was quicker, or his session has ended: then it goes on waiting.
 */
export async function takeCopy(key: string, use: (copy: FormCopy) => unknown) {
  const session = currentSession()
  await navigator.locks.request(key, { ifAvailable: true }, async (lock) => {
    const copy = lock ? readCopy(key) : undefined
    if (!copy) return
    const isGone = await isGoneSince(key, copy.writtenAt)
    if (session.isOver) return
    localStorage.removeItem(key)
    if (!isGone) await use(copy)
  })
}

/** A dead battery brings back the copy of what he has sent: it goes, and the photos stay with what came of it. */
export async function dropIfGone({ key, writtenAt }: FormCopy) {
  if (await isGoneSince(key, writtenAt)) localStorage.removeItem(key)
}

/**
 * What he had filled in, for a form that doesn't open again by itself: he finds it there when he opens that form again.
 * `isMeant` is given the content of each copy of its kind.
 */
export async function takeContent(kind: FormKind, isMeant: (content: JsonMap) => boolean = () => true) {
  let taken: JsonMap | undefined
  for (const { key, isOld, photos, ...copy } of findCopies()) {
    const isHis = copy.kind === kind && copy.traderId === AppPreferences.userId
    // The photos of an old one leave the store when he comes to the home screen, and it goes with them.
    if (taken || !isHis || !isMeant(copy.content) || (isOld && photos.length > 0)) continue
    await takeCopy(key, ({ content }) => {
      if (!isOld) taken = content
      // It goes on in another copy: a phone that has forgotten that this one is gone must not bring it back.
      void noteGone(key)
    })
  }
  return taken
}
