import { Mailbox } from './mailbox'
import { kept, type World } from './world/world'

/** Which trader last used a phone. */
export const devicesSignedIn = kept(() => new Map<string, string>())

/** The topics that each phone has subscribed to. */
export const topics = kept(() => new Map<string, string[]>())

export const pushMessages = kept(() => new Mailbox<{ topic: string; message: unknown }>())

export function subscribe(world: World, device: string, topic: string) {
  unsubscribe(world, device, topic)
  topics(world).set(device, [...(topics(world).get(device) ?? []), topic])
}

export function unsubscribe(world: World, device: string, topic: string) {
  const left = (topics(world).get(device) ?? []).filter((held) => held !== topic)
  if (left.length) topics(world).set(device, left)
  else topics(world).delete(device)
}

/** Sends a message to every phone that hears the topic. A trader's own topic is his id. */
export function push(world: World, topic: string, message: unknown) {
  for (const [device, heard] of topics(world))
    if (heard.includes(topic)) pushMessages(world).post(device, { topic, message })
}
