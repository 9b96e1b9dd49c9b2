import { recordReader, text } from './fields'

export type DeepLinkModel = ReturnType<typeof readDeepLinkModel>

/** A screen that a link asks for. As JSON it can be kept and read again. */
export const readDeepLinkModel = recordReader({
  /** Only for a login link. */
  link: text('link'),
  screenName: text('screenName'),
  id: (map) => text('payload' in map ? 'payload' : 'id')(map),
  acquisitionSource: text('acquisitionSource'),
})
