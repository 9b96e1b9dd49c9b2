/** After `deniedForGood` the browser doesn't ask again: the trader has to change it himself. */
export type PositionRefusal = 'denied' | 'deniedForGood'

export type PositionAnswer =
  | { status: 'found'; latitude: number; longitude: number }
  /** No signal, or the phone's location service is off. */
  | { status: 'unavailable' }
  | { status: PositionRefusal }

/** Which town it is matters, not which street: a rough position of a while ago will do, and comes at once. */
const settings: PositionOptions = { enableHighAccuracy: false, maximumAge: 600_000, timeout: 20_000 }

async function isBlocked(): Promise<boolean> {
  try {
    return (await navigator.permissions.query({ name: 'geolocation' })).state === 'denied'
  } catch {
    return false
  }
}

/** Where the phone is. The browser asks the trader for the permission when it needs to. */
export async function getCurrentPosition(): Promise<PositionAnswer> {
  if (!globalThis.isSecureContext || !navigator.geolocation) return { status: 'unavailable' }
  try {
    const { coords } = await new Promise<GeolocationPosition>((found, failed) =>
      navigator.geolocation.getCurrentPosition(found, failed, settings),
    )
    return { status: 'found', latitude: coords.latitude, longitude: coords.longitude }
  } catch (error) {
    if ((error as GeolocationPositionError).code !== 1) return { status: 'unavailable' }
    return { status: (await isBlocked()) ? 'deniedForGood' : 'denied' }
  }
}
