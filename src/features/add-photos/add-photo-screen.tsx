/*
 * Gathers files for a record and hands them on. The draft owns the upload list; the body and the
 * bottom bar read its signals, so they follow each change of the files. A pick goes through
 * addPhoto into that list, and btnContinue takes the list over and gives the images to
 * onImageAdded or, without one, to whoever waits for the page's result. The screen prop decides
 * which texts and events are used.
 */
import { Check, Plus } from 'lucide-preact'
import { showToast } from '../../core/messages'
import type { UploadFileModel } from '../../core/upload-list'
import type { AddPhotoProps } from '../../navigation/order-intents'
import { openUpload } from '../../navigation/photo-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { tellIfOffline } from '../../texts/failure-reason'
import { fill } from '../../texts/fill'
import { getString } from '../../texts/localization'
import { BottomButton, RoundButton } from '../../ui/buttons/button'
import { PartyCard } from '../../ui/cards/party-card'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { addFile, retryUpload } from '../../ui/photos/add-file'
import { PhotoStrip } from '../../ui/photos/photo-strip'
import { PhotoTile } from '../../ui/photos/photo-tile'
import { PhotoDraft } from './photo-draft'
import { getPhotoStrings, photoEvents } from './photo-strings'

const Instruction = ({ text }: { text: string }) => (
  <li class="body2_14ptRegular flex gap-3 text-ink-soft">
    <Check size={20} strokeWidth={2} class="shrink-0 text-green-dark" />
    {text}
  </li>
)

/** Gathers the photos and documents of a record. Each travels as soon as it is picked. */
export class AddPhotoScreen extends BaseScreen<AddPhotoProps> {
  /**
   * Draft, texts and events are taken from the props once, when the page is built. Other props
   * given to the same instance later would not reach them.
   */
  private readonly draft = new PhotoDraft(this.props)
  private readonly texts = getPhotoStrings(this.props.screen)
  private readonly events = photoEvents[this.props.screen]

  override onScreenReady() {
    if (this.events) sendGlobalEvent(this.events.load, 'PAGE_LOAD')
  }

  /**
   * Runs however the page is left, after goOn too, so dropping must do no harm to files that were
   * already taken over.
   */
  override componentWillUnmount() {
    super.componentWillUnmount()
    this.draft.drop()
  }

  /**
   * The order matters for what is counted: a tap while offline sends no event, but one on a full
   * list does. With a maximum of 8 and eight files, room is 0, and the toast comes instead of the
   * choice of a source.
   */
  private readonly addPhoto = () => {
    const { screen, maximum } = this.props
    if (tellIfOffline()) return
    sendGlobalEvent('app_photo_upload', 'CLICK', { screen })
    if (this.draft.list.room.peek() === 0) return showToast(fill(getString('maxLimit'), maximum))
    return addFile(this.draft.list, { screen, title: this.texts.sourceHeader, takesPdf: true })
  }

  private readonly open = (upload: UploadFileModel) => openUpload(upload, { screen: this.props.screen })

  /**
   * Takes the file out of the draft only. A file that the record already had is deleted from the
   * store at the takeover, so going back still leaves it there.
   */
  private readonly remove = (upload: UploadFileModel) => {
    if (this.events?.remove) sendGlobalEvent(this.events.remove, 'CLICK')
    this.draft.list.remove(upload)
  }

  /**
   * The takeover comes first, as the event counts what it returns. With onImageAdded the page
   * doesn't close itself: that is left to the callback.
   */
  private readonly goOn = () => {
    const { onImageAdded } = this.props
    const images = this.draft.list.takeOver()
    if (this.events?.submit) sendGlobalEvent(this.events.submit, 'CLICK', { count: String(images.length) })
    if (onImageAdded) onImageAdded(images)
    else this.context?.close(images)
  }

  override getToolBar() {
    return <ToolBar title={getString(this.texts.title)} onBack={this.performBack} />
  }

  /** How many files there are, how many there can be, and the way to more. */
  private countBlock(count: number) {
    return (
      <div class="flex flex-col items-center gap-1 px-4 pt-2 text-center">
        <p class="subTitle1_16ptMedium text-ink" data-testid="tv_image_count">
          {count} {getString(count === 1 ? 'image_added' : 'images_added')}
        </p>
        <p class="caption12ptRegular text-ink-soft">{fill(getString(this.texts.limit), this.props.maximum)}</p>
        <RoundButton
          id="add_more"
          size="medium"
          title={getString('textAddPhoto')}
          icon={<Plus size={16} strokeWidth={1.5} />}
          onTap={this.addPhoto}
          class="mt-4 bg-white text-berry"
        />
      </div>
    )
  }

  override getBody() {
    const { pickedUser } = this.props
    const { list } = this.draft
    // Read through value, not peek, so that the page is drawn again when a file comes or goes.
    const files = list.files.value
    const count = files.length
    // There is one way to add at a time: the strip offers it while there are no files, and the
    // button under the count from the first file on.
    return (
      <>
        {pickedUser && <PartyCard party={pickedUser} />}
        <section class={`flex flex-col justify-center ${count > 0 ? 'min-h-[350px]' : 'min-h-[170px]'}`}>
          <PhotoStrip
            files={files}
            onAdd={count > 0 ? undefined : this.addPhoto}
            addId="add_photo"
            prompt={getString(this.texts.addLabel)}
            addSize=""
            aloneSize="h-36"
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
          {count > 0 && this.countBlock(count)}
        </section>
        <section class="border-t-8 border-ground p-4">
          <h2 class="subTitle1_16ptMedium mb-3 text-ink">{getString('instructions')}</h2>
          <ul class="flex flex-col gap-3">
            <Instruction text={getString(this.texts.firstStep)} />
            <Instruction text={getString('textSteps2')} />
          </ul>
        </section>
      </>
    )
  }

  override getBottomBar() {
    const { list, isReady } = this.draft
    // An empty list alone isn't enough: while the first file is still being read, the list may be
    // empty but isn't ready. The button then says 'continue' and is disabled, instead of offering
    // to go on without a file.
    const isEmpty = isReady.value && list.files.value.length === 0
    return (
      <BottomButton
        id="btnContinue"
        title={getString(isEmpty ? this.texts.withoutFile : 'continue')}
        isEnabled={isReady.value}
        onTap={this.goOn}
      />
    )
  }
}
