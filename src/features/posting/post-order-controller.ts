import { computed, signal } from '@preact/signals'
import { feedStore } from '../../backend/market/feed-store'
import {
  createPostOrderCreation,
  getPostOrdersInDoubt,
  type PostOrderWish,
} from '../../backend/market/post-order-creation'
import { type RateChangesModel, withRate } from '../../backend/market/rate-changes-model'
import type { CreatedOrder } from '../../backend/orders/order-post-model'
import { getSides } from '../../backend/orders/order-sides'
import { loadOwnProfile } from '../../backend/own-profile'
import { AppPreferences, getUserRoleEnum } from '../../core/app-preferences'
import { getToday } from '../../core/dates'
import { getTotalAmount, toAmount, toKilograms, withDecimal } from '../../core/money'
import { CreationForm } from '../../core/once/creation-form'
import { Submit } from '../../core/once/submit'
import type { Outcome } from '../../core/outcome'
import type { PostOrderProps } from '../../navigation/market-intents'
import { createUploadList, protectStored } from '../../ui/photos/add-file'
import { getPhotoLimit } from './photo-limit'

/** Whole loads are weighed in tonnes or quintals, whatever the unit of the rate. */
const weightUnits = ['1', '2']

/** The one order that a trader makes on a managed client's post. Both of its steps show it. */
export class PostOrderController extends CreationForm<PostOrderWish, CreatedOrder> {
  readonly role = getUserRoleEnum()
  /** It costs what the trader has last read and agreed to. */
  readonly post
  /** He hasn't known that rate when he filled in the weight. */
  readonly isRateNew = signal(false)
  /** As the field shows it. */
  readonly weight = signal('')
  /** By its code. */
  readonly weightUnit
  readonly units = computed(
    () => feedStore.value.value?.quantityUnits.filter(({ id }) => weightUnits.includes(id)) ?? [],
  )
  readonly photos = createUploadList(getPhotoLimit(feedStore.value.peek()))
  private readonly day = signal(getToday())
  protected readonly creation = createPostOrderCreation(() => this.photos.stored.peek().map(({ url }) => url))

  constructor({ post }: PostOrderProps) {
    super()
    this.post = signal(post)
    this.weightUnit = signal(weightUnits.includes(post.rateUnit) ? post.rateUnit : '2')
  }

  /** Where he himself is at home. */
  readonly load = loadOwnProfile

  /** What the weight costs at a rate, in whole rupees. */
  readonly getTotal = ({ minPrice, rateUnit }: Pick<RateChangesModel, 'minPrice' | 'rateUnit'>) =>
    getTotalAmount({ weight: this.weight.value, weightUnit: this.weightUnit.value }, { rate: minPrice, rateUnit }) ?? 0

  readonly total = computed(() => this.getTotal(this.post.value))
  readonly isComplete = computed(() => this.total.value >= 1)

  /** "2500.0" */
  getKilograms() {
    return withDecimal(toKilograms(this.weight.peek(), this.weightUnit.peek()))
  }

  /** How much can be ordered on the post, when this is more: "25.0 Tonne". */
  getExceededLimit(): string | undefined {
    const unit = this.weightUnit.peek()
    const [limit, ordered] = [toAmount(this.post.peek().quantityLimit), toKilograms(this.weight.peek(), unit)]
    if (!limit || !ordered?.gt(limit)) return undefined
    return `${withDecimal(limit.div(toKilograms(1, unit)!))} ${feedStore.unitName(unit)}`
  }

  readonly takeRate = (rate: RateChangesModel) => {
    this.post.value = withRate(this.post.peek(), rate)
    this.isRateNew.value = true
  }

  protected readonly wish = computed((): PostOrderWish => {
    const { owner, commodityId, postId, minPrice, rateUnit } = this.post.value
    const { ca: caId, la: laId } = getSides(AppPreferences.userId, owner?.userId ?? '')
    return {
      caId,
      laId,
      commodityId,
      creatorRole: this.role,
      date: this.day.value,
      totalAmount: String(this.total.value),
      postId,
      quantity: toAmount(this.weight.value)?.toFixed() ?? '',
      quantityUnit: this.weightUnit.value,
      rate: String(minPrice),
      rateUnit,
    }
  })

  protected override beforeSending() {
    this.day.value = getToday()
  }

  readonly createOrder = new Submit(async () => (await this.findEarlier()) ?? this.send()).run

  /**
   * The rate of the day may have changed since his phone went out: as much of the same post as he has sent already today
   * is that order, at the rate to which he agreed then. Nothing where there is none.
   */
  private async findEarlier(): Promise<Outcome<CreatedOrder> | undefined> {
    const wish = this.wish.peek()
    const earlier = await this.creation.settle(getPostOrdersInDoubt(wish))
    if (!earlier) return undefined
    const { status } = earlier.outcome
    // Where the list of his orders fails as such, nobody is kept from ordering.
    if (status === 'failed' || status === 'refused') return undefined
    earlier.tell()
    return earlier.outcome as Outcome<CreatedOrder>
  }

  protected override protectFiles() {
    return protectStored(this.photos)
  }

  protected override dropFiles() {
    this.photos.drop()
  }
}
