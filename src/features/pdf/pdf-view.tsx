/*
 * Fills the screen with the document at an address and lays a round close button over it; as no
 * keeping is passed, openPdf fetches the file anew and leaves no copy on the phone.
 */
import { X } from 'lucide-preact'
import { getString } from '../../texts/localization'
import { Pressable } from '../../ui/buttons/pressable'
import { BaseScreen } from '../../ui/pages/base-screen'
import { PdfDocument } from './pdf-document'

/** A document that a trader has tapped, as large as his screen. */
export class PdfView extends BaseScreen<{ address: string }> {
  override getPageName() {
    return 'PDF'
  }

  /**
   * The safe area inset is added to the button's 12px, so an inset of 24px puts it 36px from the
   * top.
   */
  override getBody() {
    return (
      <>
        <PdfDocument address={this.props.address} />
        <Pressable
          id="closePdf"
          label={getString('close')}
          onTap={this.performBack}
          class="absolute! top-[calc(12px+env(safe-area-inset-top))] right-3 z-10 flex size-10 items-center justify-center rounded-full bg-white text-ink-soft shadow-md shadow-shadow"
        >
          <X size={24} strokeWidth={1.5} />
        </Pressable>
      </>
    )
  }
}
