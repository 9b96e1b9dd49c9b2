export type Permission = 'camera' | 'contacts' | 'microphone' | 'storage'
/** After `deniedForGood` the browser doesn't ask again: the trader has to change it himself. */
export type PermissionAnswer = 'granted' | 'denied' | 'deniedForGood'

async function isMicrophoneBlocked(): Promise<boolean> {
  try {
    return (await navigator.permissions.query({ name: 'microphone' as PermissionName })).state === 'denied'
  } catch {
    return false
  }
}

async function askForMicrophone(): Promise<PermissionAnswer> {
  try {
    const sound = await navigator.mediaDevices.getUserMedia({ audio: true })
    for (const track of sound.getTracks()) track.stop()
    return 'granted'
  } catch {
    return (await isMicrophoneBlocked()) ? 'deniedForGood' : 'denied'
  }
}

/**
 * Asks for one permission. Photos, files and contacts come through the phone's own choosers, where choosing is the
 * consent; the answer comes at once then, so that the chooser still opens for the same tap.
 */
export const requestSinglePermission = async (permission: Permission): Promise<PermissionAnswer> =>
  permission === 'microphone' ? askForMicrophone() : 'granted'
