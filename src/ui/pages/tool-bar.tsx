import { ArrowLeft, Mic, Search, X } from 'lucide-preact'
import { Component, type ComponentChildren } from 'preact'
import { getString } from '../../texts/localization'
import type { BarSearch } from './bar-search'
import { SearchBar } from './search-bar'
import { ToolBarAction, ToolBarPill } from './tool-bar-action'

interface Props {
  title?: ComponentChildren
  /** How many are listed: "Orders (12)". */
  titleCount?: number | undefined
  color?: 'green' | 'white'
  hasShadow?: boolean
  /** With it there is a way back at the left end. */
  onBack?: (() => unknown) | undefined
  backIcon?: 'arrow' | 'cross'
  /** Stands at the left end instead of the way back, such as the picture of a tab. */
  leading?: ComponentChildren
  /** At the right end. */
  actions?: ComponentChildren
  search?: BarSearch | undefined
  searchHint?: string | undefined
  /** What opens the search: an icon, a pill beside others, or a white box that fills the bar. */
  searchLook?: 'icon' | 'pill' | 'box'
  /** A microphone that lets the search hear what was said; shown while nothing is typed. */
  voice?: ComponentChildren
}

interface State {
  origin: { x: number; y: number }
}

const colors = { green: 'bg-primary text-white', white: 'bg-white text-ink' }
const backIcons = { arrow: ArrowLeft, cross: X }

/** Higher than one line of a title, or the logo in its place, and lower than two. */
const highestTitle = 40

/** Writes a title that needs a second line smaller. In large letters it keeps the room for its words. */
const titleSizes = new ResizeObserver((titles) => {
  for (const { target, contentRect } of titles)
    if (contentRect.height > highestTitle)
      target.className = 'subTitle1_16ptMedium line-clamp-2 tight:min-w-36 wrap-anywhere'
})

const fitTitle = (title: HTMLElement | null) => {
  if (title) titleSizes.observe(title)
}

/** The bar at the head of a screen: the way back, what the screen is, what can be done with it. A search opens in it. */
export class ToolBar extends Component<Props, State> {
  override state: State = { origin: { x: 0, y: 0 } }

  /** Within the tap itself, since a phone opens its keyboard only then. */
  private readonly openSearch = (event: MouseEvent & { currentTarget: HTMLElement }) => {
    const bar = event.currentTarget.closest('header')!.getBoundingClientRect()
    this.setState({ origin: { x: event.clientX - bar.left, y: event.clientY - bar.top } })
    this.props.search?.openSearch()
  }

  private wayBack() {
    const { onBack, backIcon = 'arrow', leading } = this.props
    const Icon = backIcons[backIcon]
    if (leading !== undefined || !onBack) return leading
    return (
      <ToolBarAction
        icon={<Icon size={24} strokeWidth={1.5} />}
        label={getString(backIcon === 'arrow' ? 'goBack' : 'close')}
        id="back"
        onTap={onBack}
      />
    )
  }

  private searchControl(hint: string) {
    const { searchLook = 'icon', voice } = this.props
    const icon = <Search size={searchLook === 'pill' ? 18 : 24} strokeWidth={1.5} class="shrink-0" />
    if (searchLook === 'icon') return <ToolBarAction icon={icon} label={hint} id="search" onClick={this.openSearch} />
    if (searchLook === 'pill') return <ToolBarPill icon={icon} label={hint} id="ivSearch" onClick={this.openSearch} />
    return (
      <button
        type="button"
        class="subTitle2_14ptRegular touch-target mx-3 my-2 flex min-h-10 min-w-0 flex-1 items-center gap-3 rounded bg-white px-3 text-ink-faint"
        data-testid="tv_search_hint"
        onClick={this.openSearch}
      >
        {icon}
        <span class="flex-1 truncate text-left">{hint}</span>
        {voice && <Mic size={24} strokeWidth={1.5} class="shrink-0" />}
      </button>
    )
  }

  private heading() {
    const { title, titleCount } = this.props
    if (!title) return <span class="flex-1" />
    const text = titleCount === undefined ? title : `${title} (${titleCount})`
    return (
      // It keeps the focus when its words change.
      <h1 class="not-tight:min-w-0 flex-1 px-1 tight:pr-3 first:pl-3">
        <span key={String(text)} ref={fitTitle} class="h4_20ptMedium block wrap-anywhere">
          {text}
        </span>
      </h1>
    )
  }

  override render({ color = 'green', hasShadow = true, actions, search, searchLook, voice, ...props }: Props) {
    const hint = props.searchHint ?? getString('searchText')
    return (
      <header
        class={`relative z-10 shrink-0 pt-[env(safe-area-inset-top)] not-focus-within:cramped:hidden ${colors[color]} ${hasShadow ? 'shadow-md shadow-shadow' : ''}`}
      >
        <div
          class="flex min-h-14 items-center tight:flex-wrap tight:justify-end px-1 tight:py-1"
          inert={search?.isOpen.value}
        >
          {this.wayBack()}
          {searchLook !== 'box' && this.heading()}
          {searchLook === 'pill' && actions}
          {search && this.searchControl(hint)}
          {searchLook !== 'pill' && actions}
        </div>
        {search && <SearchBar search={search} searchHint={hint} voice={voice} origin={this.state.origin} />}
      </header>
    )
  }
}
