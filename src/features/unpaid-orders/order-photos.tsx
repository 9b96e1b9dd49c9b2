/*
 * Draws the photo picker for the bill of a new order, with a hint below it where there is one. The
 * picker works directly on the controller's photo list, and the hint follows that list and the
 * role.
 */
import { CircleAlert } from 'lucide-preact'
import { getString } from '../../texts/localization'
import { TextWithIcon } from '../../ui/cards/text-with-icon'
import { PhotoPicker } from '../../ui/photos/photo-picker'
import type { NewOrderPaymentController } from './new-order-payment-controller'
import { getWording } from './payment-wording'

/**
 * Any photo brings the hint about files, worded by role. Without photos only `ca` gets a hint; for
 * `la` the line is left out.
 */
function getHint({ photos, role }: NewOrderPaymentController) {
  if (photos.files.value.length > 0) return getWording('fileHint')
  return role === 'ca' ? getString('zorvi_photo_underline_txt') : undefined
}

/** The bill of the new order. */
export const OrderPhotos = ({ controller }: { controller: NewOrderPaymentController }) => {
  const hint = getHint(controller)
  return (
    <>
      <div class="-ml-4">
        <PhotoPicker list={controller.photos} screen="payments" fromScreen="payments" />
      </div>
      {hint && (
        <TextWithIcon
          title={hint}
          icon={<CircleAlert size={16} class="mt-0.5 shrink-0 text-amber-dark" />}
          isIconAtTop
          class="caption12ptRegular mt-2 gap-2 pr-4 text-ink-soft"
        />
      )}
    </>
  )
}
