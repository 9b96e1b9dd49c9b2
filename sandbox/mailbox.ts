import { EventEmitter, once } from 'node:events'

/** Messages on their way to devices. Asking for a device waits until there is something for it. */
export class Mailbox<Message> {
  private readonly held = new Map<string, Message[]>()
  private readonly arrivals = new EventEmitter().setMaxListeners(0)

  post(device: string, message: Message) {
    this.held.set(device, [...this.waitingFor(device), message])
    this.arrivals.emit(`for ${device}`)
  }

  /** What waits for the device; nothing when `until` ends first. It stays here until `handOver`. */
  async collect(device: string, until: AbortSignal): Promise<Message[]> {
    if (!this.waitingFor(device).length && !until.aborted)
      await once(this.arrivals, `for ${device}`, { signal: until }).catch(() => undefined)
    return this.waitingFor(device)
  }

  handOver(device: string, messages: readonly Message[]) {
    this.held.set(
      device,
      this.waitingFor(device).filter((message) => !messages.includes(message)),
    )
  }

  private waitingFor(device: string) {
    return this.held.get(device) ?? []
  }
}
