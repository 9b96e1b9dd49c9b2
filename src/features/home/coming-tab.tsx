import { getUserRoleEnum, type RoleEnum } from '../../core/app-preferences'
import type { HomeTabProps } from '../../navigation/home-intents'
import { getString, type TextKey } from '../../texts/localization'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'

/** Stands where something is still to come. */
export const NotAvailable = () => (
  <p class="flex h-full items-center justify-center p-8 subTitle1_16ptRegular text-ink-soft">
    {getString('notAvailable')}
  </p>
)

/** A tab that so far has only its title. */
export const comingTab = (title: Readonly<Record<RoleEnum, TextKey>>) =>
  class extends BaseScreen<HomeTabProps> {
    protected override readonly ownsPage = false

    override getToolBar() {
      return <ToolBar title={getString(title[getUserRoleEnum()])} />
    }

    override getBody() {
      return <NotAvailable />
    }
  }
