import { getString } from '../../texts/localization'

/** The ring that turns while something is under way; `class` gives it its size, colour and stroke. */
export const ProgressRing = ({ class: look = 'size-8 border-4 text-green' }: { class?: string }) => (
  <span
    role="progressbar"
    aria-label={getString('loading')}
    class={`inline-block shrink-0 animate-spin rounded-full border-current border-t-transparent ${look}`}
  />
)

/** Fills a screen while it loads. What comes quickly never shows it. */
export const PageProgress = () => (
  <div
    class="comes fades flex h-full items-center justify-center"
    style={{ animationDelay: '200ms', animationFillMode: 'backwards' }}
  >
    <ProgressRing class="size-[50px] border-4 text-green" />
  </div>
)

/** What the loader says while it holds the screen. */
export const ProgressNotice = () => (
  <div class="flex items-center p-4">
    <ProgressRing class="ml-3 size-8 border-4 text-green" />
    <p class="subTitle1_16ptRegular ml-7 flex-1 text-ink" role="status">
      {getString('loading')}
    </p>
  </div>
)
