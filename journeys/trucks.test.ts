import { type App, expect, front, frontPage, journey, pickFile } from './support/app'
import { fillInTruck, tapAgain } from './support/steps'

const bookings = (app: App) => app.sandbox.requests({ operation: 'createBooking' })

/** To the truck that he has opened before. */
async function followLink(app: App) {
  const [details] = await app.sandbox.requests({ operation: 'getBookingDetails' })
  const { logistics_id: id } = (details!.body as { variables: Record<string, string> }).variables
  await app.open(`?screenName=logistics_booking_details&id=${id}`)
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
  await tapAgain(app, 'submit')
  await front(app, 'counterparty').waitFor()
  await app.back()
  await frontPage(app).getByText('All Bookings (12)').waitFor()
  await front(app, 'viewTruckBookingDetails').first().getByText('SUPPLIER DETAILS').waitFor()
  await app.back()
  await front(app, 'rate_banner').first().waitFor()
})

journey('Help stays where it is while the way to the buyer comes', async ({ app, sandbox }) => {
  await app.signIn('la', { parties: 1, trucks: 1 })
  await app.open()
  await app.tap('logistics_booking')
  const answer = await sandbox.rule({ service: 'GRAPHQL', operation: 'BookingConfig', hold: true })
  await front(app, 'viewTruckBookingDetails').first().tap()
  const help = front(app, 'help')
  const { y } = (await help.boundingBox())!
  await answer()
  await front(app, 'add').waitFor()
  expect((await help.boundingBox())!.y).toBeCloseTo(y, 0)
})

journey('who names the supplier of a truck to which a link has led gets back to his trucks', async ({ app }) => {
  await app.signIn('ca', { parties: 1, trucks: 1 })
  await app.open()
  await app.tap('logistics_booking')
  await front(app, 'viewTruckBookingDetails').first().tap()
  await front(app, 'add').waitFor()
  await followLink(app)
  await front(app, 'add').tap()
  await front(app, 'select_agent_1').tap()
  await tapAgain(app, 'submit')
  await front(app, 'counterparty').waitFor()
  await app.back()
  await frontPage(app).getByText('All Bookings (01)').waitFor()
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

  await followLink(app)
  await front(app, 'viewImage').waitFor()
  await app.back()
  await front(app, 'logistics_booking').waitFor()
})
