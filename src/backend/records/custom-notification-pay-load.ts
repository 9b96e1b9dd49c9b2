import { recordReader, text } from './fields'

export type CustomNotificationPayLoad = ReturnType<typeof readCustomNotificationPayLoad>

/** What a notification brings when it is tapped. */
export const readCustomNotificationPayLoad = recordReader({
  id: text('id'),
  body: text('body'),
  title: text('title'),
  image: text('image'),
  screenName: text('screenName'),
  /** The id for that screen. */
  payload: text('payload'),
})
