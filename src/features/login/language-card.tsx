import { CircleCheck } from 'lucide-preact'
import { getLanguageTag } from '../../texts/languages'
import { Pressable } from '../../ui/buttons/pressable'
import type { Language } from './languages'

interface Props {
  language: Language
  isSelected: boolean
  onTap: (code: Language['code']) => void
}

export const LanguageCard = ({ language: { code, name, title, letter }, isSelected, onTap }: Props) => (
  <Pressable
    id={`cvLangItem${name}`}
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
      <span class="subTitle2_14ptRegular text-ink-soft" data-testid={name}>
        {name.toUpperCase()}
      </span>
    </span>
    <span class={`h4_20ptBold ${isSelected ? 'text-green' : 'text-ink-soft'}`} aria-hidden="true">
      {letter}
    </span>
  </Pressable>
)
