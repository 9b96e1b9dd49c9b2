import { signal } from '@preact/signals'
import { Trash2 } from 'lucide-preact'
import { type CommodityPickerModel, getCommodityName } from '../../backend/records/commodity-picker-model'
import { commodityPickerScreenIntent } from '../../navigation/commodity-intents'
import type { EditCommoditiesProps } from '../../navigation/profile-intents'
import { fillIn } from '../../navigation/until-quiet'
import { getString } from '../../texts/localization'
import { BottomButton } from '../../ui/buttons/button'
import { Pressable } from '../../ui/buttons/pressable'
import { askGenericDialog } from '../../ui/overlays/question-dialog'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { CommodityPicture } from '../../ui/pictures/commodity-picture'
import { online } from './profile-options'

/** Takes commodities off the trader's list. Whoever has opened it gets what is left, and saves that. */
export class EditCommodityScreen extends BaseScreen<EditCommoditiesProps> {
  private readonly commodities = signal(this.props.commodities)

  override onBackPressed() {
    this.context?.close(this.commodities.peek())
  }

  private readonly remove = async ({ id }: CommodityPickerModel) => {
    const isWanted = await askGenericDialog({
      title: getString('confirmDeleteCommodity'),
      description: getString('youCanAddCommodityAgain'),
      negativeText: getString('no'),
      positiveText: getString('yes'),
    })
    if (!isWanted) return
    this.commodities.value = this.commodities.peek().filter((commodity) => commodity.id !== id)
    fillIn(this.context)
  }

  /** Nobody deals in nothing: the last one can only make room for others. */
  private readonly replaceLast = async () => {
    const isWanted = await askGenericDialog({
      title: getString('changeCommodityWithQuestion'),
      description: getString('youNeedToAddAnotherCommodity'),
      negativeText: getString('no'),
      positiveText: getString('addAnother'),
    })
    if (!isWanted) return
    const preSelectedItemsList = this.commodities.peek()
    this.commodities.value =
      (await commodityPickerScreenIntent(false, 'profile', { preSelectedItemsList })) ?? preSelectedItemsList
  }

  private readonly drawCommodity = (commodity: CommodityPickerModel) => {
    const name = getCommodityName(commodity)
    const isLast = this.commodities.value.length === 1
    return (
      <li key={commodity.id} class="flex items-center gap-4 border-line border-b py-2 pr-4 pl-2">
        <Pressable
          id={`btnDelete_${commodity.id}`}
          label={`${getString('remove')} ${name}`}
          onTap={online(() => (isLast ? this.replaceLast() : this.remove(commodity)))}
          class="flex size-12 shrink-0 items-center justify-center rounded-full text-ink-soft"
        >
          <Trash2 size={24} strokeWidth={1.5} />
        </Pressable>
        <CommodityPicture imageUrl={commodity.imageUrl} isCircular size={64} />
        <span class="h4_20ptRegular min-w-0 flex-1 wrap-anywhere text-ink">{name}</span>
      </li>
    )
  }

  override getToolBar() {
    return <ToolBar title={getString('editCommodities')} onBack={this.performBack} />
  }

  override getBody() {
    return <ul>{this.commodities.value.map(this.drawCommodity)}</ul>
  }

  override getBottomBar() {
    return <BottomButton id="btnDone" title={getString('done')} onTap={this.performBack} />
  }
}
