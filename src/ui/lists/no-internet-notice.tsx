import { getString } from '../../texts/localization'
import { SecondaryButton } from '../buttons/button'
import { NoInternet } from '../pictures/no-internet'

const shout = (text: string) => `${text.toUpperCase()}!`

/** Stands in the place of a screen's content while the phone is offline. */
export const NoInternetNotice = ({ onRetry }: { onRetry?: (() => unknown) | undefined }) => (
  <div
    class="flex min-h-full flex-col items-center justify-center px-8 py-6 text-center"
    data-testid="view_no_internet_screen"
  >
    <span data-testid="iv_no_internet">
      <NoInternet />
    </span>
    <p class="h4_20ptBold mt-4" data-testid="tv_connection_error">
      {shout(getString('connectionError'))}
    </p>
    <p class="caption12ptRegular mt-2 text-ink-soft" data-testid="tv_check_try_connection">
      {shout(getString('checkAndTryInternetConnectivity'))}
    </p>
    {onRetry && (
      <SecondaryButton
        size="medium"
        class="mt-6 border border-green-dark text-green-dark"
        title={getString('try_again')}
        onTap={onRetry}
      />
    )}
  </div>
)
