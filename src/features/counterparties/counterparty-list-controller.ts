import { PartyPickerController } from '../../backend/counterparties/party-picker-controller'
import {
  getScreenName,
  pickerAddLoaderBuyerClickEvents,
  pickerSearchClickEvents,
} from '../../backend/counterparties/picker-events'
import type { UserAgentModel } from '../../backend/records/user-agent-model'
import { getUserRoleEnum } from '../../core/app-preferences'
import { showToast } from '../../core/messages'
import { tidyName } from '../../core/text-checks'
import { addContactIntent, addNumberIntent, type PartyPickerKey } from '../../navigation/party-intents'
import { playSuccessSound } from '../../platform/haptics'
import { VoiceSearchController } from '../../platform/voice-search'
import { getString } from '../../texts/localization'

const untilSearch = 700

/** The trader's counterparties with their search and what adds to them, for the tab and for the picker. */
export class CounterpartyListController {
  readonly picker: PartyPickerController
  readonly parties: PartyPickerController['parties']
  readonly voice = new VoiceSearchController()
  readonly role = getUserRoleEnum()
  private typedText = ''
  private pendingSearch?: ReturnType<typeof setTimeout>

  constructor(private readonly screenKey: PartyPickerKey | 'dashboard_agents_tab') {
    this.picker = new PartyPickerController(screenKey === 'dashboard_agents_tab')
    this.parties = this.picker.parties
  }

  /** Searches once the text has stood still for a moment. */
  readonly onSearchQuery = (typed: string) => {
    const text = tidyName(typed)
    if (text === this.typedText) return
    this.typedText = text
    this.dropPendingSearch()
    this.pendingSearch = setTimeout(() => {
      void this.picker.search(text)
      pickerSearchClickEvents(text, this.voice.hasResult)
      this.voice.hasResult = false
    }, untilSearch)
  }

  readonly dropPendingSearch = () => clearTimeout(this.pendingSearch)

  /** The next list is that of everybody again. */
  forgetSearch() {
    this.dropPendingSearch()
    this.typedText = ''
    this.picker.searchText = ''
  }

  readonly openPhoneBook = async () => {
    const screen = getScreenName(this.screenKey)
    pickerAddLoaderBuyerClickEvents(screen)
    if ((await addContactIntent(screen)) !== 'success') return
    playSuccessSound()
    showToast(getString(this.role === 'la' ? 'toast_party_added_ca' : 'toast_party_added_la'))
  }

  readonly addNumber = (party: UserAgentModel) => addNumberIntent(party)
}
