import { computed, signal } from '@preact/signals'
import { feedStore } from '../../backend/market/feed-store'
import { ownMarketChanged } from '../../backend/market/market-news'
import { createPostCreation, type PostWish, type PublishedPost } from '../../backend/market/post-creation'
import { getCommodityName } from '../../backend/records/commodity-picker-model'
import { getDisplayAddress } from '../../backend/records/district'
import type { DSMasterDataModel } from '../../backend/records/ds-master-data-model'
import type { LocationModel } from '../../backend/records/location-model'
import { getUserRoleEnum } from '../../core/app-preferences'
import { isOnline } from '../../core/connection'
import { getToday } from '../../core/dates'
import { KeptFields, keptUploads } from '../../core/forms/kept-fields'
import { KeptForm } from '../../core/forms/kept-forms'
import { toAmount, toKilograms, unitPricePerKg, withDecimal } from '../../core/money'
import { CreationForm } from '../../core/once/creation-form'
import { tidyName } from '../../core/text-checks'
import { sendGlobalEvent } from '../../platform/analytics'
import { createUploadList, protectStored } from '../../ui/photos/add-file'
import { getPhotoLimit } from './photo-limit'
import { findMissingRate, findMistake, type PostDraft, readPhone } from './post-checks'

/** 007 becomes 7, and 12.50 becomes 12.5. */
const plainNumber = (text: string) => toAmount(text)?.toFixed() ?? ''

type TextName = Exclude<keyof PostDraft, 'place'>

/** The post that a trader writes: what he sells or wants to buy, at which price, and whom to ask. */
export class PostForm extends CreationForm<PostWish, PublishedPost> {
  readonly isSupply = getUserRoleEnum() === 'la'
  /** As the fields and chips have them. */
  readonly texts = {
    commodity: signal(''),
    variety: signal(''),
    minPrice: signal(''),
    maxPrice: signal(''),
    rateUnit: signal(''),
    quantity: signal(''),
    quantityUnit: signal(''),
    organisation: signal(''),
    contactName: signal(''),
    phone: signal(''),
    email: signal(''),
  } satisfies Record<TextName, unknown>
  /** "" for a name that he has typed. */
  readonly commodityId = signal('')
  readonly place = signal<LocationModel | undefined>(undefined)
  readonly photos
  /** He is asked only for what the app doesn't know of him. */
  readonly asksFor: Readonly<Record<'organisation' | 'contactName' | 'phone' | 'email', boolean>>
  private readonly day = signal(getToday())
  private countedKey = ''
  override readonly kept: KeptForm
  protected readonly creation = createPostCreation(
    () => this.photos.stored.peek().map(({ url }) => url),
    (key) => this.countOnce(key),
  )

  constructor(
    readonly config: DSMasterDataModel,
    /** What he had filled in when the phone threw the page away. */
    kept: object = {},
  ) {
    super()
    this.photos = createUploadList(getPhotoLimit(config))
    const { organisation, contactName, mobileNumber, place, commodity } = feedStore.ownFacts
    const { texts } = this
    texts.organisation.value = organisation
    texts.contactName.value = contactName
    texts.phone.value = mobileNumber
    if (place?.districtId) this.place.value = place
    if (commodity) this.chooseCommodity({ id: String(commodity.id), name: getCommodityName(commodity) })
    const asksForName = !contactName.trim()
    const asksForPhone = !readPhone(mobileNumber)
    this.asksFor = {
      organisation: !organisation.trim(),
      contactName: asksForName,
      phone: asksForPhone,
      email: asksForName || asksForPhone,
    }
    // What he isn't asked for may have changed in his profile since.
    const asked = Object.entries(texts).filter(([name]) => this.asksFor[name as keyof PostForm['asksFor']] !== false)
    const fields = new KeptFields({
      ...Object.fromEntries(asked),
      commodityId: this.commodityId,
      // `null` once he has taken it out: what a copy lacks is as in a new form.
      place: {
        peek: () => this.place.peek() ?? null,
        take: (kept: LocationModel | null) => {
          this.place.value = kept ?? undefined
        },
      },
      photos: keptUploads(this.photos),
    })
    const untouched = JSON.stringify(fields.read())
    fields.restore(kept)
    this.kept = new KeptForm('post', () => {
      const content = fields.read()
      return JSON.stringify(content) === untouched ? undefined : content
    })
  }

  readonly chooseCommodity = ({ id, name }: { id: string; name: string }) => {
    this.texts.commodity.value = name
    this.commodityId.value = id
  }

  private readonly draft = computed((): PostDraft => {
    const texts = Object.entries(this.texts).map(([name, { value }]) => [name, tidyName(value)])
    return { ...(Object.fromEntries(texts) as Record<TextName, string>), place: this.place.value?.districtId ?? '' }
  })

  /** Without a commodity there is nothing to publish; whatever else is missing he is told. */
  readonly isStarted = computed(() => this.draft.value.commodity !== '')

  readonly findMistake = () => findMistake(this.draft.peek(), this.isSupply, this.config)

  /** Returns why none can be chosen yet. */
  readonly chooseRateUnit = (unitId: string) => {
    const missing = findMissingRate(this.draft.peek(), this.isSupply)
    if (!missing) this.texts.rateUnit.value = unitId
    return missing
  }

  readonly chooseQuantityUnit = (unitId: string) => {
    if (!this.draft.peek().quantity) return 'pleaseAddTradeVolumeFirst'
    this.texts.quantityUnit.value = unitId
    return undefined
  }

  /** A unit goes with the number for which it was chosen. */
  readonly dropRateUnit = (minPrice: string) => {
    if (!minPrice) this.texts.rateUnit.value = ''
  }

  readonly dropQuantityUnit = (quantity: string) => {
    if (!quantity) this.texts.quantityUnit.value = ''
  }

  protected readonly wish = computed((): PostWish => {
    const draft = this.draft.value
    return {
      kind: this.isSupply ? 'SUPPLY' : 'DEMAND',
      day: this.day.value,
      commodity_name: draft.commodity,
      commodity_id: this.commodityId.value,
      contact_name: draft.contactName,
      contact_email: draft.email,
      commodity_quantity_id: draft.quantityUnit,
      commodity_quantity_value: plainNumber(draft.quantity),
      contact_organisation: draft.organisation,
      contact_phonenumber: readPhone(draft.phone) ?? '',
      district_id: draft.place,
      min_price: plainNumber(draft.minPrice),
      max_price: plainNumber(draft.maxPrice),
      variety: draft.variety,
      rate_range_id: draft.rateUnit,
    }
  })

  /** What never leaves the phone isn't counted as submitted. */
  private countOnce(key: string) {
    if (key === this.countedKey || !isOnline.peek()) return
    this.countedKey = key
    sendGlobalEvent('app_ds_feed_requirements_submit', 'CLICK', this.getDetails())
  }

  /** As the event tells it: weights and prices in kilograms, "null" for what is absent. */
  private getDetails() {
    const { commodity, variety, quantity, quantityUnit, rateUnit, minPrice, maxPrice } = this.draft.peek()
    const place = this.place.peek()
    const perKg = (price: string) => unitPricePerKg(rateUnit, price) ?? 'null'
    return {
      commodity,
      quantity: `${quantity} ${feedStore.unitName(quantityUnit) || 'null'}`,
      location: place ? getDisplayAddress(place) : '',
      variety,
      photos_count: String(this.photos.files.peek().length),
      rate_min: perKg(minPrice),
      rate_max: perKg(maxPrice),
      rate_unit: feedStore.unitName(rateUnit),
      trade_volume: withDecimal(toKilograms(quantity || 0, quantityUnit)) ?? 'null',
    }
  }

  protected override beforeSending() {
    this.day.value = getToday()
  }

  readonly publish = this.send

  protected override protectFiles() {
    return protectStored(this.photos)
  }

  protected override dropFiles() {
    this.photos.drop()
  }

  /** Once it was sent, it may stand among his own. */
  override leave() {
    super.leave()
    if (this.hasBeenSent) ownMarketChanged.emit()
  }
}
