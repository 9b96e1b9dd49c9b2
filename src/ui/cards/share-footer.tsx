import { AppPreferences } from '../../core/app-preferences'
import { getString } from '../../texts/localization'
import { NetworkImageView } from '../pictures/network-image-view'
import { CommissionAgentPicture, LoaderPicture } from '../pictures/trader-pictures'

/** Invites whoever gets a shared picture to the app. */
export const ShareFooter = ({ class: look = '' }: { class?: string }) => (
  <footer class={`flex flex-col items-center gap-8 bg-green-soft px-4 pt-6 pb-6 text-ink ${look}`}>
    <div class="flex w-full items-center gap-4">
      <div class="min-w-0 flex-1">
        <p class="subTitle1_16ptBold">{getString('inviteCardTitle')}</p>
        <p class="body2_14ptRegular mt-2">{getString('inviteCardContent')}</p>
      </div>
      <div class="flex flex-1 justify-center">
        <LoaderPicture size={72} />
        <CommissionAgentPicture size={72} class="-ml-3" />
      </div>
    </div>
    <NetworkImageView imageUrl={AppPreferences.marketPlaceUrl} width={263} height={40} fit="contain" />
  </footer>
)
