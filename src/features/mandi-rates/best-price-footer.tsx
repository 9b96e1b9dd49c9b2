/*
 * Draws a bar at the foot of a page whose wording depends on the user's role, and calls the given
 * handler when it is tapped. The role picks two text keys, and the commodity's name is filled into
 * the title.
 */
import { ChevronRight } from 'lucide-preact'
import { getUserRoleEnum } from '../../core/app-preferences'
import { fill } from '../../texts/fill'
import { getString } from '../../texts/localization'
import { Pressable } from '../../ui/buttons/pressable'

/**
 * These are keys for getString, not texts, so the words are looked up at each drawing. Each role
 * needs an entry, because the footer takes the pair apart without a check.
 */
const words = {
  ca: { title: 'buy_at_best_prices', subtitle: 'suppliers_from_india' },
  la: { title: 'sell_at_best_prices', subtitle: 'buyers_from_india' },
} as const

/** Leads from the rates of a commodity to those who sell or buy it. */
export const BestPriceFooter = ({ commodityName, onTap }: { commodityName: string; onTap: () => unknown }) => {
  // For the role ca this gives buy_at_best_prices and suppliers_from_india.
  const { title, subtitle } = words[getUserRoleEnum()]
  return (
    <div class="relative z-10 cramped:hidden bg-white pb-[env(safe-area-inset-bottom)] shadow-[0_0_12px] shadow-shadow">
      <Pressable id="view_mandi_rate_footer" onTap={onTap} class="flex w-full items-center gap-3 px-4 py-3 text-left">
        <span class="min-w-0 flex-1">
          <span class="subTitle2_14ptBold block text-ink">{fill(getString(title), commodityName)}</span>
          <span class="caption12ptRegular block text-ink-soft">{getString(subtitle)}</span>
        </span>
        <span class="flex size-10 shrink-0 items-center justify-center rounded-full bg-primary text-white">
          <ChevronRight size={24} strokeWidth={1.5} />
        </span>
      </Pressable>
    </div>
  )
}
