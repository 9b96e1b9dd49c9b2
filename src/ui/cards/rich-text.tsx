import type { ComponentChildren } from 'preact'
import { fillParts } from '../../texts/fill'

interface Props {
  text: string
  /** What stands in place of each placeholder. */
  values: readonly ComponentChildren[]
  class?: string
}

/** A text some parts of which are bold, coloured or can be tapped. */
export const RichText = ({ text, values, class: look = '' }: Props) => <p class={look}>{fillParts(text, values)}</p>
