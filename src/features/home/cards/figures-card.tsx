/*
 * Reads a list of figures with their captions and draws them as columns of equal width, or nothing
 * where the list is empty.
 */
import { recordReader, rows, unlessEmpty } from '../../../backend/records/fields'
import { Words } from './card-elements'
import { type CardProps, wording } from './card-records'

const readFigure = recordReader({ title: wording('title', '--'), caption: wording('sub_title') })

/**
 * Items that can't be read drop out: 'none', { title: 5, sub_title: 'Orders' } and null leave one
 * figure, '5' over 'Orders'.
 */
export const readUserMatrix = unlessEmpty(recordReader({ figures: rows('items', readFigure) }))

type Props = CardProps<NonNullable<ReturnType<typeof readUserMatrix>>>

/** What there is to say in figures, side by side. */
export const UserMatrixCard = ({ content: { figures } }: Props) =>
  figures.length > 0 && (
    <ul class="mx-3 my-4 flex tight:flex-col tight:gap-4 py-4 text-center">
      {figures.map(({ title, caption }, index) => (
        <li key={index} class="flex min-w-0 flex-1 flex-col gap-1 px-1">
          <Words of={title} class="h3_24ptBold text-ink" />
          <Words of={caption} class="caption12ptRegular text-ink-soft" />
        </li>
      ))}
    </ul>
  )
