import { Images } from 'lucide-preact'
import type { Order } from '../../backend/orders/order'
import { lookUpOrder } from '../../backend/orders/order-news'
import { formattedDateFromDateTime } from '../../core/dates'
import { Loadable } from '../../core/loading/loadable'
import { mapOutcome } from '../../core/outcome'
import { storedUpload } from '../../core/upload-list'
import { openStoredFile } from '../../navigation/photo-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { TextWithIcon } from '../../ui/cards/text-with-icon'
import { LoadStateView } from '../../ui/lists/load-state-view'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { PhotoTile } from '../../ui/photos/photo-tile'
import { PersonPicture } from '../../ui/pictures/person-picture'
import { getPhotoBatches, type PhotoBatch } from './photo-activity'

interface Props {
  order: Order
}

/** Tells who has added which files to an order, and when. */
export class ViewActivity extends BaseScreen<Props> {
  private readonly batches = new Loadable(async () =>
    mapOutcome(await lookUpOrder(this.props.order.orderId), ({ images }) => getPhotoBatches(images)),
  )

  override onScreenReady() {
    sendGlobalEvent('app_orders_details_view_activity_screen', 'PAGE_LOAD')
    void this.batches.reload()
  }

  override getToolBar() {
    return <ToolBar title={getString('photoActivityTitle')} onBack={this.performBack} />
  }

  private readonly openFile = (url: string) =>
    openStoredFile(url, {
      openEvent: 'app_orders_details_zorvi_photo_open',
      closeEvent: 'app_orders_details_zorvi_photo_close',
      screen: 'activity',
    })

  private avatar({ creatorId, urls }: PhotoBatch) {
    const { ca, la } = this.props.order
    const isBuyer = creatorId === ca?.userId
    return (
      <span class="relative flex justify-center pb-2">
        <PersonPicture imageUrl={(isBuyer ? ca : la)?.profileImage} role={isBuyer ? 'ca' : 'la'} size={48} />
        <TextWithIcon
          title={String(urls.length)}
          icon={<Images size={12} />}
          class="caption12ptMedium absolute bottom-0 gap-1 rounded-full bg-white px-1.5 text-ink shadow-sm shadow-shadow"
        />
      </span>
    )
  }

  private readonly drawBatch = (batch: PhotoBatch, index: number, all: readonly PhotoBatch[]) => (
    <li key={index} class="flex gap-4 pl-4" data-testid="photo_batch">
      <div class="flex w-12 shrink-0 flex-col items-center">
        <span class={`h-8 w-px ${index > 0 ? 'bg-line-strong' : ''}`} />
        {this.avatar(batch)}
        {index < all.length - 1 && <span class="w-px flex-1 bg-line-strong" />}
      </div>
      <div class="min-w-0 flex-1 pt-8 pb-2">
        <p class="subTitle1_16ptMedium truncate pr-4 text-ink">{batch.creatorName}</p>
        {batch.addedAt && (
          <p class="caption12ptRegular pr-4 text-ink-soft">
            {formattedDateFromDateTime(batch.addedAt, 'd MMMM yyyy | h:mm a')} {getString('addedPhotos')}
          </p>
        )}
        <ul class="flex gap-4 overflow-x-auto py-2 pr-4 [scrollbar-width:none]">
          {batch.urls.map((url) => (
            <li key={url} class="shrink-0">
              <PhotoTile upload={storedUpload(url)} onTap={() => this.openFile(url)} class="size-16" />
            </li>
          ))}
        </ul>
      </div>
    </li>
  )

  override getBody() {
    return <LoadStateView source={this.batches}>{(batches) => <ul>{batches.map(this.drawBatch)}</ul>}</LoadStateView>
  }
}
