import { Mailbox } from './mailbox'
import { kept, type World } from './world/world'

/** Text messages on their way to the phones, as their code readers find them. */
export const phoneMessages = kept(() => new Mailbox<string>())

/** A message takes a second. */
export function sendPhoneMessage(world: World, device: string, text: string) {
  setTimeout(() => phoneMessages(world).post(device, text), 1000).unref()
}
