import { Happening } from '../../core/happening'
import type { PagedList } from '../../core/loading/paged-list'
import { mergeBookings, type TruckBooking } from './truck-booking'

/** How one truck stands, as its page has it. */
export const truckNews = new Happening<TruckBooking>()

/** Keeps the list of trucks true to what he learns of them on their pages. Returns the way to stop. */
export const followTrucks = (list: PagedList<TruckBooking>) =>
  truckNews.listen((booking) => {
    const { logisticsId, status } = booking
    const listed = list.rows.peek().find((row) => row.logisticsId === logisticsId)
    list.changeRow(logisticsId, (row) => mergeBookings(row, booking))
    // The operator has decided on the booking meanwhile, and may have named a driver: only the list tells who he is.
    if (listed && listed.status !== status) list.expire()
  })
