import { Pressable } from '../buttons/pressable'
import { findScroller } from '../lists/scroller'

interface Props<Name extends string> {
  tabs: readonly { name: Name; title: string }[]
  selected: Name
  onSelect: (name: Name) => unknown
}

/** The tabs of a page. They scroll with it until they reach its head, and stay there. */
export const TabBar = <Name extends string>({ tabs, selected, onSelect }: Props<Name>) => (
  <nav class="sticky top-0 z-2 flex bg-white shadow-md shadow-shadow">
    {tabs.map(({ name, title }) => (
      <Pressable
        key={name}
        id={`tab_${name}`}
        isSelected={name === selected}
        onTap={() => onSelect(name)}
        class={`flex min-h-12 flex-1 tight:text-[min(0.875rem,4.5cqw)] items-center justify-center border-b-3 px-1 pt-1 text-center ${
          name === selected
            ? 'subTitle2_14ptBold border-green text-green-dark'
            : 'subTitle2_14ptRegular border-transparent text-ink'
        }`}
      >
        {title}
      </Pressable>
    ))}
  </nav>
)

/**
 * Once the contents of another tab are there: tabs that were at the head of the page stay there, and the contents begin
 * below them, or stand so far down the page as they did before.
 */
export function keepTabsAtHead(contents: HTMLElement, place = 0) {
  const page = findScroller(contents)!
  const top = contents.offsetTop - contents.previousElementSibling!.clientHeight
  if (page.scrollTop > top - 1) page.scrollTop = Math.max(top, place)
}
