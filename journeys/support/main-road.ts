import { expect } from 'vitest'

/** A trader's thumb and eyes, in whichever browser. He touches and reads what lies in front. */
export interface Trader {
  open(): Promise<void>
  /** The first of which the test id begins so. */
  tap(testId: string): Promise<void>
  fill(testId: string, text: string): Promise<void>
  pickPhoto(): Promise<void>
  reads(text: string): Promise<void>
  back(): Promise<void>
  /** Those in front of which others lie count too. */
  countPages(): Promise<number>
}

/** What every buyer does: he signs in, records an order with a photo, looks at it the next day, and notes what he has paid. */
export async function walkMainRoad({ open, tap, fill, pickPhoto, reads, back, countPages }: Trader, mobile: string) {
  await open()
  await tap('cvLangItemEnglish')
  await tap('btnContinue')
  await tap('btnIntro')
  await fill('etMobileNumber', mobile)
  await tap('btnContinue')

  await tap('fab_add_order')
  await tap('select_agent_1')
  await tap('add_photo')
  await pickPhoto()
  await tap('btnContinue')
  await fill('etAmount', '125000')
  await fill('date', '2024-03-05')
  await tap('btnContinue')
  await tap('btnConfirm')
  await reads('March 2024')

  await open()
  await tap('tab_counterparties')
  await tap('select_agent_1')
  await reads('Supplier Profile')
  await tap('tab_orders')
  await tap('order_')
  await reads('Source Location')
  await tap('viewImage')
  await expect.poll(countPages).toBe(4)
  for (const left of [3, 2, 1]) {
    await back()
    await expect.poll(countPages).toBe(left)
  }

  await tap('tab_orders')
  await tap('pay_')
  await fill('etPayableAmount', '5000')
  await tap('btnRecordPayment')
  await fill('payment_date', '2024-03-05')
  await tap('btnContinue')
  await reads('Payment Receipt')
  await tap('btnContinue')
  await tap('btnRecordPayment')
  await reads('₹1,20,000')
}
