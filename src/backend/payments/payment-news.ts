import { Happening } from '../../core/happening'

/** A payment was made or recorded: what is due, the credit line and the home screen look different now. */
export const paymentMade = new Happening()
