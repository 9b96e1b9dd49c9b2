import { Share2 } from 'lucide-preact'
import { isOnline } from '../../core/connection'
import { showToast } from '../../core/messages'
import { LazyScreen } from '../../navigation/lazy-screen'
import { loadPdfDocument } from '../../navigation/pdf-intents'
import { getString } from '../../texts/localization'
import { RoundButton } from '../../ui/buttons/button'
import { sharePdf } from '../../ui/cards/finish-sharing'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'

export function shareEZorvi(address: string) {
  if (!isOnline.peek()) return showToast(getString('noInternetMessage'))
  return sharePdf(address)
}

/** The bill from which an order was made, in full. */
export class EZorviView extends BaseScreen<{ address: string }> {
  override getToolBar() {
    return <ToolBar color="white" title={getString('ezorvi_details')} onBack={this.performBack} />
  }

  override getBody() {
    return <LazyScreen load={loadPdfDocument} props={{ address: this.props.address }} />
  }

  override getFloatingActionButton() {
    return (
      <div class="pointer-events-none absolute inset-x-0 bottom-4 flex justify-center *:pointer-events-auto">
        <RoundButton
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
