import type { ComponentChildren } from 'preact'
import { splitAtTokens } from '../../texts/fill'

interface Props {
  text: string
  /** What stands in place of each placeholder: `{ '%s1': <b>₹ 500</b> }`. */
  parts: Readonly<Record<string, ComponentChildren>>
  class?: string
}

/** A text some parts of which are bold, coloured or can be tapped. */
export const RichText = ({ text, parts, class: look = '' }: Props) => (
  <p class={look}>
    {splitAtTokens(text, Object.keys(parts)).map((part, index) => (index % 2 === 0 ? part : parts[part]))}
  </p>
)
