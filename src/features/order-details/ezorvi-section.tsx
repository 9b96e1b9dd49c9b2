import { Eye, Share2 } from 'lucide-preact'
import { eZorviViewIntent } from '../../navigation/e-bill-intents'
import { LazyScreen } from '../../navigation/lazy-screen'
import { loadPdfDocument } from '../../navigation/pdf-intents'
import { tellIfOffline } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { Pressable } from '../../ui/buttons/pressable'
import { shareEZorvi } from '../../ui/cards/finish-sharing'
import { TextWithIcon } from '../../ui/cards/text-with-icon'

function openEZorvi(address: string) {
  if (!tellIfOffline()) eZorviViewIntent({ address })
}

/** The bill from which the order was made. */
export const EZorviSection = ({ address }: { address: string }) => (
  <section class="mt-8 flex flex-col items-center">
    <div class="flex w-full items-center justify-between gap-4 px-4">
      <h2 class="subTitle1_16ptBold text-ink">{getString('ezorvi')}</h2>
      <Pressable id="share_now" onTap={() => shareEZorvi(address)}>
        <TextWithIcon
          title={getString('share_now')}
          icon={<Share2 size={20} strokeWidth={1.5} class="shrink-0" />}
          iconSide="right"
          class="subTitle1_16ptBold gap-2 text-berry-dark"
        />
      </Pressable>
    </div>
    <div class="m-4 h-49 w-[calc(100%-32px)] overflow-hidden rounded-lg border border-ink-faint">
      <LazyScreen load={loadPdfDocument} props={{ address }} />
    </div>
    <Pressable id="view_ezorvi" onTap={() => openEZorvi(address)}>
      <TextWithIcon
        title={getString('view_ezorvi')}
        icon={<Eye size={18} strokeWidth={1.5} class="shrink-0" />}
        iconSide="right"
        class="body2_14ptMedium gap-2 text-berry"
      />
    </Pressable>
  </section>
)
