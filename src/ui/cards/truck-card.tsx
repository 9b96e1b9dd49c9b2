import { Phone, Truck } from 'lucide-preact'
import type { ComponentChildren } from 'preact'
import { getTruckStanding } from '../../backend/orders/order-standing'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { Pressable } from '../buttons/pressable'
import { openPhoneDialog } from '../overlays/phone-dialog'
import { DividerDottedLine } from './divider'
import { StatusPill } from './status-pill'
import { TextWithIcon } from './text-with-icon'

export const TruckCardLine = () => <DividerDottedLine kind="dashes" class="my-3 text-ink-faint" />

interface HelpProps {
  /** On which screen help is asked for, as events name it. */
  screen: string
  status: string
}

/** Leads to customer care from the card of a truck. */
export const TruckHelp = ({ screen, status }: HelpProps) => {
  const askForHelp = () => {
    const facts = { truck_status: status }
    sendGlobalEvent('app_help', 'CLICK', { screen, ...facts })
    openPhoneDialog(screen, facts)
  }
  return (
    <Pressable
      id="help"
      onTap={askForHelp}
      class="flex h-9 shrink-0 items-center rounded-full bg-white px-3 shadow-sm shadow-shadow"
    >
      <TextWithIcon
        title={getString('contactUs')}
        icon={<Phone size={16} class="shrink-0" />}
        class="subTitle2_14ptBold gap-1.5 text-green-dark"
      />
    </Pressable>
  )
}

interface Props {
  title: string
  /** As the back end names it. */
  status: string
  /** Beside the status. */
  note?: string
  /** At the end of the same line. */
  help?: ComponentChildren
  children?: ComponentChildren
}

/** How a truck stands: one that was booked for an order, or by itself. */
export const TruckCard = ({ title, status, note, help, children }: Props) => {
  const standing = getTruckStanding(status)
  return (
    <section class="m-4 rounded-lg bg-white shadow-lg shadow-shadow" data-testid="truck_card">
      <TextWithIcon
        title={title}
        icon={<Truck size={24} strokeWidth={1.5} class="shrink-0" />}
        class="subTitle1_16ptMedium min-h-13 gap-3 rounded-t-lg bg-blue px-4 py-2 text-white"
      />
      <div class="p-4">
        <p class="caption12ptRegular mb-1 text-ink-soft">{getString('status')}</p>
        <div class="flex items-center gap-2">
          <div class="flex min-w-0 flex-1 flex-wrap items-center gap-x-2 gap-y-1">
            {standing ? <StatusPill kind={standing.kind} text={getString(standing.text)} /> : '--'}
            {note && <p class="caption12ptRegular wrap-anywhere text-ink-soft">{note}</p>}
          </div>
          {help}
        </div>
        {children}
      </div>
    </section>
  )
}
