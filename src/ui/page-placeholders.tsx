import { isOnline } from '../core/connection'
import { getString } from '../texts/localization'
import { ButtonSecondary } from './button'
import { ZorviProgressBarWidget } from './progress-bar'

const PageFailed = ({ onRetry }: { onRetry: () => void }) => (
  <div class="flex h-full flex-col items-center justify-center gap-6 p-8 text-center">
    <p class="subTitle1_16ptRegular text-ink-soft" role="alert">
      {getString(isOnline.value ? 'someWentWrong' : 'noInternetMessage')}
    </p>
    <ButtonSecondary size="medium" title={getString('try_again')} onTap={onRetry} />
  </div>
)

/** What stands on a page until its code has arrived. */
export const pagePlaceholders = { Loading: ZorviProgressBarWidget, Failed: PageFailed }
