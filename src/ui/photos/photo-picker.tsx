/*
 * Shows the files of an upload list in a strip and passes taps on to it: to add, open, send again
 * or remove. The list belongs to the caller and holds all the state; the component keeps none of
 * its own and draws from the list's files and the room left. The form given as fromScreen chooses
 * the header, the texts and some of the events.
 */
import { Component } from 'preact'
import { showToast } from '../../core/messages'
import type { UploadFileModel, UploadList } from '../../core/upload-list'
import { openUpload } from '../../navigation/photo-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { hideSoftKeyboard } from '../../platform/keyboard'
import { objectKey } from '../../platform/object-store'
import { tellIfOffline } from '../../texts/failure-reason'
import { fill } from '../../texts/fill'
import { getString } from '../../texts/localization'
import { addFile, retryUpload } from './add-file'
import type { FileSource } from './file-choice-sheet'
import { PhotoStrip } from './photo-strip'
import { PhotoTile } from './photo-tile'

interface Props {
  list: UploadList
  /** The opener's name in the events. */
  screen: string
  /** The form in which the photos are attached. */
  fromScreen: 'CONFIRM_ORDER_DETAILS' | 'DS_FORM' | 'payments'
  /** Whether the order is one of a managed client. */
  isManagedClient?: boolean
  sendOptionCallback?: (source: FileSource) => void
}

/** The photos of something that is being filled in: each travels at once and can be taken out again. */
export class PhotoPicker extends Component<Props> {
  /**
   * The first event counts every tap, even one that leads nowhere. A running upload or a missing
   * connection then ends the matter with a message, so the order form's own event is sent only
   * when a choice of file really follows.
   */
  private readonly add = async () => {
    const { list, screen, fromScreen, isManagedClient, sendOptionCallback } = this.props
    sendGlobalEvent('app_photo_upload', 'CLICK', { screen })
    void hideSoftKeyboard()
    // A handler needs the value just once, so peek reads it without subscribing to it.
    if (list.isUploading.peek()) return showToast(getString('wait_until_photo_added_toast'))
    if (tellIfOffline('offline_message')) return
    if (fromScreen === 'CONFIRM_ORDER_DETAILS')
      sendGlobalEvent('app_ds_feed_order_add_photos', 'CLICK', {
        managed_client: isManagedClient ? 'Yes' : 'No',
        screen: 'confirm_order',
      })
    await addFile(list, { screen, sendOptionCallback })
  }

  /**
   * The upload leaves the list in any case, but the event is sent only for one that has an
   * address: a photo that never arrived goes without one. For payments the event's id is derived
   * from that address.
   */
  private readonly remove = (upload: UploadFileModel) => {
    const { list, fromScreen } = this.props
    list.remove(upload)
    if (!upload.url) return
    if (fromScreen === 'payments')
      sendGlobalEvent('app_orders_zorvi_photo_remove', 'CLICK', { id: objectKey(upload.url) })
    else sendGlobalEvent('app_ds_feed_requirements_photo_remove', 'CLICK')
  }

  private readonly open = (upload: UploadFileModel) => openUpload(upload, { screen: this.props.screen })

  private header() {
    // There is no default, so a form added to Props needs its own case here, or it gets no header.
    switch (this.props.fromScreen) {
      case 'payments':
        return null
      case 'DS_FORM':
        return (
          <div class="mx-4 mb-4">
            <h2 class="subTitle1_16ptBold text-ink" data-testid="tv_add_photos">
              {getString('add_commodity_photos_optional')}
              <span class="subTitle1_16ptRegular">{getString('optionalNonBold')}</span>
            </h2>
            <p class="body2_14ptRegular text-ink-soft" data-testid="tv_adding_photos_sub_txt">
              {getString('adding_commodity_photos_attracts_buyers')}
            </p>
          </div>
        )
      case 'CONFIRM_ORDER_DETAILS':
        return (
          <h2 class="subTitle1_16ptBold mx-4 mb-3 text-ink" data-testid="tv_supporting_photos">
            {getString('supportingPhotos')}
          </h2>
        )
    }
  }

  override render({ list, fromScreen }: Props) {
    const isPayment = fromScreen === 'payments'
    // Once no room is left, onAdd is undefined and the strip draws no tile for adding. Until then
    // the number also goes into the prompt: with 7 of 8 photos it is 1.
    const room = list.room.value
    const files = list.files.value
    // Used only while the list is empty; from the first file on, the tile asks for more instead.
    const invitation = isPayment ? 'add_zorvi_photo' : 'add_commodity_photos'
    return (
      <section class="bg-white">
        {this.header()}
        <PhotoStrip
          files={files}
          onAdd={room > 0 ? this.add : undefined}
          addId="tap_open_image_picker"
          prompt={fill(getString(files.length > 0 ? 'add_more_photos' : invitation), room)}
          promptId={isPayment ? 'unusedLabel' : 'tv_add_photos'}
          addSize="h-36 w-32"
          aloneSize="h-32"
        >
          {(upload) => (
            <PhotoTile
              upload={upload}
              onTap={this.open}
              onRetry={(failed) => retryUpload(list, failed)}
              onRemove={this.remove}
            />
          )}
        </PhotoStrip>
      </section>
    )
  }
}
