import { effect } from '@preact/signals'
import { Component, type ComponentType, createContext, createElement } from 'preact'
import { isOnline } from '../core/connection'
import { FileGone } from '../platform/app-code'

interface Placeholders {
  Loading: ComponentType<{ isPage: boolean }>
  /** Says that the code could not be fetched and offers to try again. */
  Failed: ComponentType<{ isPage: boolean; onRetry: () => void }>
}

/** What stands in a screen's place while its code is on the way; the root of the app says how it looks. */
export const PlaceholderContext = createContext<Placeholders | undefined>(undefined)

export type ScreenLoader<Props> = () => Promise<ComponentType<Props>>

/** The screens whose code is there, by what has fetched it. */
const arrived = new WeakMap<() => Promise<unknown>, unknown>()

/** Fetches the code of a screen. Whoever shows it with the same loader from then on has it at once. */
export async function fetchScreen<Screen>(load: () => Promise<Screen>): Promise<Screen> {
  const screen = await load()
  arrived.set(load, screen)
  return screen
}

export interface LazyProps<Props> {
  load: ScreenLoader<Props>
  props: Props
  /** It fills a page: a title bar and an outline stand there until it comes. */
  isPage?: boolean
}

interface LazyState<Props> {
  screen?: ComponentType<Props> | undefined
  standsFor?: 'loading' | 'failed'
}

/** Code that is on the phone comes sooner, and nothing else is seen before it. */
const untilPlaceholder = 60
const untilNextTry = 5000

/** A screen whose code is fetched when it is first shown. */
export class LazyScreen<Props extends object> extends Component<LazyProps<Props>, LazyState<Props>> {
  static override contextType = PlaceholderContext
  declare context: Placeholders | undefined
  override state: LazyState<Props> = { screen: arrived.get(this.props.load) as ComponentType<Props> | undefined }
  private stopWatching?: () => void
  private timer?: ReturnType<typeof setTimeout>
  private isGone = false

  override componentDidMount() {
    if (this.state.screen) return
    this.timer = setTimeout(() => this.setState({ standsFor: 'loading' }), untilPlaceholder)
    void this.fetchCode()
    this.stopWatching = effect(() => {
      if (isOnline.value && this.state.standsFor === 'failed') this.tryAgain()
    })
  }

  override componentWillUnmount() {
    this.isGone = true
    this.stopWatching?.()
    clearTimeout(this.timer)
  }

  private readonly fetchCode = async () => {
    const arrival = await fetchScreen(this.props.load).then(
      (screen) => ({ screen }),
      (failure: unknown) => ({ failure }),
    )
    clearTimeout(this.timer)
    if (this.isGone) return
    if ('screen' in arrival) return this.setState(arrival)
    this.setState({ standsFor: 'failed' })
    // Not every phone notices that its connection is gone, and says when it is back.
    if (!(arrival.failure instanceof FileGone)) this.timer = setTimeout(this.fetchCode, untilNextTry)
  }

  private readonly tryAgain = () => {
    this.setState({ standsFor: 'loading' })
    void this.fetchCode()
  }

  override render({ props, isPage = false }: LazyProps<Props>, { screen, standsFor }: LazyState<Props>) {
    if (screen) return createElement(screen, props)
    if (!this.context || !standsFor) return null
    const { Loading, Failed } = this.context
    return standsFor === 'failed' ? <Failed isPage={isPage} onRetry={this.tryAgain} /> : <Loading isPage={isPage} />
  }
}
