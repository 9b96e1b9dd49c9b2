import { computed, signal } from '@preact/signals'
import { getCommoditiesList } from '../../backend/commodity-cache'
import { createOrderCreation } from '../../backend/orders/order-creation'
import type { CreatedOrder, OrderWish } from '../../backend/orders/order-post-model'
import { getSides } from '../../backend/orders/order-sides'
import { loadOwnProfile } from '../../backend/own-profile'
import { type CommodityPickerModel, getCommodityName } from '../../backend/records/commodity-picker-model'
import { getDisplayAddress } from '../../backend/records/district'
import type { UserAgentModel } from '../../backend/records/user-agent-model'
import { UserProfileSingleton } from '../../backend/records/user-profile-singleton'
import { AppPreferences, getUserRoleEnum } from '../../core/app-preferences'
import { convertDate, ddMMMyyyy } from '../../core/dates'
import { KeptFields, keptPhotos } from '../../core/forms/kept-fields'
import { KeptForm, type KeptState } from '../../core/forms/kept-forms'
import { getFormattedAmount, toTypedAmount } from '../../core/money'
import { CreationForm } from '../../core/once/creation-form'
import type { UploadFileModel } from '../../core/upload-list'
import type { CreateOrderProps, KeptOrder } from '../../navigation/order-intents'
import { removeUploadedFile } from '../../platform/object-store'

/** The one order that a trader is recording. Its steps show it and fill it in. */
export class CreateOrderController extends CreationForm<OrderWish, CreatedOrder> {
  readonly creatorRole = getUserRoleEnum()
  readonly userAgentModel = signal<UserAgentModel | undefined>(undefined)
  /** All of them stored. */
  readonly images = signal<readonly UploadFileModel[]>([])
  /** As the field shows it: "1,25,000", or "1,25,000." when a point was typed. */
  readonly totalAmount = signal('')
  /** What the fields say of it, the same in both steps. */
  readonly amountError = signal<string | undefined>(undefined)
  /** yyyy-MM-dd, "" until one is picked. */
  readonly date = signal('')
  readonly minAmount = AppPreferences.minAmountAllowed
  readonly maxAmount = AppPreferences.maxAmountAllowed
  private readonly chosenCommodity = signal<CommodityPickerModel | undefined>(undefined)
  private readonly postedCommodity = signal<CommodityPickerModel | undefined>(undefined)
  private proposed?: CommodityPickerModel | undefined

  /**
   * Until he chooses one: that of the post, none where its name was only typed, else the first that he deals in. Once he
   * has seen it, it stays, whatever comes with a newer profile.
   */
  readonly commodity = computed(() => {
    const [first] = UserProfileSingleton.getBusinessItems()
    this.proposed ??= first && this.opener.commodityId !== undefined ? this.postedCommodity.value : first
    return this.chosenCommodity.value ?? this.proposed
  })

  readonly isComplete = computed(() => {
    const amount = toTypedAmount(this.totalAmount.value)
    const isAllowed = amount?.gt(0) && amount.gte(this.minAmount) && amount.lte(this.maxAmount)
    return !!isAllowed && this.date.value !== '' && this.commodity.value !== undefined
  })

  /** The goods go from the supplier to the buyer. */
  readonly places = computed(() => {
    const district = this.userAgentModel.value?.district
    const { la: source, ca: destination } = getSides(
      UserProfileSingleton.getUserLocation(),
      district ? getDisplayAddress(district) : '',
    )
    return { source, destination }
  })

  protected readonly creation
  override readonly kept: KeptForm

  constructor(readonly opener: CreateOrderProps) {
    super()
    this.userAgentModel.value = opener.kept?.party ?? opener.userAgentModel
    this.fields.restore(opener.kept ?? {})
    this.kept = new KeptForm('order', () => this.getKept(), opener.kept?.key)
    this.creation = createOrderCreation({
      source: opener.source,
      getImageUrls: () => this.images.peek().map(({ url }) => url),
    })
  }

  private readonly fields = new KeptFields({
    commodity: { peek: () => this.commodity.peek(), take: (kept: CommodityPickerModel) => this.chooseCommodity(kept) },
    totalAmount: this.totalAmount,
    date: this.date,
    photos: keptPhotos(this.images),
  })

  /** Nothing before he has said with whom. */
  private getKept(): Omit<KeptOrder, keyof KeptState> | undefined {
    const party = this.userAgentModel.peek()
    const { source, commodityId, postId, userAgentModel } = this.opener
    return (
      party && {
        opener: { source, commodityId, postId },
        party,
        isPartyGiven: userAgentModel !== undefined,
        ...this.fields.read(),
      }
    )
  }

  /** What the first steps can do without: so far nobody waits for it. */
  readonly load = async () => {
    const { commodityId } = this.opener
    await Promise.all([
      loadOwnProfile(),
      commodityId &&
        getCommoditiesList().then((all) => {
          this.postedCommodity.value = all.find(({ id }) => String(id) === commodityId)
        }),
    ])
  }

  readonly chooseCommodity = (commodity: CommodityPickerModel) => {
    this.chosenCommodity.value = commodity
  }

  /** As events tell them. */
  getDetails() {
    const commodity = this.commodity.peek()
    return {
      amount: getFormattedAmount(this.totalAmount.peek()),
      commodity: commodity ? getCommodityName(commodity) : '',
      date: convertDate(this.date.peek(), ddMMMyyyy),
    }
  }

  protected readonly wish = computed((): OrderWish | undefined => {
    if (!this.isComplete.value) return undefined
    const { ca: caId, la: laId } = getSides(
      UserProfileSingleton.userData.value?.userId || AppPreferences.userId,
      this.userAgentModel.value?.userId ?? '',
    )
    return {
      caId,
      laId,
      commodityId: String(this.commodity.value?.id),
      creatorRole: this.creatorRole,
      date: this.date.value,
      totalAmount: String(toTypedAmount(this.totalAmount.value)),
      postId: this.opener.postId,
    }
  })

  readonly createOrder = this.send

  protected override dropFiles() {
    for (const { url } of this.images.peek()) void removeUploadedFile(url)
  }
}
