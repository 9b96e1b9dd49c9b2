import type { ComponentChildren } from 'preact'

interface Props {
  picture: ComponentChildren
  title: string
  textSubHeader?: string
}

/** Says what a step asks for. While the keyboard is open, the fields get the room of the picture. */
export const OnboardingHeader = ({ picture, title, textSubHeader }: Props) => (
  <div class="flex items-center gap-4 bg-white px-4 pt-2 pb-4">
    <span class="shrink-0 tight:hidden [@media(max-height:560px)]:hidden">{picture}</span>
    <div class="min-w-0 flex-1">
      <h1 class="h4_20ptBold text-ink">{title}</h1>
      {textSubHeader && <p class="caption12ptRegular mt-1 text-ink-soft">{textSubHeader}</p>}
    </div>
  </div>
)
