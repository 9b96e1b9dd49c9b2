import type { App } from './app'

/** Gives the phone a screen lock that opens to its owner. */
export async function addPhoneLock(app: App) {
  const phone = await app.context.newCDPSession(app.page)
  await phone.send('WebAuthn.enable')
  const { authenticatorId } = await phone.send('WebAuthn.addVirtualAuthenticator', {
    options: {
      protocol: 'ctap2',
      transport: 'internal',
      hasUserVerification: true,
      isUserVerified: true,
      automaticPresenceSimulation: true,
    },
  })
  return {
    opensTo: (who: 'owner' | 'stranger') =>
      phone.send('WebAuthn.setUserVerified', { authenticatorId, isUserVerified: who === 'owner' }),
    /** As a new screen lock does. */
    loseKeys: () => phone.send('WebAuthn.clearCredentials', { authenticatorId }),
  }
}
