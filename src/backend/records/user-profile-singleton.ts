import { signal } from '@preact/signals'
import { onLogOut } from '../../core/session'
import { getDisplayAddress } from './district'
import type { UserInfoModel, UserProfileData } from './user-profile-data'

const userData = signal<UserProfileData | undefined>(undefined)

onLogOut('records', () => {
  userData.value = undefined
})

/** The signed-in trader's own profile, once it is known. */
export const UserProfileSingleton = {
  userData,
  getUserBasicInfo: (): UserInfoModel | undefined => userData.value,
  getUserLocation: () => (userData.value ? getDisplayAddress(userData.value.district) : ''),
  getBusinessItems: () => userData.value?.businessItems ?? [],
}
