import { Check } from 'lucide-preact'
import type { ComponentChildren, RefObject } from 'preact'

export type StepLook = 'filled' | 'active' | 'waiting'

interface Props {
  place: RefObject<HTMLElement | null>
  /** Counted from 1. */
  number: number
  title: string
  look: StepLook
  /** All steps up to this one hold what they ask for: the way to the next is drawn. */
  isPassed: boolean
  isLast: boolean
  children: ComponentChildren
}

const looks: Record<StepLook, string> = {
  filled: 'bg-green text-white',
  active: 'bg-blue text-white delay-500',
  waiting: 'scale-75 bg-blue-soft text-blue',
}

/** One numbered step of a form that is filled in from top to bottom, with the line that leads to the next. */
export const FormStep = ({ place, number, title, look, isPassed, isLast, children }: Props) => (
  <section ref={place} class="relative border-b-8 border-ground bg-white pt-4 pb-5 pl-14">
    <span
      class={`subTitle1_16ptMedium absolute top-3 left-3 z-2 flex size-8 items-center justify-center rounded-full transition duration-300 ${looks[look]}`}
      data-testid={`step_${number}_${look}`}
    >
      {look === 'filled' ? <Check size={20} strokeWidth={2.5} /> : number}
    </span>
    {!isLast && (
      <span class="absolute top-12 -bottom-5 left-7 z-1 w-px bg-[linear-gradient(currentColor_3px,transparent_3px)] bg-size-[1px_8px] text-ink-faint">
        <span
          class={`absolute -left-px h-full w-0.5 origin-top bg-green-dark ${isPassed ? 'transition-transform delay-500 duration-300' : 'scale-y-0'}`}
        />
      </span>
    )}
    <h2 class="subTitle1_16ptMedium mb-3 pr-4 text-ink">{title}</h2>
    <div>{children}</div>
  </section>
)

/** Swings wider and wider, up to 1. */
const swing = (time: number) => -(2 ** (10 * (time - 1))) * Math.sin((time - 1.1) * 5 * Math.PI)

const shaking = Array.from({ length: 26 }, (_, frame) => ({ transform: `translateX(${56 * swing(frame / 25)}px)` }))

/** Something that the step held is missing again. */
export function shake({ current: step }: RefObject<HTMLElement | null>) {
  if (matchMedia('(prefers-reduced-motion: reduce)').matches) return
  step?.lastElementChild?.animate(shaking, { duration: 500, iterations: 2, direction: 'alternate' })
}

export const scrollTo = ({ current: step }: RefObject<HTMLElement | null>) =>
  step?.scrollIntoView({ behavior: 'smooth' })
