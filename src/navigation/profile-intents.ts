import type { CommodityPickerModel } from '../backend/records/commodity-picker-model'
import { openScreen } from './open-screen'

/** The trader's own profile. */
export const viewProfileIntent = () =>
  void openScreen(
    () => import('../features/profile/view-profile-screen').then(({ ViewProfileScreen }) => ViewProfileScreen),
    {},
    { link: ['profile'] },
  )

/** Where he changes who he is. Open it only with his current profile: what the form shows is sent back with it. */
export const editProfileIntent = () =>
  void openScreen(
    () => import('../features/profile/edit-profile-screen').then(({ EditProfileScreen }) => EditProfileScreen),
    {},
  )

/** Where he chooses the commodities in which he deals. */
export const manageCommodityIntent = () =>
  void openScreen(
    () => import('../features/profile/manage-commodity-screen').then((file) => file.ManageCommodityScreen),
    {},
  )

export interface EditCommoditiesProps {
  commodities: readonly CommodityPickerModel[]
}

/** Lets the trader take some of the commodities away, and gives those that are left. Nothing is saved there. */
export const editCommoditiesIntent = (commodities: readonly CommodityPickerModel[]) =>
  openScreen<readonly CommodityPickerModel[], EditCommoditiesProps>(
    () => import('../features/profile/edit-commodity-screen').then(({ EditCommodityScreen }) => EditCommodityScreen),
    { commodities },
  ).closed

/** Moves the account to another mobile number; true once that is done. */
export const changeNumberIntent = () =>
  openScreen<true>(
    () => import('../features/login/change-number-screen').then(({ ChangeNumberScreen }) => ChangeNumberScreen),
    {},
  ).closed
