/*
 * Gets one file from the camera, the gallery or the documents. `chooseFile` opens the sheet, which
 * closes with the name of a source; that name picks the entry of `sources` whose `choose` is run.
 * What comes back is either a file, cropped first if the caller wants it, or the name of a
 * refusal, which becomes a toast. Since each step may take long, it checks in between whether the
 * page that asked is still open.
 */
import { Camera, ChevronRight, FileText, Images } from 'lucide-preact'
import { AppPreferences } from '../../core/app-preferences'
import { showToast } from '../../core/messages'
import { pageStack } from '../../navigation/page-stack'
import { markPlace } from '../../navigation/when-in-front'
import { sendGlobalEvent } from '../../platform/analytics'
import { getGalleryImage, getPdfFile, openCamera, type Refusal } from '../../platform/camera'
import { fill } from '../../texts/fill'
import { getString, type TextKey } from '../../texts/localization'
import { Pressable } from '../buttons/pressable'
import { BaseSheet } from '../overlays/base-sheet'
import { openSheet } from '../overlays/open-overlay'
import { cropPicture } from './crop-picture'

/**
 * The keys are the values that the sheet closes with and that the events carry as `option`. A new
 * source also needs its row in `getBody`.
 */
const sources = {
  camera: {
    id: 'ivCameraView',
    icon: Camera,
    text: 'click_a_photo',
    choose: openCamera,
  },
  gallery: {
    id: 'ivGalleryView',
    icon: Images,
    text: 'choose_from_gallery',
    choose: getGalleryImage,
  },
  pdf: {
    id: 'ivPdfView',
    icon: FileText,
    text: 'addPdfAttachment',
    choose: getPdfFile,
  },
} as const

export type FileSource = keyof typeof sources

/**
 * Screens that take documents unless the caller says otherwise through `takesPdf`.
 */
const screensWithPdf = ['ds_feed_order', 'payments']

export interface FileChoice {
  /** The opener's name in the events. */
  screen: string
  title?: TextKey | undefined
  /** Whether documents are welcome too, once the operator allows them. */
  takesPdf?: boolean | undefined
  /** Whether a photo from the gallery is cropped first. */
  isCropped?: boolean | undefined
  /**
   * Called once a source is chosen, before the camera or picker opens, so it says nothing about
   * whether a file follows.
   */
  sendOptionCallback?: ((source: FileSource) => void) | undefined
  /** He is back with a photo, which is still to be read. */
  onPicked?: (() => void) | undefined
}

/** Asks where a photo or document comes from. */
class ImagePickerBottomSheet extends BaseSheet<FileChoice> {
  override sendLoadEvent() {
    sendGlobalEvent('app_photo_upload_popup', 'PAGE_LOAD', { screen: this.props.screen })
  }

  override getTitle() {
    return getString(this.props.title ?? 'commodityPhotos')
  }

  private row(source: FileSource) {
    const { id, icon: Icon, text } = sources[source]
    return (
      <Pressable
        key={source}
        id={id}
        onTap={() => this.context?.close(source)}
        class="flex w-full items-center gap-4 border-t border-line px-4 py-4 text-left first:border-0"
      >
        <Icon size={24} strokeWidth={1.5} class="text-green-dark" />
        <span class="subTitle1_16ptRegular min-w-0 flex-1 text-ink">{getString(text)}</span>
        <ChevronRight size={20} strokeWidth={1.5} class="text-ink-soft" />
      </Pressable>
    )
  }

  override getBody() {
    // The list is asked only when `takesPdf` is undefined: on `payments` an explicit false still
    // hides the row. Even with true, the row needs `pdfAttachmentFlag`.
    const { screen, takesPdf = screensWithPdf.includes(screen) } = this.props
    return (
      <>
        {this.row('camera')}
        {this.row('gallery')}
        {takesPdf && AppPreferences.pdfAttachmentFlag && this.row('pdf')}
      </>
    )
  }
}

/**
 * Functions rather than texts, so that the words and the size limit are read when a refusal
 * happens and not when the module loads.
 */
const refusals: Record<Refusal, () => string> = {
  notPicture: () => getString('notPicture'),
  notPdf: () => getString('docTypeValidationMsg'),
  tooLarge: () => fill(getString('pdfSizeLimitMsg'), AppPreferences.pdfSizeLimit),
}

/**
 * Has the trader take or choose one photo or document. Nothing when he leaves it or the page that it is for, or when it
 * can't be attached.
 */
export async function chooseFile(choice: FileChoice): Promise<File | undefined> {
  const { screen, isCropped, sendOptionCallback, onPicked } = choice
  // Both are taken before the sheet opens, so they belong to the page that asked and not to
  // whatever is in front later.
  const [page, untilBack] = [pageStack.front, markPlace()]
  // Without a page in front at the start, nothing counts as left and the choice goes on.
  const isLeft = () => page?.isOpen === false
  const option = await openSheet<FileSource>(<ImagePickerBottomSheet {...choice} />).closed
  if (!option || isLeft()) return undefined
  sendOptionCallback?.(option)
  sendGlobalEvent('app_photo_upload_popup_options', 'CLICK', { screen, option })

  const chosen = await sources[option].choose(onPicked)
  // Comes before the toast, so a refusal isn't shown to someone who has already left the page.
  if (isLeft()) return undefined
  // A string names a refusal. It is told here, and the next line then ends the choice, as it does
  // when nothing was chosen.
  if (typeof chosen === 'string') showToast(refusals[chosen]())
  if (!(chosen instanceof File)) return undefined
  // Only photos from the gallery are cropped; a camera photo or a document passes unchanged even
  // with `isCropped`. `untilBack` lets the crop screen wait for its turn, and going back from it
  // gives undefined, so no submit event is sent.
  const file = isCropped && option === 'gallery' ? await cropPicture(chosen, untilBack) : chosen
  if (file) sendGlobalEvent('app_photo_upload_submit', 'CLICK', { screen, option })
  return file
}
