import { AppPreferences } from '../core/app-preferences'
import { AppSecretConfig } from '../core/app-secret-config'
import { getSystemRelease, platform } from '../platform/device'
import { updateFCMToken } from './rest-client/account'

/** Who uses this phone, where it hears pushes, and what kind of phone it is. Null is what a browser doesn't tell. */
async function getDeviceInfoAndUserInfo() {
  const { advertisingId, uuid, fcmId, languageCode, userRole, userId, deviceName, systemVersion } = AppPreferences
  const { versionName, versionCode } = AppSecretConfig.values
  const release = await getSystemRelease()
  const facts =
    platform === 'ios'
      ? { systemName: 'iOS', systemVersion: release, model: deviceName }
      : { 'version.sdkInt': systemVersion, 'version.release': release, model: deviceName }
  return {
    gaId: advertisingId,
    deviceId: uuid,
    ip: null,
    fcm_id: fcmId,
    language: languageCode,
    role: userRole,
    userId,
    appVersion: versionName,
    buildNumber: String(versionCode),
    deviceName: platform === 'ios' ? 'iOS' : null,
    deviceModel: deviceName,
    sdkVersion: release,
    os: platform,
    rawData: `{${Object.entries(facts)
      .map((fact) => fact.join(': '))
      .join(', ')}}`,
  }
}

/** Tells the back end which phone the trader is on, once after each start. Offline, the next call tries again. */
export async function registerDevice() {
  if (AppPreferences.isDeviceInfoUpdatedToServer !== false) return
  AppPreferences.isDeviceInfoUpdatedToServer = true
  const outcome = await updateFCMToken(await getDeviceInfoAndUserInfo())
  if (outcome.status === 'offline') AppPreferences.isDeviceInfoUpdatedToServer = false
}
