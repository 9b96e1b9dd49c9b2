/*
 * Shows the form for a counterparty without an account and sends it. The fields write straight
 * into the signals of `AddPartyForm`; the two pickers return a choice that is stored there as
 * well. `submit` first asks for a missing choice, then waits for the addition, and after success
 * reports it, closes the page and asks for feedback. Whatever ends without an added party leaves
 * the page open with its input.
 */
import { MapPin } from 'lucide-preact'
import { addedNewBuyersLoadersEvent, addNewContactPageLoad } from '../../backend/counterparties/picker-events'
import { getDisplayAddress } from '../../backend/records/district'
import { addParty } from '../../backend/rest-client/counterparties'
import { getMapCheckedString } from '../../core/json-readers'
import { showToast } from '../../core/messages'
import { hasOtherLetters } from '../../core/text-checks'
import { commodityPickerScreenIntent } from '../../navigation/commodity-intents'
import { showFeedbackDialog } from '../../navigation/feedback-intents'
import type { ContactModel } from '../../navigation/party-intents'
import { locationPickerIntent } from '../../navigation/place-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { hideSoftKeyboard } from '../../platform/keyboard'
import { getString } from '../../texts/localization'
import { BottomButton } from '../../ui/buttons/button'
import { ChoiceRow, ChosenCommodity, ChosenPlace } from '../../ui/fields/choice-row'
import { TextField } from '../../ui/fields/text-field'
import { lettersAndDigits, lettersOnly } from '../../ui/fields/text-formatters'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { AddPartyForm } from './add-party-form'
import { awaitAddition } from './party-dialogue'
import { PartySubmit } from './party-submit'

/**
 * Names this screen to both pickers and to the click event, so the three agree.
 */
const screen = 'add_agent'

/**
 * Both lists are made once, so that each render hands the fields the same array.
 */
const nameFormatters = [lettersAndDigits]
const businessNameFormatters = [lettersOnly]

interface Props {
  contact: ContactModel
}

/** Adds a counterparty who has no account. The page closes with "success" once he is there. */
export class AddPartyScreen extends BaseScreen<Props> {
  /**
   * Filled from the contact once, when the screen is made; later edits change the form and not the
   * contact.
   */
  private readonly form = new AddPartyForm(this.props.contact)
  /**
   * `toJson` is called when the addition runs, so what is sent is the form as it stands then. The
   * key comes from `PartySubmit` and has to reach the request, since it is what marks attempts as
   * belonging together.
   */
  private readonly addition = new PartySubmit((key) => addParty(this.form.toJson(), key))

  override onScreenReady() {
    addNewContactPageLoad(this.props.contact.isAddedFromPhonebook)
  }

  private readonly chooseCommodity = async () => {
    const { commodity } = this.form
    // The picker gives a list, of which the first entry counts. When it returns nothing, the empty
    // list leaves `chosen` undefined and the earlier commodity stays.
    const [chosen] = (await commodityPickerScreenIntent(true, screen, { preSelectedItem: commodity.peek() })) ?? []
    if (chosen) commodity.value = chosen
  }

  /**
   * Clearing the choice doesn't disable the button, but the next `submit` stops at the toast that
   * asks for a commodity.
   */
  private readonly removeCommodity = () => {
    this.form.commodity.value = undefined
  }

  private readonly chooseLocation = async () => {
    void hideSoftKeyboard()
    sendGlobalEvent('app_location', 'CLICK', { screen })
    const { location } = this.form
    // Read before the picker opens, as it is told the place that was chosen so far.
    const before = location.peek()
    // Without an earlier place the picker gets the word "null" as text, not a missing value.
    const chosen = await locationPickerIntent({
      sourceScreen: screen,
      previousLocationText: before ? getDisplayAddress(before) : 'null',
    })
    // Leaving the picker without a choice keeps the earlier place.
    if (chosen) location.value = chosen
  }

  private readonly submit = async () => {
    // This check has to come before anything is sent: `toJson` would turn a missing choice into ""
    // without complaint.
    const missingChoice = this.form.getMissingChoice()
    if (missingChoice) return showToast(getString(missingChoice))
    void hideSoftKeyboard()
    // Taken before the wait, so the event below describes the party as it was at the tap, even if
    // the form changes meanwhile.
    const party = this.form.getParty()
    const added = await awaitAddition(this.addition.run({ mobileNumber: party.mobileNumber }))
    // Without a result there is no event and no closing; the trader can correct the form and tap
    // again.
    if (!added) return
    addedNewBuyersLoadersEvent(party, getMapCheckedString(added, 'user_id'))
    // The page closes before the feedback dialog is asked for, so that the dialog doesn't belong
    // to a page that is going away.
    this.context?.close('success')
    showFeedbackDialog('PARTY_ADDED', 'party')
  }

  override getToolBar() {
    return <ToolBar title={getString('labelTextAddNewContact')} onBack={this.performBack} />
  }

  override getBody() {
    // These are the signals themselves: the text fields get them as controllers and write to them,
    // while the parts that depend on a value read `.value`. The number can't be edited here. A
    // wrong name such as "रमेश" gets the text about English letters, as it holds letters outside a
    // to z; a wrong name without such letters gets the general one.
    const { name, mobileNumber, businessName, commodity, location, isNameWrong } = this.form
    return (
      <div class="flex flex-col gap-6 px-4 pt-6 pb-4">
        <TextField
          id="name_text"
          controller={name}
          labelText={getString('hintFullName')}
          enterKeyHint="next"
          autoCapitalize="words"
          inputFormatters={nameFormatters}
          error={
            isNameWrong.value ? getString(hasOtherLetters(name.value) ? 'useEnglishLetters' : 'enter_name') : undefined
          }
        />
        <TextField
          id="phone_text"
          controller={mobileNumber}
          labelText={getString('hintTextMobile')}
          isEnabled={false}
        />
        <TextField
          id="business_name_text"
          controller={businessName}
          labelText={getString('hintTextBusiness')}
          enterKeyHint="done"
          autoCapitalize="words"
          inputFormatters={businessNameFormatters}
        />
        <div class="border-line border-t">
          <ChoiceRow
            id="select_commodity"
            title={getString('commodity')}
            action={getString(commodity.value ? 'txtChangeCommodity' : 'labelAddCommodity')}
            onTap={this.chooseCommodity}
          >
            {commodity.value && (
              <ChosenCommodity
                commodity={commodity.value}
                onTap={this.chooseCommodity}
                onRemove={this.removeCommodity}
              />
            )}
          </ChoiceRow>
          <ChoiceRow
            id="select_location"
            title={getString('location')}
            action={getString(location.value ? 'txtChangeLocation' : 'selectLocation')}
            onTap={this.chooseLocation}
          >
            {location.value && (
              <>
                <MapPin size={20} strokeWidth={1.5} class="shrink-0 text-ink-soft" />
                <ChosenPlace location={location.value} />
              </>
            )}
          </ChoiceRow>
        </div>
      </div>
    )
  }

  override getBottomBar() {
    // Enabled by the typed fields alone. A missing commodity or place leaves the button active,
    // and the tap then says which one is needed.
    return (
      <BottomButton
        id="add"
        title={getString('add')}
        isEnabled={this.form.isFilledIn.value}
        isBinding
        onTap={this.submit}
      />
    )
  }
}
