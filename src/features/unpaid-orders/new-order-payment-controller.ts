import { computed, effect, type Signal, signal } from '@preact/signals'
import { changeOrder, type Order } from '../../backend/orders/order'
import { getSides } from '../../backend/orders/order-sides'
import { loadOwnProfile } from '../../backend/own-profile'
import type { FavouriteCommodities } from '../../backend/payments/order-config'
import {
  type CreatedUnpaidOrder,
  createUnpaidOrderCreation,
  type UnpaidOrderWish,
} from '../../backend/payments/unpaid-order-creation'
import type { CommodityPickerModel } from '../../backend/records/commodity-picker-model'
import type { LocationModel } from '../../backend/records/location-model'
import type { UserAgentModel } from '../../backend/records/user-agent-model'
import { UserProfileSingleton } from '../../backend/records/user-profile-singleton'
import { AppPreferences, getUserRoleEnum } from '../../core/app-preferences'
import { getToday } from '../../core/dates'
import { KeptFields, keptUploads } from '../../core/forms/kept-fields'
import { KeptForm, type KeptState } from '../../core/forms/kept-forms'
import { presentDay } from '../../core/forms/present-day'
import { getFormattedAmount, toTypedAmount, toWholeRupees } from '../../core/money'
import { CreationForm } from '../../core/once/creation-form'
import { mapOutcome } from '../../core/outcome'
import type { KeptNewOrder, NewOrderPaymentProps } from '../../navigation/payment-intents'
import { fill } from '../../texts/fill'
import { getString } from '../../texts/localization'
import { getFieldError, getPlainText } from '../../ui/fields/field-rules'
import { createUploadList, protectStored } from '../../ui/photos/add-file'

/** What the form asks for, from top to bottom. */
export const stepNames = ['party', 'total', 'amountNow', 'commodity', 'photos'] as const
export type StepName = (typeof stepNames)[number]

/** What the whole order costs, and how much of that is paid now. */
export type AmountName = 'total' | 'amountNow'

export type PlaceName = 'source' | 'destination'

type Place = LocationModel | undefined

const toCommodity = ({ id, name, url }: FavouriteCommodities): CommodityPickerModel => ({
  id,
  commodityMap: { default_lang: name },
  categoryMap: {},
  imageUrl: url,
})

const unlessNowhere = (place: Place) => (place?.districtId ? place : undefined)

const tellLimit = (key: 'toast_min_order_amount' | 'toast_max_order_amount', limit: number) =>
  fill(getString(key), getFormattedAmount(limit))

/** The order that a trader describes in order to pay for it, and how much he pays now. */
export class NewOrderPaymentController extends CreationForm<UnpaidOrderWish, CreatedUnpaidOrder> {
  readonly role = getUserRoleEnum()
  readonly favourites: readonly CommodityPickerModel[]
  readonly counterparty: Signal<UserAgentModel | undefined>
  readonly commodity: Signal<CommodityPickerModel | undefined>
  /** As the fields show them: "1,25,000". */
  readonly amounts: Record<AmountName, Signal<string>> = { total: signal(''), amountNow: signal('') }
  readonly mistakes: Record<AmountName, Signal<string | undefined>> = {
    total: signal(undefined),
    amountNow: signal(undefined),
  }
  /** yyyy-MM-dd */
  readonly date = signal(getToday())
  private readonly offeredDate = signal(this.date.peek())
  private readonly makePresent = presentDay(this.date, this.offeredDate)
  readonly photos = createUploadList(AppPreferences.maxImagesAllowed)
  private readonly chosenPlaces = { source: signal<Place>(undefined), destination: signal<Place>(undefined) }
  private readonly minimum = AppPreferences.minAmountAllowed
  private readonly maximum = AppPreferences.maxAmountAllowed
  private order?: Order
  override readonly kept: KeptForm

  constructor({ counterparty, favourites, isFromUnpaidOrders, sourcePage, kept }: NewOrderPaymentProps) {
    super()
    this.counterparty = signal(counterparty)
    this.favourites = favourites.map(toCommodity)
    this.commodity = signal(this.favourites.length === 1 ? this.favourites[0] : undefined)
    const fields = new KeptFields({
      ...this.amounts,
      ...this.chosenPlaces,
      party: this.counterparty,
      commodity: this.commodity,
      date: this.date,
      offeredDate: this.offeredDate,
      photos: keptUploads(this.photos),
    })
    fields.restore(kept ?? {})
    const opener = { favourites, isFromUnpaidOrders, sourcePage }
    const getKept = (): Omit<KeptNewOrder, keyof KeptState> => ({ opener, ...fields.read() })
    this.kept = new KeptForm('newOrder', () => (this.isBegun ? getKept() : undefined), kept?.key)
    this.renewDay()
  }

  private get isBegun() {
    const { total, amountNow } = this.amounts
    return [total, amountNow].some((text) => text.peek() !== '') || this.photos.stored.peek().length > 0
  }

  readonly getRupees = (name: AmountName) => toWholeRupees(toTypedAmount(this.amounts[name].value))

  /** Nobody pays more than the order costs. */
  readonly getRules = (name: AmountName) => {
    const maxValue = name === 'total' ? this.maximum : this.getRupees('total')
    return {
      minValue: this.minimum,
      maxValue,
      minError: tellLimit('toast_min_order_amount', this.minimum),
      maxError: tellLimit('toast_max_order_amount', maxValue),
    }
  }

  private isAllowed(name: AmountName) {
    const { minValue, maxValue } = this.getRules(name)
    const amount = this.getRupees(name)
    return amount >= minValue && amount <= maxValue
  }

  /** Which steps hold what they ask for. */
  readonly isFilled = computed(
    (): Record<StepName, boolean> => ({
      party: this.counterparty.value !== undefined,
      total: this.isAllowed('total'),
      amountNow: this.isAllowed('amountNow'),
      commodity: this.commodity.value !== undefined,
      photos: this.photos.files.value.length > 0,
    }),
  )

  /** The first that doesn't. */
  readonly nextStep = computed(() => stepNames.find((name) => !this.isFilled.value[name]))

  /** Photos can be left out. */
  readonly isComplete = computed(() => this.nextStep.value === undefined || this.nextStep.value === 'photos')

  /** The goods go from the supplier to the buyer, unless he picks other places. */
  readonly places = computed((): Record<PlaceName, Place> => {
    const { source, destination } = this.chosenPlaces
    const { la, ca } = getSides(UserProfileSingleton.userData.value?.district, this.counterparty.value?.district)
    return { source: source.value ?? unlessNowhere(la), destination: destination.value ?? unlessNowhere(ca) }
  })

  protected readonly creation = createUnpaidOrderCreation({
    getRest: () => ({
      source_district_id: this.places.peek().source?.districtId ?? null,
      target_district_id: this.places.peek().destination?.districtId ?? null,
      images: this.photos.stored.peek().map(({ url }) => url),
    }),
    onRead: (order) => {
      this.order = order
    },
  })

  protected readonly wish = computed((): UnpaidOrderWish | undefined => {
    if (!this.isComplete.value) return undefined
    const { ca: caId, la: laId } = getSides(AppPreferences.userId, this.counterparty.value?.userId ?? '')
    return {
      caId,
      laId,
      commodityId: String(this.commodity.value?.id),
      creatorRole: this.role,
      date: this.date.value,
      totalAmount: String(this.getRupees('total')),
      isPaidAtOnce: true,
    }
  })

  /** What he pays now may be too much since the order costs less; a form that opens again may hold any mistake. */
  private readonly check = (name: AmountName) => {
    const rules = this.getRules(name)
    const amount = this.amounts[name].peek()
    if (amount) this.mistakes[name].value = getFieldError(getPlainText(amount), rules)
  }

  /** Follows what is filled in. Returns the way to stop. */
  readonly follow = () => {
    const stops = [effect(() => this.check('total')), effect(() => this.check('amountNow')), this.watchEqual()]
    return () => {
      for (const stop of stops) stop()
    }
  }

  /** Where he himself is at home. */
  readonly load = loadOwnProfile

  readonly chooseCounterparty = (party: UserAgentModel) => {
    this.chosenPlaces[this.role === 'ca' ? 'source' : 'destination'].value = undefined
    this.counterparty.value = party
  }

  readonly choosePlace = (name: PlaceName, place: LocationModel) => {
    this.chosenPlaces[name].value = place
  }

  /** Midnight may have passed since the form was looked at. */
  readonly renewDay = () => {
    if (this.isUnsent) this.makePresent()
  }

  protected override beforeSending() {
    this.makePresent()
  }

  /** Creates the order, or only reads it where it exists already. */
  readonly createOrder = async () => {
    const outcome = await this.send()
    const party = { [this.role === 'ca' ? 'la' : 'ca']: this.counterparty.peek() }
    // The reply tells little of him, and maybe not what it costs; the payment needs all. Nothing is paid of a new order.
    return (
      outcome &&
      mapOutcome(outcome, (): Order => {
        const total = this.order!.totalAmount || String(this.getRupees('total'))
        const amounts = { total_amount: total, unsettled_amount: this.order!.balanceAmount || total }
        return Object.assign(changeOrder(this.order!, amounts), { ...party, isNew: true })
      })
    )
  }

  protected override protectFiles() {
    return protectStored(this.photos)
  }

  protected override dropFiles() {
    this.photos.drop()
  }
}
