import { ArrowLeft } from 'lucide-preact'
import { Component, type ComponentChildren, createRef } from 'preact'
import { type AnyPage, PageContext } from '../../navigation/page-stack'
import { getString } from '../../texts/localization'
import { Pressable } from '../buttons/pressable'
import { ClearButton } from '../fields/clear-button'
import { TextInput } from '../fields/text-input'
import type { BarSearch } from './bar-search'

interface Props {
  search: BarSearch
  searchHint: string
  /** A microphone, shown while nothing is typed. */
  voice?: ComponentChildren
  /** Where the bar was tapped: the search grows from there. */
  origin: { x: number; y: number }
}

/** The open search: it covers the tool bar, from the finger outwards. */
export class SearchBar extends Component<Props> {
  static override contextType = PageContext
  declare context: AnyPage | undefined
  private readonly bar = createRef<HTMLDivElement>()

  /** The phone's back key closes the search first, unless it lies on a tab that isn't in front. */
  private readonly closeFirst = () => this.bar.current?.offsetParent != null && this.props.search.cancelSearch()

  override componentDidMount() {
    this.context?.closesFirst.add(this.closeFirst)
  }

  override componentWillUnmount() {
    this.context?.closesFirst.delete(this.closeFirst)
    this.props.search.dropPending()
  }

  override render({ search, searchHint, voice, origin }: Props) {
    const isOpen = search.isOpen.value
    const place = `${origin.x}px ${origin.y}px`
    return (
      <div
        ref={this.bar}
        class="absolute inset-0 flex items-end bg-white transition-[clip-path] duration-200 motion-reduce:transition-none"
        style={{ clipPath: `circle(${isOpen ? 150 : 0}% at ${place})` }}
      >
        {isOpen && (
          <search class="flex h-14 w-full items-center gap-2 px-1">
            <Pressable
              class="flex size-12 shrink-0 items-center justify-center rounded-full text-ink"
              label={getString('goBack')}
              id="iv_back"
              onTap={search.cancelSearch}
            >
              <ArrowLeft size={24} strokeWidth={1.5} />
            </Pressable>
            <TextInput
              controller={search.text}
              label={searchHint}
              placeholder={searchHint}
              id="etSearch"
              inputMode="search"
              enterKeyHint="search"
              autoCapitalize="words"
              autoFocus
              class="subTitle1_16ptMedium h-12 flex-1 text-ink placeholder:font-normal placeholder:text-ink-faint"
              onChanged={search.report}
            />
            <span class="flex size-12 shrink-0 items-center justify-center text-ink-soft">
              {search.text.value ? <ClearButton id="ivCancel" onTap={search.clearSearchQuery} /> : voice}
            </span>
          </search>
        )}
      </div>
    )
  }
}
