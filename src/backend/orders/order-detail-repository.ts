import { WishBook } from '../../core/once/wishes'
import { mapOutcome } from '../../core/outcome'
import { FileAppender } from '../file-appender'
import { appendOrderImage, getOrderDetail } from '../rest-client/orders'

interface Image {
  orderId: string
  image_id: string
  url: string
  index: number
}

const batches = new WishBook<readonly Image[]>('order_images')

/** Attaches photos and documents to one order. */
export class OrderImageAppender extends FileAppender<readonly Image[]> {
  constructor(orderId: string) {
    super(
      {
        toBatch: (urls) => urls.map((url, index) => ({ orderId, image_id: crypto.randomUUID(), url, index })),
        send: (batch, isMissing, key) =>
          appendOrderImage(orderId, { images: batch.filter(({ url }) => isMissing(url)) }, key),
        list: async () => mapOutcome(await getOrderDetail(orderId), ({ images }) => images.map(({ url }) => url)),
      },
      batches,
    )
  }
}
