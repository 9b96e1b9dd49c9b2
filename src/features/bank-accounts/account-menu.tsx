/*
 * Draws the button on an account's card, the menu behind it and the question before a deletion.
 * Menu and question work alike: each is opened above the page, its buttons close it with a value,
 * and the opener waits for `closed`. The menu only hands the chosen action to the parent, which
 * asks the question and makes the change.
 */
import { EllipsisVertical, Trash2 } from 'lucide-preact'
import { Component, createRef } from 'preact'
import { pageStack } from '../../navigation/page-stack'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { PrimaryButton, SecondaryButton } from '../../ui/buttons/button'
import { Pressable } from '../../ui/buttons/pressable'
import { openDialog } from '../../ui/overlays/open-overlay'

export type AccountAction = 'make_primary' | 'delete'

/** So much room the menu needs below the button, or it opens further up. */
const height = 120

/** Opens below the button, and gives what was chosen. */
function openMenu(button: Element, isPrimary: boolean) {
  // In a window 800 pixels high, a button that ends at 500 puts the menu at 504. One that ends at
  // 700 would put it at 704, so 680 is taken and the 120 pixels still fit.
  const top = Math.min(button.getBoundingClientRect().bottom + 4, innerHeight - height)
  const entry = 'subTitle1_16ptRegular flex h-12 w-full items-center px-4 text-left'
  // The handlers can use `menu` inside its own declaration because they run on a tap, when `open`
  // has long returned. A tap beside the entries goes back, so the page ends without an action.
  const menu = pageStack.open<AccountAction>(
    <div class="absolute inset-0" onClick={() => menu.goBack()}>
      <div
        class="absolute right-[18px] min-w-44 rounded bg-white py-2 shadow-lg shadow-shadow outline outline-line"
        style={{ top: `${top}px` }}
      >
        <Pressable
          id={isPrimary ? 'btnMakePrimaryDisable' : 'btnMakePrimaryEnable'}
          isEnabled={!isPrimary}
          onTap={() => menu.close('make_primary')}
          class={`${entry} ${isPrimary ? 'text-ink-faint' : 'text-ink'}`}
        >
          {getString('make_primary')}
        </Pressable>
        <Pressable id="btnAccountDelete" onTap={() => menu.close('delete')} class={`${entry} text-ink`}>
          {getString('delete')}
        </Pressable>
      </div>
    </div>,
    { isSeeThrough: true },
  )
  return menu.closed
}

/** Only its buttons close it. */
export async function askDeletion(screen: string) {
  sendGlobalEvent('app_bank_details_account_delete_popup', 'PAGE_LOAD', { screen })
  const dialog = openDialog<true>(
    <div class="flex flex-col items-center gap-4 p-4 pt-6">
      <span class="flex size-12 items-center justify-center rounded-full bg-red-soft text-red">
        <Trash2 size={24} strokeWidth={1.5} />
      </span>
      <p class="subTitle1_16ptMedium mb-2 px-4 text-center text-ink">{getString('deleteBankAccountConfirmation')}</p>
      <PrimaryButton id="delete" title={getString('delete')} onTap={() => dialog.close(true)} />
      <SecondaryButton id="cancel" title={getString('cancel')} onTap={() => dialog.close()} />
    </div>,
    { closesOnTapOutside: false },
  )
  // Cancelling closes without a value, so only an explicit `true` counts as a yes. Both answers
  // are reported.
  const isWanted = (await dialog.closed) === true
  sendGlobalEvent('app_bank_account_delete_popup_submit', 'CLICK', { screen, action: isWanted ? 'yes' : 'no' })
  return isWanted
}

interface Props {
  isPrimary: boolean
  /**
   * Called at the tap, before the menu is there, whether or not something is chosen later.
   */
  onOpen: () => unknown
  /**
   * Not called when the menu was left without a choice.
   */
  onChosen: (action: AccountAction) => unknown
}

/** The button at the corner of an account's card, and the menu behind it. */
export class AccountMenu extends Component<Props> {
  /**
   * The span is measured anew at each tap, so the menu finds the button wherever the list has been
   * scrolled to.
   */
  private readonly place = createRef<HTMLSpanElement>()

  private readonly open = async () => {
    // Read before the wait, so that the choice goes to the callback that was there when the menu
    // opened, even if the card is drawn again meanwhile.
    const { isPrimary, onOpen, onChosen } = this.props
    onOpen()
    const action = await openMenu(this.place.current!, isPrimary)
    if (action) onChosen(action)
  }

  override render() {
    return (
      <span ref={this.place}>
        <Pressable
          id="popupMenu"
          label={getString('manage')}
          onTap={this.open}
          class="flex size-8 items-center justify-center rounded border border-line-strong text-ink-soft"
        >
          <EllipsisVertical size={18} />
        </Pressable>
      </span>
    )
  }
}
