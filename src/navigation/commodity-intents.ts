import type { CommodityPickerModel } from '../backend/records/commodity-picker-model'
import { openScreen } from './open-screen'
import { choose } from './until-quiet'

interface Options {
  /** What is chosen already, where only one commodity can be. */
  preSelectedItem?: CommodityPickerModel | undefined
  /** The same where several can be. */
  preSelectedItemsList?: readonly CommodityPickerModel[] | undefined
  triggerCommoditySelectEvent?: boolean
}

export interface CommodityPickerProps extends Options {
  isSingleSelection: boolean
  /** The opener's name in the events. */
  screen: string
}

/** Lets the trader choose one or several commodities for what is saved at once; nothing comes back when he leaves without. */
export const pickCommodities = (isSingleSelection: boolean, screen: string, options: Options = {}) =>
  openScreen<readonly CommodityPickerModel[], CommodityPickerProps>(
    () =>
      import('../features/commodities/commodity-picker-screen').then(
        ({ CommodityPickerScreen }) => CommodityPickerScreen,
      ),
    { isSingleSelection, screen, ...options },
  ).closed

/** The same for a form, on which they are filled in. */
export const commodityPickerScreenIntent = (...how: Parameters<typeof pickCommodities>) =>
  choose(pickCommodities(...how))
