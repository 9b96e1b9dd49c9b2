/*
 * Draws one phone book entry as a row with its numbers and, if one of them is a mobile number, a
 * button that hands the whole entry to onPick. Which of several numbers is meant is settled later
 * by selectMobileNumber, whose promise carries the tapped number back from a dialog. The row shows
 * numbers cut to ten digits, but the dialog shows and returns them as they stand in the entry, so
 * the caller has to shorten the result.
 */
import { CirclePlus, Phone } from 'lucide-preact'
import { getPartyRole } from '../../core/app-preferences'
import type { PhoneBookEntry } from '../../platform/contacts'
import { getString } from '../../texts/localization'
import { Pressable } from '../../ui/buttons/pressable'
import { openDialog } from '../../ui/overlays/open-overlay'
import { PersonPlaceholder } from '../../ui/pictures/person-placeholder'
import { isValidMobileNumber, phoneNoToTenDigitConverter } from './number-rules'

interface Props {
  contact: PhoneBookEntry
  onPick: (contact: PhoneBookEntry) => unknown
  index: number
}

/** Somebody in the phone book. He can be added when one of his numbers is a mobile number. */
export const ContactCard = ({ contact, onPick, index }: Props) => {
  // One mobile number is enough: a landline beside a mobile leaves the row bright with its button,
  // a landline alone dims it and leaves the button out.
  const isEnabled = contact.numbers.some(isValidMobileNumber)
  return (
    <div class="flex items-center gap-4 tight:flex-wrap border-line border-b px-4 py-3">
      <span class="size-12 shrink-0 overflow-hidden rounded-full">
        <PersonPlaceholder role={getPartyRole()} />
      </span>
      <div class={`min-w-0 flex-1 tight:basis-3/5 ${isEnabled ? '' : 'opacity-50'}`}>
        <p class="subTitle1_16ptMedium wrap-anywhere text-ink">{contact.name}</p>
        {contact.numbers.map((number) => (
          <p key={number} class="body2_14ptRegular text-ink-soft">
            {phoneNoToTenDigitConverter(number)}
          </p>
        ))}
      </div>
      {isEnabled && (
        <Pressable
          id={`add_${index}`}
          label={`${getString('add')} ${contact.name}`}
          onTap={() => onPick(contact)}
          class="subTitle2_14ptMedium flex shrink-0 items-center gap-1 rounded-full border border-green-dark px-3 py-1.5 text-green-dark"
        >
          <CirclePlus size={16} />
          {getString('add')}
        </Pressable>
      )}
    </div>
  )
}

interface DialogProps {
  numbers: readonly string[]
  onSelect: (number: string) => void
}

const MobileNumberSelectDialog = ({ numbers, onSelect }: DialogProps) => (
  <div class="py-4">
    <h2 class="h4_20ptMedium px-6 pb-2 text-ink">{getString('phone_numbers')}</h2>
    {numbers.map((number, index) => (
      <Pressable
        key={number}
        id={`phone_number_${index + 1}`}
        isEnabled={isValidMobileNumber(number)}
        onTap={() => onSelect(number)}
        class="subTitle1_16ptRegular flex w-full items-center gap-4 px-6 py-3 text-left text-ink disabled:opacity-50"
      >
        <Phone size={20} strokeWidth={1.5} class="shrink-0 text-green-dark" />
        {number}
      </Pressable>
    ))}
  </div>
)

/** The number under which somebody is added; where he has several, the trader says which. */
export async function selectMobileNumber(numbers: readonly string[]): Promise<string | undefined> {
  // A single number comes back without a dialog and without a check, so callers must make sure
  // beforehand that it is a mobile number. ContactCard does that by showing its button only then.
  if (numbers.length === 1) return numbers[0]
  // The arrow function reads dialog on a tap, when openDialog has long returned, so the constant
  // may be named inside its own initialiser.
  const dialog = openDialog<string>(
    <MobileNumberSelectDialog numbers={numbers} onSelect={(number) => dialog.close(number)} />,
  )
  return dialog.closed
}
