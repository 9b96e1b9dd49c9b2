/** A trader's thumb and eyes, in whichever browser. He touches and reads what lies in front. */
export interface Trader {
  tap(testId: string | RegExp): Promise<void>
  fill(testId: string, text: string): Promise<void>
  pickPhoto(): Promise<void>
  reads(text: string): Promise<void>
  back(): Promise<void>
}

/** What every buyer does: he signs in, records an order with a photo, looks at it, and notes what he has paid. */
export async function walkMainRoad({ tap, fill, pickPhoto, reads, back }: Trader, mobile: string) {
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

  await tap('tab_counterparties')
  await tap('select_agent_1')
  await reads('Supplier Profile')
  await tap('tab_orders')
  await tap(/^order_/)
  await reads('05-Mar-2024')
  await tap('viewImage')
  await reads('Photo')
  for (const page of ['05-Mar-2024', 'Supplier Profile', '1 Supplier']) {
    await back()
    await reads(page)
  }

  await tap('tab_orders')
  await tap(/^pay_/)
  await fill('etPayableAmount', '5000')
  await tap('btnRecordPayment')
  await fill('payment_date', '2024-03-05')
  await tap('btnContinue')
  await reads('Payment Receipt')
  await tap('btnContinue')
  await tap('btnRecordPayment')
  await reads('₹1,20,000')
}
