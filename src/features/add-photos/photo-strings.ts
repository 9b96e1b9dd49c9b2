/*
 * Chooses the text keys and the analytics events of the photo page by the screen it is opened for.
 * Only payments_receipt has texts of its own; the others, such as truck_booking_details, share
 * those of orders. A screen without an entry in photoEvents yields undefined, which callers must
 * allow for.
 */
import type { AddPhotoProps } from '../../navigation/order-intents'
import type { TextKey } from '../../texts/localization'

/**
 * With satisfies, the values are checked as text keys while the exact names are kept.
 * paymentModule takes its type from them, so a key added here must be added there too.
 */
const orderModule = {
  title: 'textZorviAddPhoto',
  addLabel: 'textZorviAddPhoto',
  sourceHeader: 'zorviPhoto',
  withoutFile: 'textContinueWithoutZorviPic',
  firstStep: 'textSteps1',
  limit: 'upload_zorvi_photos',
} satisfies Record<string, TextKey>

const paymentModule: Record<keyof typeof orderModule, TextKey> = {
  title: 'paymentReceiptPhoto_',
  addLabel: 'add_payment_receipt',
  sourceHeader: 'paymentReceiptPhoto',
  withoutFile: 'textContinueWithoutReceipt',
  firstStep: 'textPaymentInstrunction1',
  limit: 'textMaxPhotoAlertPayment',
}

/** What the photo screen says, by what the files are for. */
export const getPhotoStrings = (screen: AddPhotoProps['screen']) =>
  screen === 'payments_receipt' ? paymentModule : orderModule

/** The events of the screens that have some of their own. */
export const photoEvents: Partial<Record<AddPhotoProps['screen'], { load: string; submit?: string; remove?: string }>> =
  {
    order_zorvi: {
      load: 'app_orders_zorvi_photo_screen',
      submit: 'app_orders_zorvi_photo_submit',
      remove: 'app_orders_zorvi_photo_remove',
    },
    payments_receipt: {
      load: 'app_payments_record_receipt_screen',
      submit: 'app_payments_record_receipt_submit',
      remove: 'app_payments_record_receipt_remove',
    },
    truck_booking_details: { load: 'app_truck_booked_bilti_photo_screen' },
  }
