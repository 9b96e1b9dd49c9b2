import { Component, createRef } from 'preact'
import { pageStack } from '../../navigation/page-stack'

const timeOfSecondTap = 400
const choices = '[aria-pressed], [aria-expanded], [type=checkbox]'

/**
 * Whoever taps twice by habit means one tap. The second neither takes back what the first has chosen, nor does it reach
 * what stands at the same spot of the page that the first has opened or uncovered: unseen, this lies over that spot
 * until the second tap is over.
 */
export class SecondTapGuard extends Component {
  private readonly guard = createRef<HTMLDivElement>()
  private ending?: ReturnType<typeof setTimeout>
  private lastChoice: { of: Element | null; at: number } = { of: null, at: 0 }

  override componentDidMount() {
    document.addEventListener('click', this.follow, true)
  }

  override componentWillUnmount() {
    document.removeEventListener('click', this.follow, true)
    clearTimeout(this.ending)
  }

  private readonly follow = (event: MouseEvent) => {
    Object.assign(this.guard.current!.style, { left: `${event.clientX}px`, top: `${event.clientY}px` })
    const choice = (event.target as Element).closest(choices)
    const { of, at } = this.lastChoice
    if (choice && choice === of && event.timeStamp - at < timeOfSecondTap) {
      event.preventDefault()
      event.stopPropagation()
    } else this.lastChoice = { of: choice, at: event.timeStamp }
  }

  override componentDidUpdate() {
    const guard = this.guard.current!
    guard.hidden = false
    clearTimeout(this.ending)
    this.ending = setTimeout(() => {
      guard.hidden = true
    }, timeOfSecondTap)
  }

  /** The field in which the page begins keeps its keyboard. */
  private readonly keepFocus = (event: Event) => event.preventDefault()

  override render() {
    // Drawn anew whenever pages come or go.
    void pageStack.pages.value
    return <div ref={this.guard} hidden class="fixed size-24 -translate-1/2" onMouseDown={this.keepFocus} />
  }
}
