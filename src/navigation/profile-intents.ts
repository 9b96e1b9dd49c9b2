import { openScreen } from './open-screen'

/** The trader's own profile, which gives true when he has changed it. So far it only lets him log out. */
export const viewProfileIntent = () =>
  openScreen<boolean>(
    () => import('../features/profile/logout-sheet').then(({ LogOutSheet }) => LogOutSheet),
    {},
    { kind: 'sheet' },
  ).closed
