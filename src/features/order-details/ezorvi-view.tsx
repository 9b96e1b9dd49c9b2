import { Share2 } from 'lucide-preact'
import { isOnline } from '../../core/connection'
import { showToast } from '../../core/messages'
import { LazyScreen } from '../../navigation/lazy-screen'
import { loadPdfDocument } from '../../navigation/pdf-intents'
import { sharePdfFromUrl } from '../../platform/share'
import { getString } from '../../texts/localization'
import { BaseState } from '../../ui/base-state'
import { ButtonRoundPrimary } from '../../ui/button'
import { finishSharing } from '../../ui/finish-sharing'
import { type Loader, showLoader } from '../../ui/loader'
import { ToolBar } from '../../ui/tool-bar'

export function shareEZorvi(address: string) {
  if (!isOnline.peek()) return showToast(getString('noInternetMessage'))
  let loader: Loader | undefined
  return finishSharing(
    sharePdfFromUrl(address, {
      onProgressStart: () => {
        loader = showLoader()
      },
      onProgressEnd: () => loader?.close(),
    }),
  )
}

/** The bill from which an order was made, in full. */
export class EZorviView extends BaseState<{ address: string }> {
  override getToolBar() {
    return <ToolBar color="white" title={getString('ezorvi_details')} onBack={this.performBack} />
  }

  override getBuildWidget() {
    return <LazyScreen load={loadPdfDocument} props={{ address: this.props.address }} />
  }

  override getFloatingActionButton() {
    return (
      <div class="pointer-events-none absolute inset-x-0 bottom-4 flex justify-center *:pointer-events-auto">
        <ButtonRoundPrimary
          id="share_ezorvi"
          size="medium"
          title={getString('share_this_ezorvi')}
          icon={<Share2 size={20} strokeWidth={1.5} />}
          onTap={() => shareEZorvi(this.props.address)}
          class="bg-berry text-white"
        />
      </div>
    )
  }
}
