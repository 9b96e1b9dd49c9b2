import { CloudAlert } from 'lucide-preact'
import type { ComponentChildren } from 'preact'
import { getString } from '../../texts/localization'
import { SecondaryButton } from '../buttons/button'
import { EmptySearch } from '../pictures/empty-search'

interface Props {
  picture: ComponentChildren
  message: string
  class?: string
  children?: ComponentChildren
}

const NoticeView = ({ picture, message, class: look = '', children }: Props) => (
  <div class={`flex flex-col items-center px-4 pt-6 pb-8 ${look}`}>
    {picture}
    <p class="subTitle1_16ptRegular m-4 text-center text-ink-soft">{message}</p>
    {children}
  </div>
)

/** A search or a list that found nothing. */
export const NothingFound = ({
  message,
  picture = <EmptySearch />,
}: {
  message: string
  picture?: ComponentChildren
}) => <NoticeView picture={picture} message={message} />

/** What could not be loaded says why, and can be asked for again: in the middle, as a missing connection does. */
export const FailureNotice = ({ message, onRetry }: { message: string; onRetry?: (() => unknown) | undefined }) => (
  <NoticeView
    message={message}
    class="min-h-full justify-center"
    picture={
      <span class="flex size-24 items-center justify-center rounded-full bg-green-soft text-ink-soft">
        <CloudAlert size={40} strokeWidth={1.5} />
      </span>
    }
  >
    {onRetry && <SecondaryButton size="medium" title={getString('try_again')} onTap={onRetry} />}
  </NoticeView>
)
