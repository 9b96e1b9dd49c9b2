/*
 * Draws the tab icons as outlines on the 24-unit grid that Drawing takes by default. TabIcon sets
 * the colours on the svg and shapes without a class of their own inherit them, so one flag
 * recolours a whole icon. In each icon one shape takes its class from `spot` and gets the sun
 * colour instead when selected.
 */
import type { ComponentChildren } from 'preact'
import { Drawing } from './drawing'

interface Props {
  isSelected: boolean
}

/** Grey lines; once selected green ones, softly filled and with a spot of sun. */
const TabIcon = ({ isSelected, children }: Props & { children: ComponentChildren }) => (
  <Drawing class={isSelected ? 'fill-green-soft stroke-green-dark' : 'stroke-ink-soft'}>{children}</Drawing>
)

/**
 * The empty class lets the shape inherit from the svg, whose fill is none while the tab is not
 * selected, so the icon stays a bare outline.
 */
const spot = (isSelected: boolean) => (isSelected ? 'fill-sun' : '')

export const TabHomeIcon = ({ isSelected }: Props) => (
  <TabIcon isSelected={isSelected}>
    <path d="M4 10.5 12 4l8 6.5V19a1 1 0 0 1-1 1H5a1 1 0 0 1-1-1z" />
    <path class={spot(isSelected)} d="M9.5 20v-4.5a2.5 2.5 0 0 1 5 0V20" />
  </TabIcon>
)

export const TabMarketIcon = ({ isSelected }: Props) => (
  <TabIcon isSelected={isSelected}>
    <path d="M5 11v8a1 1 0 0 0 1 1h12a1 1 0 0 0 1-1v-8" />
    <path
      class={spot(isSelected)}
      d="M5 4h14l2 5a2.25 2.25 0 0 1-4.5 0 2.25 2.25 0 0 1-4.5 0 2.25 2.25 0 0 1-4.5 0A2.25 2.25 0 0 1 3 9z"
    />
    <path d="M9 20v-4.5h6V20" />
  </TabIcon>
)

export const TabCounterPartyIcon = ({ isSelected }: Props) => (
  <TabIcon isSelected={isSelected}>
    <path d="M15.5 5.2a3 3 0 0 1 0 5.6M17.5 14.2A5 5 0 0 1 21 19h-2.5" />
    <circle class={spot(isSelected)} cx="9.5" cy="8" r="3.5" />
    <path d="M3 19a6.5 5.5 0 0 1 13 0z" />
  </TabIcon>
)

export const TabOrderIcon = ({ isSelected }: Props) => (
  <TabIcon isSelected={isSelected}>
    <path d="M6 5h12a1 1 0 0 1 1 1v14a1 1 0 0 1-1 1H6a1 1 0 0 1-1-1V6a1 1 0 0 1 1-1z" />
    <path class={spot(isSelected)} d="M9 3.5h6V7H9z" />
    <path d="M8.5 11.5h7M8.5 15.5h4.5" />
  </TabIcon>
)

/**
 * The sign is an open line; without fill-none it would inherit the soft green of a selected icon
 * and cover part of the disc.
 */
export const TabPaymentIcon = ({ isSelected }: Props) => (
  <TabIcon isSelected={isSelected}>
    <circle class={spot(isSelected)} cx="12" cy="12" r="8.5" />
    <path class="fill-none" d="M9 8h6M9 11h6M9 8h1.5a3 3 0 0 1 0 6H9l4 3.5" />
  </TabIcon>
)
