import { AppPreferences } from '../core/app-preferences'
import { AppSecretConfig } from '../core/app-secret-config'
import { platform } from '../platform/device'

/** A number as the services know it from other phones: 3 is "3.0". */
const withFraction = (value: number) => (Number.isInteger(value) ? value.toFixed(1) : String(value))

/** Who asks, from which phone and with which version of the app: goes with every request. */
export const getUserDetailsMap = (): Record<string, string> => ({
  user_id: AppPreferences.userId,
  role: AppPreferences.userRole,
  'is-farmer': String(AppPreferences.isFarmer),
  platform,
  version: AppSecretConfig.values.versionName,
  v_code: String(AppSecretConfig.values.versionCode),
  fcm: AppPreferences.fcmId,
  'device-id': AppPreferences.uuid,
  'device-name': AppPreferences.deviceName,
  lang: AppPreferences.languageCode,
  'package-name': AppPreferences.packageName,
  mobile: AppPreferences.mobileNumber,
  'os-version': AppPreferences.systemVersion,
  'build-type': 'release',
  flavor: `Flavor.${AppSecretConfig.flavor}`,
  'device-resolution': withFraction(devicePixelRatio),
  'device-size': `Size(${innerWidth.toFixed(1)}, ${innerHeight.toFixed(1)})`,
})
