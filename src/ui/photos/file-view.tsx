import { getString } from '../../texts/localization'
import { SecondaryButton } from '../buttons/button'
import { KeptCurrent } from '../lists/kept-current'
import type { StateProps } from '../lists/load-state-view'
import { PageProgress } from '../overlays/progress-bar'

/** A photo or document in full: a ring while it comes, else why it didn't. On a dark ground the page says so in white. */
export const FileView = <Value,>({ source, children }: StateProps<Value>) => {
  const state = source.state.value
  if (state === 'ready') return <>{children(source.value.value as NonNullable<Value>)}</>
  if (state === 'loading') return <PageProgress />
  return (
    <div class="flex h-full flex-col items-center justify-center gap-6 p-8 text-center">
      <KeptCurrent source={source} />
      <p class="subTitle1_16ptRegular" role="alert">
        {getString(state === 'offline' ? 'enable_internet_view_ezorvi' : 'unreadableFile')}
      </p>
      <SecondaryButton size="medium" title={getString('try_again')} onTap={source.retry} />
    </div>
  )
}
