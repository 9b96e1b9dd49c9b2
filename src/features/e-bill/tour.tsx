import type { ComponentChildren } from 'preact'
import type { AnyPage } from '../../navigation/page-stack'
import { getString } from '../../texts/localization'
import { PrimaryButton } from '../../ui/buttons/button'
import { Showcase, TooltipTour } from '../../ui/overlays/tooltip-tour'
import { sendEZorviEvent } from './events'

/** Comes to the help of whoever hesitates: it begins after a while, unless he finds his way before. */
export class WaitingTour extends TooltipTour {
  private timer?: ReturnType<typeof setTimeout> | undefined

  readonly beginIn = (seconds: number, begin: () => void) => {
    this.timer = setTimeout(() => {
      this.timer = undefined
      begin()
    }, seconds * 1000)
  }

  /** Back ends the tour before it leaves the page. */
  readonly closeFirst = (page: AnyPage | undefined) =>
    page?.closesFirst.add(() => {
      const isOpen = this.activeTarget.peek() !== undefined
      this.dismiss()
      return isOpen
    })

  /** True when it was still to come. */
  readonly stopWaiting = () => {
    const isWaiting = this.timer !== undefined
    clearTimeout(this.timer)
    this.timer = undefined
    return isWaiting
  }
}

interface Props {
  tour: TooltipTour
  name: string
  /** The page's name in the events. */
  screen: 'type' | 'lot'
  title: string
  text: string
  isLast?: boolean
  onRead: () => unknown
  children: ComponentChildren
}

/** A part of a page that a tour explains. */
export const Explained = ({ tour, name, screen, title, text, isLast, onRead, children }: Props) => (
  <Showcase
    tour={tour}
    name={name}
    seconds={1.5}
    tooltip={
      <div class="flex w-full flex-col items-start gap-2 rounded-lg bg-ink p-4 text-white">
        <h2 class="subTitle1_16ptMedium">{title}</h2>
        <p class="caption12ptRegular">{text}</p>
        <PrimaryButton
          id="got_it"
          size="small"
          class="bg-white text-green-dark"
          title={getString(isLast ? 'done' : 'got_it')}
          onTap={() => {
            sendEZorviEvent('app_ezorvi_hints', 'CLICK', { screen })
            onRead()
          }}
        />
      </div>
    }
  >
    {children}
  </Showcase>
)
