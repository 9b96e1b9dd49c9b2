import type { Signal } from '@preact/signals'
import { Search } from 'lucide-preact'
import { ClearButton } from './clear-button'
import { FieldFrame, TextInput } from './text-input'

interface Props {
  controller: Signal<string>
  searchHint: string
  onChanged: (text: string) => void
  id?: string
  class?: string
}

/** A search that stands in the page, above the list that it narrows. */
export const SearchField = ({ controller, searchHint, onChanged, id = 'etSearch', class: look = '' }: Props) => {
  const clearSearchQuery = () => {
    controller.value = ''
    onChanged('')
  }
  return (
    <FieldFrame class={`flex items-center gap-3 rounded border border-ink-faint bg-white px-3 ${look}`}>
      <Search size={24} strokeWidth={1.5} class="shrink-0 text-green" />
      <TextInput
        controller={controller}
        label={searchHint}
        placeholder={searchHint}
        id={id}
        inputMode="search"
        enterKeyHint="done"
        autoCapitalize="sentences"
        class="subTitle1_16ptMedium py-3 text-ink placeholder:font-normal placeholder:text-ink-faint"
        onChanged={onChanged}
      />
      {controller.value && <ClearButton onTap={clearSearchQuery} />}
    </FieldFrame>
  )
}
