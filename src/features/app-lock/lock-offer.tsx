/*
 * Fills a dialog that offers the lock, and gives its caller a promise that settles when the dialog
 * has closed. Switching the lock on and tapping not_now both lead to the same close, without a
 * result, so the caller learns only that the offer is over. A switch that fails leaves the dialog
 * open for another try.
 */
import { Component } from 'preact'
import { type AnyPage, PageContext } from '../../navigation/page-stack'
import { getString } from '../../texts/localization'
import { TextButton } from '../../ui/buttons/button'
import { openDialog } from '../../ui/overlays/open-overlay'
import { LockSwitch } from './lock-switch'
import { SecureTransaction } from './pictures'

class LockOffer extends Component {
  static override contextType = PageContext
  /**
   * Preact sets the context by contextType; declare only gives it a type and creates no field.
   */
  declare context: AnyPage | undefined

  private readonly close = () => this.context?.close()

  override render() {
    return (
      <>
        <div class="flex justify-center bg-green-soft pt-8">
          <SecureTransaction />
        </div>
        <div class="flex flex-col p-6 pb-4">
          <h2 class="h4_20ptMedium text-ink">{getString('secureYourTransaction')}</h2>
          <p class="body2_14ptRegular mt-2 mb-6 text-ink-soft">{getString('secureYourTransactionDesc')}</p>
          <LockSwitch onSwitched={this.close} />
          <TextButton
            id="not_now"
            size="medium"
            class="mt-4 self-end text-ink-soft"
            title={getString('not_now').toUpperCase()}
            onTap={this.close}
          />
        </div>
      </>
    )
  }
}

/** Offers to guard the trader's money with the lock of his phone. Over once it is switched on, or he doesn't want it. */
export const offerLock = () => openDialog<void>(<LockOffer />).closed
