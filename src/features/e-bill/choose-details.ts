import { commodityPickerScreenIntent } from '../../navigation/commodity-intents'
import { pickLoaderIntent } from '../../navigation/party-intents'
import type { EZorviDraft } from './e-zorvi-draft'
import { askAboutLots } from './questions'

/** Each of these tells whether the trader has chosen something. */
export async function chooseParty(draft: EZorviDraft): Promise<boolean> {
  const party = await pickLoaderIntent('ezorvi_party_picker')
  if (party) draft.party.value = party
  return party !== undefined
}

interface CommodityChoice {
  keepsLots?: boolean
  triggerCommoditySelectEvent?: boolean
}

export async function chooseCommodity(
  draft: EZorviDraft,
  { keepsLots = true, triggerCommoditySelectEvent = false }: CommodityChoice = {},
): Promise<boolean> {
  const [commodity] =
    (await commodityPickerScreenIntent(true, 'ezorvi', {
      preSelectedItem: draft.commodity.peek(),
      triggerCommoditySelectEvent,
    })) ?? []
  if (commodity) draft.chooseCommodity(commodity, { keepsLots })
  return commodity !== undefined
}

/** Lots that are there already may belong to the former commodity. */
export async function changeCommodity(draft: EZorviDraft): Promise<boolean> {
  const count = draft.lots.peek().length
  const isToDelete = count > 0 ? await askAboutLots(count, draft.commodityName.peek()) : false
  if (isToDelete === undefined) return false
  return chooseCommodity(draft, { keepsLots: !isToDelete, triggerCommoditySelectEvent: true })
}
