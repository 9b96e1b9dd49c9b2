/*
 * Lists the commodities of the trader's business and lets him edit them or add more. Both ways
 * start from the list in the profile, open a picker or editor, and end in the same `save`. The
 * screen keeps no list of its own: the shared profile is what it draws and what it hands on.
 */
import { Plus, SquarePen } from 'lucide-preact'
import { getCommodityName } from '../../backend/records/commodity-picker-model'
import { UserProfileSingleton } from '../../backend/records/user-profile-singleton'
import { pickCommodities } from '../../navigation/commodity-intents'
import { editCommoditiesIntent } from '../../navigation/profile-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { SecondaryButton } from '../../ui/buttons/button'
import { Pressable } from '../../ui/buttons/pressable'
import { changeWithLoader } from '../../ui/overlays/loader'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { CommodityPicture } from '../../ui/pictures/commodity-picture'
import { online } from './profile-options'
import { type Commodities, saveCommodities } from './save-commodities'

/** In what the trader deals. */
export class ManageCommodityScreen extends BaseScreen {
  override onScreenReady() {
    sendGlobalEvent('app_profile_my_commodities_screen', 'PAGE_LOAD')
  }

  /**
   * Leaving the picker or editor without a choice gives undefined, and then nothing is sent and no
   * loader appears.
   */
  private async save(commodities: Commodities | undefined) {
    if (commodities) await changeWithLoader(saveCommodities(commodities))
  }

  /**
   * The connection is checked before the editor opens, so nobody works through a list that can't
   * be saved. The items are read at the tap, not when the screen is built, so an earlier save is
   * taken into account.
   */
  private readonly edit = online(async () =>
    this.save(await editCommoditiesIntent(UserProfileSingleton.getBusinessItems())),
  )

  /**
   * The present items go along as already selected, so the picker starts from what he has instead
   * of from nothing.
   */
  private readonly add = online(async () =>
    this.save(
      await pickCommodities(false, 'profile', {
        preSelectedItemsList: UserProfileSingleton.getBusinessItems(),
      }),
    ),
  )

  override getToolBar() {
    return (
      <ToolBar
        title={getString('my_commodity')}
        onBack={this.performBack}
        actions={
          <Pressable
            id="btnEditCommodities"
            onTap={this.edit}
            class="subTitle2_14ptMedium mx-2 flex h-12 items-center gap-2 px-2"
          >
            {getString('edit')}
            <SquarePen size={20} strokeWidth={1.5} />
          </Pressable>
        }
      />
    )
  }

  /**
   * With no commodities the grid is empty, but the button to add some stays. The ids serve as keys
   * and so have to differ within the list.
   */
  override getBody() {
    return (
      <>
        <ul class="grid grid-cols-3 gap-4 p-4">
          {UserProfileSingleton.getBusinessItems().map((commodity) => (
            <li key={commodity.id} class="flex min-w-0 flex-col items-center gap-2">
              <CommodityPicture imageUrl={commodity.imageUrl} isCircular size={80} />
              <span class="body2_14ptRegular max-w-full truncate text-ink">{getCommodityName(commodity)}</span>
            </li>
          ))}
        </ul>
        <div class="p-4">
          <SecondaryButton
            id="btnAddMoreCommodity"
            title={getString('addMoreCommodity')}
            icon={<Plus size={20} />}
            onTap={this.add}
          />
        </div>
      </>
    )
  }
}
