/*
 * Takes a person from the phone book, or a number typed by hand, all the way to a counterparty.
 * Where the browser has a contact chooser the page opens that; elsewhere it reads the phone book
 * and offers a search in the bar. Either way findTrader decides what follows: a known trader goes
 * to the search result, an unknown number to the form. finish closes the page only after an
 * addition. The entries and the query live in PhonebookController, and getBody draws from its
 * signals.
 */
import { BookUser } from 'lucide-preact'
import {
  phoneBookContactSelectClickEvents,
  pickerAddLoaderBuyerManualClickEvents,
  pickerSearchClickEvents,
} from '../../backend/counterparties/picker-events'
import { AppPreferences, getUserRoleEnum } from '../../core/app-preferences'
import { addPartyIntent, type ContactModel } from '../../navigation/party-intents'
import { whenInFront } from '../../navigation/when-in-front'
import { sendGlobalEvent } from '../../platform/analytics'
import type { PhoneBookEntry } from '../../platform/contacts'
import { VoiceSearchController } from '../../platform/voice-search'
import { getString } from '../../texts/localization'
import { SecondaryButton } from '../../ui/buttons/button'
import { FloatingButton } from '../../ui/buttons/floating-button'
import { getVoiceSearchView } from '../../ui/fields/voice-search-button'
import { NothingFound } from '../../ui/lists/notice-view'
import { PageProgress } from '../../ui/overlays/progress-bar'
import { BarSearch } from '../../ui/pages/bar-search'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { EmptyCounterparties } from '../../ui/pictures/empty-counterparties'
import { ContactCard, selectMobileNumber } from './contact-card'
import { isValidMobileNumber, phoneNoToTenDigitConverter } from './number-rules'
import { openNumberSheet } from './number-sheet'
import { findTrader } from './party-dialogue'
import { PhonebookController } from './phonebook-controller'
import { openSearchResult } from './search-result-sheet'

interface Props {
  /** The opener's name in the events. */
  screen: string
}

/** Adds a counterparty from the phone book, or by his number. The page closes with "success" once he is one. */
export class PhonebookScreen extends BaseScreen<Props> {
  private readonly controller = new PhonebookController()
  private readonly role = getUserRoleEnum()
  private readonly voice = new VoiceSearchController()
  /**
   * Set as soon as the number sheet is asked for. If reading the phone book fails only after that,
   * onScreenReady sees it and doesn't open a second sheet.
   */
  private hasAskedForNumber = false

  private readonly search = new BarSearch({
    delay: 500,
    onSearchQuery: (query) => {
      this.controller.searchContacts(query)
      // hasResult has to be read for the event before it is cleared; clearing it keeps the next
      // typed query from being reported as a spoken one.
      pickerSearchClickEvents(query.trim(), this.voice.hasResult)
      this.voice.hasResult = false
    },
  })

  override componentWillMount() {
    // The event is named after those who are added: role "la" adds buyers, any other role loaders.
    const name = `app_${this.role === 'la' ? 'buyers' : 'loaders'}_add_party_screen`
    sendGlobalEvent(name, 'PAGE_LOAD', { screen: this.props.screen })
  }

  override async onScreenReady() {
    if (this.controller.isChosen) return this.choose()
    const hasPhoneBook = await this.controller.getContacts()
    // Only a phone book that can't be read leads straight to the number sheet; one that is merely
    // empty gives true and shows the empty view. The page may have been covered or left during the
    // reading, hence the check of the context and whenInFront.
    if (!hasPhoneBook && !this.hasAskedForNumber && this.context) whenInFront(this.context, this.addManually)
  }

  private readonly choose = async () => {
    const contact = await this.controller.choose()
    // Someone without a mobile number stays in the list, dimmed, and goes no further. The check is
    // needed because selectMobileNumber returns a lone number as it is.
    if (contact?.numbers.some(isValidMobileNumber) && this.context) whenInFront(this.context, () => this.pick(contact))
  }

  /**
   * Leads from an entry to an addition. If the trader backs out at some step, or findTrader gives
   * nothing, the page stays open and somebody else can be picked.
   */
  private readonly pick = async ({ name, numbers }: PhoneBookEntry) => {
    const number = await selectMobileNumber(numbers)
    if (number === undefined) return
    phoneBookContactSelectClickEvents()
    // The lookup and the form get ten digits: "+919876543210" becomes "9876543210".
    const contact = { name, mobileNumber: phoneNoToTenDigitConverter(number), isAddedFromPhonebook: true }
    const trader = await findTrader(contact.mobileNumber)
    if (trader === 'unknown') await this.fillInForm(contact)
    else if (trader && (await openSearchResult({ trader, ...contact }))) this.finish()
  }

  private readonly addManually = async () => {
    this.hasAskedForNumber = true
    const sheet = openNumberSheet()
    pickerAddLoaderBuyerManualClickEvents()
    // A sheet closed without a result matches neither branch and leaves the page as it is. An
    // unknown number goes on to the form with an empty name, as no contact stands behind it.
    const result = await sheet.closed
    if (result === 'added') this.finish()
    else if (result)
      await this.fillInForm({ name: '', mobileNumber: result.unknownNumber, isAddedFromPhonebook: false })
  }

  private async fillInForm(contact: ContactModel) {
    if (await addPartyIntent(contact)) this.finish()
  }

  private finish() {
    this.context?.close('success')
  }

  override getToolBar() {
    return (
      <ToolBar
        title={getString('phone_book')}
        onBack={this.performBack}
        search={this.controller.isChosen ? undefined : this.search}
        searchHint={getString(this.role === 'ca' ? 'search_loaders' : 'search_buyers')}
        voice={getVoiceSearchView(AppPreferences.isPhoneBookVoiceSearchEnabled, {
          controller: this.voice,
          onResult: this.search.hear,
        })}
      />
    )
  }

  override getBody() {
    const { contacts, found, isChosen } = this.controller
    // The order of these checks matters. The found list is undefined until the phone book has been
    // read, and an empty phone book also finds nobody, so it must be told apart before the message
    // about a search without results.
    if (!found.value) return <PageProgress />
    if (contacts.value?.length === 0) return this.emptyView()
    if (found.value.length === 0) return <NothingFound message={getString('noResultsFound')} />
    return (
      <div class="pb-24">
        <h2 class="subTitle2_14ptMedium bg-ground px-4 py-2 text-ink-soft">
          {getString('phone_book_contacts')} ({String(found.value.length).padStart(2, '0')})
        </h2>
        <ul>
          {found.value.map((contact, index) => (
            <li key={index} class="[contain-intrinsic-size:auto_73px] [content-visibility:auto]">
              <ContactCard contact={contact} onPick={this.pick} index={index + 1} />
            </li>
          ))}
        </ul>
        {isChosen && <div class="flex justify-center p-6">{this.chooserButton()}</div>}
      </div>
    )
  }

  /**
   * With the browser's chooser, an empty list means that nobody has been chosen yet, so the button
   * to open it again is offered here too.
   */
  private emptyView() {
    return (
      <div class="flex min-h-full flex-col items-center justify-center gap-6 px-4 pb-24">
        <EmptyCounterparties />
        {this.controller.isChosen && this.chooserButton()}
      </div>
    )
  }

  private chooserButton() {
    return (
      <SecondaryButton
        id="phone_book"
        size="medium"
        title={getString('phone_book')}
        icon={<BookUser size={20} strokeWidth={1.5} />}
        onTap={this.choose}
      />
    )
  }

  override getFloatingActionButton() {
    return <FloatingButton title={getString('add_manually')} onTap={this.addManually} />
  }
}
