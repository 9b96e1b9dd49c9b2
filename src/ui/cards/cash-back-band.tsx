import { BadgeIndianRupee } from 'lucide-preact'
import { getString } from '../../texts/localization'
import { TextWithIcon } from './text-with-icon'

/** Stands above the button that pays where the payment may bring money back. */
export const CashBackBand = () => (
  <TextWithIcon
    title={getString('eligible_for_cashback')}
    icon={<BadgeIndianRupee size={20} strokeWidth={1.5} class="shrink-0" />}
    class="subTitle2_14ptMedium justify-center gap-2 bg-blue-dark px-4 py-2 text-white"
  />
)
