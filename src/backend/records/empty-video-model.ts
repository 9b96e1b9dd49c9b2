import { inside, recordReader, rows, text, unlessEmpty } from './fields'

/** The help video that stands in place of an empty list. */
export const readEmptyVideoModel = unlessEmpty(
  recordReader({
    videoTitle: text('video_title'),
    descriptionTitle: text('description_title'),
    /** Each line as HTML, with the address of its picture. */
    description: rows('description', recordReader({ text: text('text'), icon: text('icon') })),
    videoLink: inside('video_link', recordReader({ link: text('link'), thumbnail: text('thumbnail') })),
  }),
)

export type EmptyVideoModel = NonNullable<ReturnType<typeof readEmptyVideoModel>>
