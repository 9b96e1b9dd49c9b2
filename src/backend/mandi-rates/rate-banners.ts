import { AppPreferences, getUserRoleEnum } from '../../core/app-preferences'
import { getMapCheckedList, parseJsonMap } from '../../core/json-readers'
import { readBannerModel } from '../records/banner-model'

/** What the operator wants traders of this role to see among the rates. */
export const getRateBanners = () =>
  getMapCheckedList(
    parseJsonMap(AppPreferences.mandiRateBannersConfig),
    `${getUserRoleEnum()}_banners`,
    readBannerModel,
  )
