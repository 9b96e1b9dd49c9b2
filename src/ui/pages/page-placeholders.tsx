import type { ComponentChildren } from 'preact'
import { isOnline } from '../../core/connection'
import { pageStack } from '../../navigation/page-stack'
import { getString } from '../../texts/localization'
import { SecondaryButton } from '../buttons/button'
import { PageProgress } from '../overlays/progress-bar'
import { ShimmerFrame, ShimmerRow } from '../skeletons/shimmer'
import { ToolBar } from './tool-bar'

/** The way back stands from the start, also on a page that never comes. */
const UnderToolBar = ({ children }: { children: ComponentChildren }) => {
  const hasWayBack = pageStack.pages.peek().length > 1
  return (
    <main class="flex h-full flex-col bg-white">
      <ToolBar onBack={hasWayBack ? () => pageStack.top?.goBack() : undefined} />
      <div class="min-h-0 flex-1 overflow-hidden">{children}</div>
    </main>
  )
}

const outlineRows = [1, 2, 3, 4, 5, 6]

const Loading = ({ isPage }: { isPage: boolean }) =>
  isPage ? (
    <UnderToolBar>
      <ShimmerFrame>
        {outlineRows.map((row) => (
          <ShimmerRow key={row} />
        ))}
      </ShimmerFrame>
    </UnderToolBar>
  ) : (
    <PageProgress />
  )

interface FailedProps {
  isPage: boolean
  /** Otherwise its code hasn't come. */
  message?: string
  onRetry: () => void
}

export const Failed = ({ isPage, message, onRetry }: FailedProps) => {
  const notice = (
    <div class="flex h-full flex-col items-center justify-center gap-6 p-8 text-center">
      <p class="subTitle1_16ptRegular text-ink-soft" role="alert">
        {message ?? getString(isOnline.value ? 'someWentWrong' : 'noInternetMessage')}
      </p>
      <SecondaryButton size="medium" title={getString('try_again')} onTap={onRetry} />
    </div>
  )
  return isPage ? <UnderToolBar>{notice}</UnderToolBar> : notice
}

/** What stands in a screen's place until its code has arrived. */
export const pagePlaceholders = { Loading, Failed }
