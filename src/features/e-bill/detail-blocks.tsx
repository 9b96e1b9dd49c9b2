import { Building2, CirclePlus, Pencil } from 'lucide-preact'
import type { ComponentChildren } from 'preact'
import { getString } from '../../texts/localization'
import { Pressable } from '../../ui/buttons/pressable'
import { DividerLine } from '../../ui/cards/divider'
import { TextWithIcon } from '../../ui/cards/text-with-icon'
import { UnseenCalendar } from '../../ui/fields/date-field'
import { CommodityPicture } from '../../ui/pictures/commodity-picture'
import { changeCommodity, chooseParty } from './choose-details'
import type { EZorviDraft } from './e-zorvi-draft'
import { sendEZorviEvent } from './events'
import { askForTruck } from './truck-detail-sheet'

interface Props {
  draft: EZorviDraft
}

const Detail = ({ caption, children }: { caption: string; children: ComponentChildren }) => (
  <span class="flex w-full items-center justify-between gap-4 p-4 text-left">
    <span class="flex min-w-0 flex-col gap-2">
      <span class="body2_14ptRegular text-ink-soft">{caption}</span>
      {children}
    </span>
    <span class="flex size-10 shrink-0 items-center justify-center rounded-full bg-white text-berry shadow-md shadow-shadow">
      <Pencil size={18} strokeWidth={1.5} />
    </span>
  </span>
)

const value = 'subTitle1_16ptMedium wrap-anywhere text-ink'

const getPartyCaption = ({ creatorRole }: EZorviDraft) =>
  getString(creatorRole === 'ca' ? 'ezorvi_loader_details' : 'buyer_details')

export const sendPartyEvent = ({ creatorRole }: EZorviDraft) =>
  sendEZorviEvent(
    creatorRole === 'ca' ? 'app_ezorvi_details_select_loader' : 'app_ezorvi_details_select_buyer',
    'CLICK',
    { type: 'edit' },
  )

/** With whom the trade is. */
export const PartyBlock = ({ draft, onTap }: Props & { onTap: () => unknown }) => {
  const party = draft.party.value
  return (
    party && (
      <>
        <Pressable id="edit_party" onTap={onTap} class="block w-full">
          <Detail caption={getPartyCaption(draft)}>
            <span class={value}>{party.firstName}</span>
            {party.businessName && (
              <TextWithIcon title={party.businessName} icon={<Building2 size={12} class="shrink-0 text-berry" />} />
            )}
          </Detail>
        </Pressable>
        <DividerLine />
      </>
    )
  )
}

/** What is sold. */
export const CommodityBlock = ({ draft, onTap }: Props & { onTap: () => unknown }) => {
  const commodity = draft.commodity.value
  return (
    commodity && (
      <>
        <Pressable id="edit_commodity" onTap={onTap} class="block w-full">
          <Detail caption={getString('commodity')}>
            <span class="flex items-center gap-4">
              <CommodityPicture imageUrl={commodity.imageUrl} isCircular size={64} />
              <span class={`min-w-0 ${value}`}>{draft.commodityName.value}</span>
            </span>
          </Detail>
        </Pressable>
        <DividerLine />
      </>
    )
  )
}

export const sendDateEvent = () => sendEZorviEvent('app_ezorvi_details_select_date', 'PAGE_LOAD', { type: 'Edit' })

export const sendDateSubmitEvent = ({ displayDate }: EZorviDraft) =>
  sendEZorviEvent('app_ezorvi_details_select_date_submit', 'CLICK', { date: displayDate.peek() })

const DateBlock = ({ draft }: Props) => (
  <div class="relative" onClick={sendDateEvent} onChange={() => sendDateSubmitEvent(draft)}>
    <Detail caption={getString('zorvi_date')}>
      <span class={value}>{draft.displayDate.value}</span>
    </Detail>
    <UnseenCalendar id="zorvi_date" labelText={getString('zorvi_date')} date={draft.date} />
    <DividerLine />
  </div>
)

async function changeTruck({ truckDetail }: EZorviDraft) {
  sendEZorviEvent('app_ezorvi_details_select_truck_details', 'CLICK', { type: truckDetail.peek() ? 'Edit' : 'New' })
  sendEZorviEvent('app_ezorvi_details_select_truck_popup', 'PAGE_LOAD')
  const entered = await askForTruck(truckDetail.peek())
  if (entered === undefined) return
  truckDetail.value = entered
  sendEZorviEvent('app_ezorvi_truck_details_submit', 'CLICK', { truck_no: entered })
}

const TruckBlock = ({ draft }: Props) => (
  <>
    <Pressable id="edit_truck" onTap={() => changeTruck(draft)} class="block w-full">
      {draft.truckDetail.value ? (
        <Detail caption={getString('truck_details')}>
          <span class={value}>{draft.truckDetail.value}</span>
        </Detail>
      ) : (
        <span class="flex flex-col gap-3 p-4 text-left">
          <span class="body2_14ptRegular text-ink-soft">{getString('truck_details')}</span>
          <TextWithIcon
            title={getString('add_truck_details')}
            icon={<CirclePlus size={20} strokeWidth={1.5} class="shrink-0" />}
            iconSide="right"
            class="subTitle1_16ptMedium gap-2 text-berry"
          />
        </span>
      )}
    </Pressable>
    <DividerLine />
  </>
)

/** All that a bill says beside its lots and expenses, each to be changed on the spot. */
export const AllDetails = ({ draft }: Props) => {
  const changeParty = () => {
    sendPartyEvent(draft)
    return chooseParty(draft)
  }
  return (
    <>
      <PartyBlock draft={draft} onTap={changeParty} />
      <CommodityBlock draft={draft} onTap={() => changeCommodity(draft)} />
      <DateBlock draft={draft} />
      <TruckBlock draft={draft} />
    </>
  )
}
