import { Component, createRef } from 'preact'
import { pageStack } from '../../navigation/page-stack'

const timeOfSecondTap = 400

/**
 * Whoever taps twice by habit means the page on which he began, and not what stands at the same spot of the page that
 * the first tap has opened or uncovered. Unseen, this lies over that spot until the second tap is over.
 */
export class SecondTapGuard extends Component {
  private readonly guard = createRef<HTMLDivElement>()
  private ending?: ReturnType<typeof setTimeout>

  override componentDidMount() {
    document.addEventListener('click', this.follow, true)
  }

  override componentWillUnmount() {
    document.removeEventListener('click', this.follow, true)
    clearTimeout(this.ending)
  }

  private readonly follow = ({ clientX, clientY }: MouseEvent) => {
    Object.assign(this.guard.current!.style, { left: `${clientX}px`, top: `${clientY}px` })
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
