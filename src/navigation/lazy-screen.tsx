import { Component, type ComponentType, createContext, createElement } from 'preact'

interface Placeholders {
  Loading: ComponentType
  /** Says that the page could not be fetched and offers to try again. */
  Failed: ComponentType<{ onRetry: () => void }>
}

/** What stands on a page while its code is on the way; the root of the app says how it looks. */
export const PlaceholderContext = createContext<Placeholders | undefined>(undefined)

export type ScreenLoader<Props> = () => Promise<ComponentType<Props>>

interface LazyProps<Props> {
  load: ScreenLoader<Props>
  props: Props
}

interface LazyState<Props> {
  screen?: ComponentType<Props>
  hasFailed?: boolean
}

/** A page opens at once; its code follows. */
export class LazyScreen<Props extends object> extends Component<LazyProps<Props>, LazyState<Props>> {
  static override contextType = PlaceholderContext
  declare context: Placeholders | undefined

  override componentDidMount() {
    this.fetchScreen()
  }

  private readonly fetchScreen = async () => {
    this.setState({ hasFailed: false })
    try {
      const screen = await this.props.load()
      this.setState({ screen })
    } catch {
      this.setState({ hasFailed: true })
    }
  }

  override render({ props }: LazyProps<Props>, { screen, hasFailed }: LazyState<Props>) {
    if (screen) return createElement(screen, props)
    if (!this.context) return null
    const { Loading, Failed } = this.context
    return hasFailed ? <Failed onRetry={this.fetchScreen} /> : <Loading />
  }
}
