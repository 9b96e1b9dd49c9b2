import { Component } from 'preact'
import { PlaceholderContext } from './navigation/lazy-screen'
import { type AnyPage, pageStack } from './navigation/page-stack'
import { showPresses } from './ui/buttons/press-look'
import { MessageBar } from './ui/overlays/message-bar'
import { stayAboveKeyboard } from './ui/pages/above-keyboard'
import { PageFrame } from './ui/pages/page-frame'
import { pagePlaceholders } from './ui/pages/page-placeholders'
import { SecondTapGuard } from './ui/pages/second-tap-guard'

/** The pages, sheets and dialogs in the order in which they were opened, and what is said above them. */
export class App extends Component {
  /** The open pages, and those that are still on their way out. */
  private drawn: readonly AnyPage[] = []

  override componentDidMount() {
    showPresses()
    stayAboveKeyboard(document.getElementById('app')!)
  }

  private readonly drop = (gone: AnyPage) => {
    this.drawn = this.drawn.filter((page) => page !== gone)
    this.forceUpdate()
  }

  override render() {
    const open = pageStack.pages.value
    this.drawn = [...this.drawn, ...open.filter((page) => !this.drawn.includes(page))]
    /** A page that is going covers only those that go with it. */
    const isCovered = (page: AnyPage, index: number) =>
      this.drawn
        .slice(index + 1)
        .some((above) => above.isFull && !above.options.isSeeThrough && (above.isOpen || !page.isOpen))
    return (
      <PlaceholderContext.Provider value={pagePlaceholders}>
        {this.drawn.map((page, index) => (
          <PageFrame
            key={page.id}
            page={page}
            comesIn={index > 0}
            isTop={page === open.at(-1)}
            isCovered={isCovered(page, index)}
            isClosed={!page.isOpen}
            onGone={this.drop}
          />
        ))}
        <SecondTapGuard />
        <MessageBar />
      </PlaceholderContext.Provider>
    )
  }
}
