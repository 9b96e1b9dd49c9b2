import type { ComponentChildren } from 'preact'
import type { Loading } from '../../core/loading/loading'
import { getString } from '../../texts/localization'
import { TextButton } from '../buttons/button'
import { ShimmerFrame, ShimmerRow } from '../skeletons/shimmer'
import { KeptCurrent } from './kept-current'
import { NoInternetNotice } from './no-internet-notice'
import { FailureNotice } from './notice-view'

export interface StateProps<Value> {
  source: Loading<Value>
  skeleton?: ComponentChildren
  empty?: ComponentChildren
  children: (value: NonNullable<Value>) => ComponentChildren
}

/** Says beside what is there already that something newer, or more of it, didn't come. */
export const RetryRow = ({ source }: { source: Loading<unknown> }) => {
  const { reason, message } = source.failure.value ?? {}
  const text = reason === 'offline' ? getString('noInternetMessage') : message || getString('somethingWentWrong')
  return (
    <div class="flex items-center justify-between gap-2 bg-amber-soft px-4 py-2" role="status">
      <span class="body2_14ptRegular text-ink">{text}</span>
      <TextButton title={getString('try_again')} onTap={source.retry} class="shrink-0 bg-white text-green-dark" />
    </div>
  )
}

const State = <Value,>({ source, skeleton, empty, children }: StateProps<Value>) => {
  switch (source.state.value) {
    case 'loading':
      return <ShimmerFrame>{skeleton ?? <ShimmerRow />}</ShimmerFrame>
    case 'offline':
      return <NoInternetNotice onRetry={source.retry} />
    case 'failed':
      return (
        <FailureNotice message={source.failure.value?.message || getString('someWentWrong')} onRetry={source.retry} />
      )
    case 'empty':
      return <>{empty}</>
    case 'ready':
      return (
        <>
          {source.failure.value && source.isFromStart.value && (
            // Also who reads far down sees that something older stands there. `--pinned` is as high as what stays above it.
            <div class="sticky top-[var(--pinned,0px)] z-2">
              <RetryRow source={source} />
            </div>
          )}
          {children(source.value.value as NonNullable<Value>)}
        </>
      )
  }
}

/**
 * Shows what is fetched, and what stands in its place until then: the skeleton, no connection, a failure that can be
 * tried again, nothing. It is kept up to date.
 */
export const LoadStateView = <Value,>(props: StateProps<Value>) => (
  <>
    <KeptCurrent source={props.source} />
    <State {...props} />
  </>
)
