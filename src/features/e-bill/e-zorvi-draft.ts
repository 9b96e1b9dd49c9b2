import { batch, computed, signal } from '@preact/signals'
import type { EZorviDynamicDataModel } from '../../backend/e-bill/e-zorvi-dynamic-data-model'
import { EZorviPdfs } from '../../backend/e-bill/e-zorvi-pdf'
import { type EZorviPostModel, getBillTotals } from '../../backend/e-bill/e-zorvi-post-model'
import type { LotItem } from '../../backend/e-bill/lot-item'
import { type CommodityPickerModel, getCommodityName } from '../../backend/records/commodity-picker-model'
import type { UserAgentModel } from '../../backend/records/user-agent-model'
import type { UserProfileData } from '../../backend/records/user-profile-data'
import { getUserRoleEnum } from '../../core/app-preferences'
import { convertDate, ddMMMMyyyyNoHyphen } from '../../core/dates'
import { KeptFields } from '../../core/forms/kept-fields'
import type { KeptState } from '../../core/forms/kept-forms'
import { presentDay } from '../../core/forms/present-day'
import type { KeptBill } from '../../navigation/e-bill-intents'
import { getString } from '../../texts/localization'
import { Deductions } from './deductions'
import { LotForm } from './lot-form'

export type ZorviKind = KeptBill['kind']

/** What every bill of a trader is made with. */
export interface EZorviSetup {
  readonly config: EZorviDynamicDataModel
  readonly creator: UserProfileData
}

/** The one bill that a trader is writing. Its pages show it and fill it in. */
export class EZorviDraft {
  readonly creatorRole = getUserRoleEnum()
  /** The kind by its name, as the bill carries it. */
  readonly zorviType: string
  readonly party = signal<UserAgentModel | undefined>(undefined)
  readonly commodity = signal<CommodityPickerModel | undefined>(undefined)
  /** yyyy-MM-dd, "" until he has come to it. */
  readonly date = signal('')
  private readonly offeredDate = signal('')
  readonly renewDay = presentDay(this.date, this.offeredDate)
  readonly truckDetail = signal('')
  readonly lots = signal<readonly LotItem[]>([])
  /** The one that he is typing. */
  readonly newLot: LotForm
  readonly deductions: Deductions
  readonly pdfs = new EZorviPdfs()
  private readonly fields: KeptFields

  constructor(
    readonly kind: ZorviKind,
    readonly setup: EZorviSetup,
    kept?: KeptBill,
  ) {
    this.zorviType = getString(kind === 'commission' ? 'ezorvi_type_commission' : 'ezorvi_type_bilti')
    this.deductions = new Deductions(setup.config)
    this.newLot = new LotForm(setup.config, this.lots)
    const { texts, weightUnit, priceUnit, hasChosenUnit } = this.newLot
    this.fields = new KeptFields({
      commodity: this.commodity,
      date: this.date,
      offeredDate: this.offeredDate,
      truckDetail: this.truckDetail,
      lots: this.lots,
      ...texts,
      weightUnit,
      priceUnit,
      hasChosenUnit,
      deductions: this.deductions.kept,
    })
    this.party.value = kept?.party
    this.fields.restore(kept ?? {})
  }

  /** As it lies on the phone; nothing before he has said with whom. */
  readonly getKept = (): Omit<KeptBill, keyof KeptState> | undefined => {
    const { kind, setup } = this
    const party = this.party.peek()
    return party && { kind, config: setup.config, party, ...this.fields.read() }
  }

  /** "Commission E-Zorvi" */
  get title() {
    return `${this.zorviType} ${getString('ezorvi')}`
  }

  /** Only a buyer earns a commission. */
  get hasCommission() {
    return this.kind === 'commission' && this.creatorRole === 'ca'
  }

  /** What a supplier writes before the buyer has sold the goods is an estimate. */
  get isTentative() {
    return this.kind === 'commission' && this.creatorRole === 'la'
  }

  get isExpenseAllowed() {
    const { isCommissionExpenseAllowed, isBiltiExpenseAllowed } = this.setup.config
    return this.kind === 'commission' ? isCommissionExpenseAllowed : isBiltiExpenseAllowed
  }

  readonly commodityName = computed(() => (this.commodity.value ? getCommodityName(this.commodity.value) : ''))

  /** 05 March 2023 */
  readonly displayDate = computed(() => this.date.value && convertDate(this.date.value, ddMMMMyyyyNoHyphen))

  /** With what is taken off in the fields of another page, where he is still changing it. */
  readonly getTotals = ({ commissionPercent, expenses } = this.deductions) =>
    getBillTotals({
      lots: this.lots.value,
      commissionPercent: commissionPercent.value,
      expenses: expenses.value,
    })

  readonly totals = computed(() => this.getTotals())

  readonly chooseCommodity = (commodity: CommodityPickerModel, { keepsLots }: { keepsLots: boolean }) =>
    batch(() => {
      this.commodity.value = commodity
      if (!keepsLots) this.lots.value = []
    })

  readonly addLot = (lot: LotItem) => {
    this.lots.value = [...this.lots.peek(), lot]
  }

  /** Without another one in its place, the lot is gone. */
  readonly replaceLot = (lot: LotItem, ...others: readonly LotItem[]) => {
    this.lots.value = this.lots.peek().flatMap((one) => (one === lot ? others : [one]))
  }

  /** Complete on all pages behind the choice of party and commodity. */
  readonly getBill = (): EZorviPostModel => ({
    zorviType: this.zorviType,
    creatorRole: this.creatorRole,
    creator: this.setup.creator,
    party: this.party.value!,
    commodity: this.commodity.value!,
    date: this.date.value,
    truckDetail: this.truckDetail.value,
    lots: this.lots.value,
    commissionPercent: this.deductions.commissionPercent.value,
    expenses: this.deductions.expenses.value,
  })

  /** As events tell them. */
  getDetails() {
    return {
      [this.creatorRole === 'ca' ? 'loader_name' : 'buyer_name']: this.party.peek()?.firstName,
      commodity_name: this.commodityName.peek(),
      date: this.displayDate.peek(),
      truck_no: this.truckDetail.peek(),
    }
  }
}
