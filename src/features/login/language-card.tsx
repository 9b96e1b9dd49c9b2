/*
 * Draws one language as a card to tap, with a tick and green colours when it is selected. It keeps
 * no state of its own: the caller says which card is selected and gets the code back on a tap.
 */
import { CircleCheck } from 'lucide-preact'
import { getLanguageTag, type LanguageCode, languages } from '../../texts/languages'
import { Pressable } from '../../ui/buttons/pressable'

interface Props {
  code: LanguageCode
  isSelected: boolean
  onTap: (code: LanguageCode) => void
}

export const LanguageCard = ({ code, isSelected, onTap }: Props) => {
  // The name is more than a caption here: the element id and the test id are built from it, so
  // renaming a language changes both. For gu the id is cvLangItemgujarati, whatever its name.
  const { name, title, letter } = languages[code]
  // The card of one language has an id in small letters.
  const id = code === 'gu' ? 'gujarati' : name
  return (
    <Pressable
      id={`cvLangItem${id}`}
      onTap={() => onTap(code)}
      isSelected={isSelected}
      class={`flex aspect-[4/3] max-h-42 tight:aspect-auto flex-col justify-between rounded-lg border p-3 text-left ${isSelected ? 'border-green bg-green-soft' : 'border-line-strong bg-white'}`}
    >
      <span>
        <span class="h4_20ptBold flex items-center justify-between gap-1 text-ink">
          <span class="min-w-0 truncate" lang={getLanguageTag(code)}>
            {title}
          </span>
          {isSelected && <CircleCheck size={20} strokeWidth={2} class="shrink-0 text-green" />}
        </span>
        <span class="subTitle2_14ptRegular text-ink-soft" data-testid={id}>
          {name.toUpperCase()}
        </span>
      </span>
      <span class={`h4_20ptBold ${isSelected ? 'text-green' : 'text-ink-soft'}`} aria-hidden="true">
        {letter}
      </span>
    </Pressable>
  )
}
