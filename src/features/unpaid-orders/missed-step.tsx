/*
 * Offers a button that scrolls back to the first unfilled step lying above the visible area. An
 * IntersectionObserver keeps the set of steps that have left at the top, and render compares it
 * with what the form says is filled. Tapping scrolls to that step through its ref.
 */
import { ArrowUp } from 'lucide-preact'
import { Component, type RefObject } from 'preact'
import { getString } from '../../texts/localization'
import { Pressable } from '../../ui/buttons/pressable'
import { scrollTo } from './form-step'
import { type StepName, stepNames } from './new-order-payment-controller'

interface Props {
  places: Record<StepName, RefObject<HTMLElement | null>>
  isFilled: Record<StepName, boolean>
}

interface State {
  above: ReadonlySet<Element | null>
}

/** Leads back to a step that still waits for something and has been scrolled out of sight. */
export class MissedStep extends Component<Props, State> {
  override state: State = { above: new Set() }

  private readonly observer = new IntersectionObserver((entries) => {
    // The observer reports only steps whose visibility has changed, so the rest are carried over
    // from the last set. A step counts as above if it is out of sight and its top edge is
    // negative: -900 puts it in, while 900 means it is still below and takes it out.
    const above = new Set(this.state.above)
    for (const { target, isIntersecting, boundingClientRect } of entries)
      if (!isIntersecting && boundingClientRect.top < 0) above.add(target)
      else above.delete(target)
    this.setState({ above })
  })

  override componentDidMount() {
    // Runs once, so a ref must hold its element by now; one that is still empty is not observed.
    for (const { current } of Object.values(this.props.places)) if (current) this.observer.observe(current)
  }

  override componentWillUnmount() {
    this.observer.disconnect()
  }

  override render({ places, isFilled }: Props, { above }: State) {
    // The order of stepNames decides which step is offered if several qualify. Photos are passed
    // over, so an empty photo step does not call the user back.
    const missed = stepNames.find((name) => name !== 'photos' && !isFilled[name] && above.has(places[name].current))
    if (!missed) return null
    const place = places[missed]
    return (
      <div class="relative z-5 h-0">
        <Pressable
          id="missed_step"
          label={`${getString('goBack')}: ${place.current?.querySelector('h2')?.textContent}`}
          onTap={() => scrollTo(place)}
          class="absolute! top-3 left-3 flex size-8 items-center justify-center rounded-full bg-blue text-white shadow-md shadow-shadow"
        >
          <ArrowUp size={20} class="animate-bounce motion-reduce:animate-none" />
        </Pressable>
      </div>
    )
  }
}
