import { ChartLine, type LucideIcon, Truck } from 'lucide-preact'
import { openDeepLink } from '../../navigation/linked-screens'
import { getString, type TextKey } from '../../texts/localization'
import { SecondaryButton } from '../../ui/buttons/button'

/** What has no place on the home tab yet, by the name that links have for it. */
const shortcuts: readonly [screenName: string, title: TextKey, Icon: LucideIcon][] = [
  ['mandi_mandiwise_rate', 'shortcut_mandi_rate', ChartLine],
  ['logistics_booking', 'shortcut_truck_booking', Truck],
]

export const Shortcuts = () =>
  shortcuts.map(([screenName, title, Icon]) => (
    <SecondaryButton
      key={screenName}
      id={title}
      title={getString(title)}
      icon={<Icon size={20} strokeWidth={1.5} class="shrink-0" />}
      onTap={() => openDeepLink(screenName)}
    />
  ))
