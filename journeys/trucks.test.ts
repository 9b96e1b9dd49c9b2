import { type App, expect, front, frontPage, journey, pickFile } from './support/app'

const bookings = (app: App) => app.sandbox.requests({ operation: 'createBooking' })

async function choosePlace(app: App, row: string, name: string) {
  await front(app, row).tap()
  await front(app, 'etSearch').fill(name)
  await front(app, 'cvLocItem_0').getByText(name).tap()
  await frontPage(app).getByRole('button', { name: 'CONTINUE' }).tap()
}

/** All but the tap that books it. The trader's own place stands there already. */
async function fillInTruck(app: App, otherSide: 'tvSourceLoc' | 'tvDestinationLoc') {
  await front(app, 'cvCommodity').tap()
  await frontPage(app).getByText('Onion', { exact: true }).tap()
  await front(app, 'btnContinue').tap()
  await front(app, 'viewChip').getByText('9.0 Tonne').tap()
  await choosePlace(app, otherSide, 'Nagpur')
  await frontPage(app).getByText('Nagpur (Maharashtra)').waitFor()
}

journey('a supplier books his first truck: once, though the answer is lost', async ({ app, sandbox }) => {
  await app.signIn('la')
  await app.open()
  await app.tap('logistics_booking')
  await front(app, 'btnTruckBooking').tap()
  await fillInTruck(app, 'tvDestinationLoc')
  const letGo = await sandbox.rule({ service: 'GRAPHQL', operation: 'createBooking', hold: true, lost: true })
  await front(app, 'btnContinue').dblclick()
  await expect.poll(() => bookings(app)).toHaveLength(1)
  await app.back()

  await app.context.setOffline(true)
  await letGo()
  await frontPage(app).getByText('The truck may have been booked').waitFor()
  await app.context.setOffline(false)
  await app.passTime(1500)
  const letDetailsCome = await sandbox.rule({ service: 'GRAPHQL', operation: 'getBookingDetails', status: 500 })
  await front(app, 'btnContinue').tap()
  await frontPage(app).getByText('Your truck booking request has been received').waitFor()
  await letDetailsCome()
  await frontPage(app).getByRole('button', { name: 'Try Again' }).tap()
  await front(app, 'truck_card').getByText('Pending').waitFor()

  await app.back()
  await frontPage(app).getByText('All Bookings (01)').waitFor()
  await app.back()
  await front(app, 'logistics_booking').waitFor()
  expect(await bookings(app)).toHaveLength(1)
})

journey('who comes from the rates gets back to them, with his new truck in the list', async ({ app }) => {
  await app.signIn('ca', { trucks: 11, parties: 2 })
  await app.open()
  await app.tap('mandi_mandiwise_rate')
  await front(app, 'rate_banner').first().tap()
  await frontPage(app).getByText('All Bookings (11)').waitFor()
  await front(app, 'btnTruckBooking').tap()
  await fillInTruck(app, 'tvSourceLoc')
  await front(app, 'btnContinue').tap()

  await front(app, 'add').tap()
  await front(app, 'select_agent_1').tap()
  await front(app, 'submit').tap()
  await front(app, 'counterparty').waitFor()
  await app.back()
  await frontPage(app).getByText('All Bookings (12)').waitFor()
  await front(app, 'viewTruckBookingDetails').first().getByText('SUPPLIER DETAILS').waitFor()
  await app.back()
  await front(app, 'rate_banner').first().waitFor()
})

journey('the transport papers are there for who follows a link to the truck', async ({ app, sandbox }) => {
  await app.signIn('la', { trucks: 3 })
  await app.open()
  const endFailure = await sandbox.rule({ service: 'GRAPHQL', operation: 'getBookingList', status: 500 })
  await app.tap('logistics_booking')
  await frontPage(app).getByRole('button', { name: 'Try Again' }).waitFor()
  await endFailure()
  await frontPage(app).getByRole('button', { name: 'Try Again' }).tap()
  await front(app, 'viewTruckBookingDetails').nth(2).tap()
  await front(app, 'addNewImage').tap()
  await front(app, 'add_photo').tap()
  await pickFile(app)
  await front(app, 'btnContinue').tap()
  await front(app, 'truck_card').waitFor()
  await front(app, 'viewImage').waitFor()

  const [details] = await sandbox.requests({ operation: 'getBookingDetails' })
  const { logistics_id: id } = (details!.body as { variables: Record<string, string> }).variables
  await app.open(`?screenName=logistics_booking_details&id=${id}`)
  await front(app, 'viewImage').waitFor()
  await app.back()
  await front(app, 'logistics_booking').waitFor()
})
