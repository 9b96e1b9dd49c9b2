import { isOnline } from '../../core/connection'
import { getString } from '../../texts/localization'
import { SecondaryButton } from '../buttons/button'
import { PageProgress } from '../overlays/progress-bar'

const PageFailed = ({ onRetry }: { onRetry: () => void }) => (
  <div class="flex h-full flex-col items-center justify-center gap-6 p-8 text-center">
    <p class="subTitle1_16ptRegular text-ink-soft" role="alert">
      {getString(isOnline.value ? 'someWentWrong' : 'noInternetMessage')}
    </p>
    <SecondaryButton size="medium" title={getString('try_again')} onTap={onRetry} />
  </div>
)

/** What stands on a page until its code has arrived. */
export const pagePlaceholders = { Loading: PageProgress, Failed: PageFailed }
