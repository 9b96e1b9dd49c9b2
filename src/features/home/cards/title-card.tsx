/*
 * Reads one title and draws it as a centred heading; the words come from the card's content and
 * not from its header.
 */
import { recordReader } from '../../../backend/records/fields'
import { Words } from './card-elements'
import { type CardProps, wording } from './card-records'

export const readTitleCard = recordReader({ title: wording('title') })

/** A heading between cards. */
export const TitleCard = ({ content: { title } }: CardProps<ReturnType<typeof readTitleCard>>) => (
  <Words of={title} as="h2" class="h4_20ptBold px-4 py-2 text-center text-balance text-ink" />
)
