import { Plus } from 'lucide-preact'
import { Component, createRef } from 'preact'
import { RoundButton } from './button'

interface Props {
  title: string
  onTap: () => unknown
  /** In the corner instead of the middle. */
  isAtEnd?: boolean
}

const untilBack = 1000

/**
 * The "add" button over a list. It slides away while the list is scrolled, so that it covers no row being read.
 * Whoever comes to it by keyboard finds it there.
 */
export class FloatingButton extends Component<Props, { isHidden: boolean }> {
  override state = { isHidden: false }
  private readonly place = createRef<HTMLDivElement>()
  private screen?: Element | null
  private comingBack?: ReturnType<typeof setTimeout>

  override componentDidMount() {
    this.screen = this.place.current?.parentElement
    this.screen?.addEventListener('scroll', this.hide, { capture: true, passive: true })
  }

  override componentWillUnmount() {
    this.screen?.removeEventListener('scroll', this.hide, { capture: true })
    clearTimeout(this.comingBack)
  }

  /** Not where the app has gone back to the beginning for him. */
  private readonly hide = ({ target }: Event) => {
    if ((target as Element).scrollTop === 0) return
    if (!this.state.isHidden) this.setState({ isHidden: true })
    clearTimeout(this.comingBack)
    this.comingBack = setTimeout(this.show, untilBack)
  }

  private readonly show = () => this.setState({ isHidden: false })

  override render({ title, onTap, isAtEnd }: Props, { isHidden }: { isHidden: boolean }) {
    return (
      <div ref={this.place} class="relative h-0">
        <div
          class={`pointer-events-none absolute inset-x-0 bottom-0 flex overflow-clip px-4 pt-2 pb-4 ${isAtEnd ? 'justify-end' : 'justify-center'}`}
        >
          <div
            class={`pointer-events-auto transition-transform duration-300 ${isHidden ? 'not-has-focus-visible:translate-y-[200%]' : ''}`}
            data-testid="add_new"
          >
            <RoundButton title={title.toUpperCase()} icon={<Plus size={24} />} onTap={onTap} />
          </div>
        </div>
      </div>
    )
  }
}
