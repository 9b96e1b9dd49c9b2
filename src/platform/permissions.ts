/** After `deniedForGood` the browser doesn't ask again: the trader has to change it himself. */
export type PermissionAnswer = 'granted' | 'denied' | 'deniedForGood'

async function isMicrophoneBlocked(): Promise<boolean> {
  try {
    return (await navigator.permissions.query({ name: 'microphone' as PermissionName })).state === 'denied'
  } catch {
    return false
  }
}

/** Photos, files and contacts come through the phone's own choosers, where choosing is the consent. */
export async function askForMicrophone(): Promise<PermissionAnswer> {
  try {
    const sound = await navigator.mediaDevices.getUserMedia({ audio: true })
    for (const track of sound.getTracks()) track.stop()
    return 'granted'
  } catch {
    return (await isMicrophoneBlocked()) ? 'deniedForGood' : 'denied'
  }
}
