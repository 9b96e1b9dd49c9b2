import type { CDPSession, Page } from 'playwright-core'
import { SandboxControl, type TraderWish } from '../../journeys/support/sandbox'

export interface Phone {
  page: Page
  /** The browser's own measuring tools. */
  tools: CDPSession
  origin: string
}

/** What was measured, how much it was, in which unit (none where things are counted), and what it may be at most. */
export type Figure = readonly [name: string, amount: number, unit: 'ms' | 'KB' | 'MB' | '%' | '', most?: number]

/** A processor six times slower than this one, 1.6 Mbit/s, and 150 ms to the back end. */
export async function slowDown({ tools }: Phone) {
  const throughput = 1_600_000 / 8
  await tools.send('Network.enable')
  await tools.send('Emulation.setCPUThrottlingRate', { rate: 6 })
  await tools.send('Network.emulateNetworkConditions', {
    offline: false,
    latency: 150,
    downloadThroughput: throughput,
    uploadThroughput: throughput,
  })
}

/** A buyer's second start: the app's files are on the phone by then. */
export async function startSignedIn({ page, origin }: Phone, wish: TraderWish) {
  const { preferences } = await new SandboxControl(origin).addTrader('ca', wish)
  const localStorage = Object.entries(preferences).map(([name, value]) => ({ name, value }))
  await page.context().setStorageState({ cookies: [], origins: [{ origin, localStorage }] })
  await page.goto(origin)
  await page.getByTestId('tab_orders').waitFor()
  await page.evaluate('navigator.serviceWorker.ready')
  await page.reload()
  await page.getByTestId('tab_orders').waitFor()
}

/** Of several tries the middle one: the machine may have had other things to do. */
export const middleOf = (amounts: readonly number[]) =>
  [...amounts].sort((one, other) => one - other)[amounts.length >> 1] ?? Number.NaN
