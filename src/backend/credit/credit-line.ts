import { AppPreferences, getUserRoleEnum } from '../../core/app-preferences'
import type { UserProfileData } from '../records/user-profile-data'

/** The operator lends only to buyers, and not to all of them. */
export const hasCreditLine = ({ creditFacility }: Pick<UserProfileData, 'creditFacility'> = AppPreferences) =>
  creditFacility && getUserRoleEnum() === 'ca'

/** What a buyer has used of his credit and can pay back, in whole rupees; nothing where the back end doesn't tell it. */
export const getUsedCredit = ({
  totalZorviCredit,
  zorviCreditLeft,
  zorviCreditUsed,
}: Pick<UserProfileData, 'totalZorviCredit' | 'zorviCreditLeft' | 'zorviCreditUsed'>) =>
  totalZorviCredit && zorviCreditLeft !== undefined ? Math.max(0, totalZorviCredit - zorviCreditLeft) : zorviCreditUsed
