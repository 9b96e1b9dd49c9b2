import { openScreen } from './open-screen'

const updateIntent =
  (kind: 'optional' | 'forced') =>
  (animation: string, changeLog: string, newVersion: string, installedVersion: string) =>
    openScreen(() => import('../features/start/app-update-screen').then((file) => file.AppUpdateScreen), {
      kind,
      animation,
      changeLog,
      newVersion,
      installedVersion,
    }).closed

/** Offers a newer version, now or later. */
export const normalUpdateDialogIntent = updateIntent('optional')

/** Asks for an update without which the app can't go on. */
export const forceUpdateDialogIntent = updateIntent('forced')
