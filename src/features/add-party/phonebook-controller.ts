import { computed, signal } from '@preact/signals'
import { tidyName } from '../../core/text-checks'
import { chooseContact, hasContactChooser, type PhoneBookEntry, readContacts } from '../../platform/contacts'
import { getMobileNumberWithoutSpaces } from './number-rules'

/** Each number once, as it is dialled. */
const checkDuplicateNumbers = (numbers: readonly string[]) => [
  ...new Set(numbers.map(getMobileNumberWithoutSpaces).filter((number) => number !== '')),
]

const readContact = ({ name, numbers }: PhoneBookEntry): PhoneBookEntry[] => {
  const usable = checkDuplicateNumbers(numbers)
  return usable.length > 0 ? [{ name, numbers: usable }] : []
}

/** The people in the phone book who can be called, and the search among them. */
export class PhonebookController {
  /** The browser shows the phone book in a chooser of its own; here stands who was chosen there. */
  readonly isChosen = hasContactChooser()
  /** Nothing until the phone book has been read. */
  readonly contacts = signal<readonly PhoneBookEntry[] | undefined>(this.isChosen ? [] : undefined)
  private readonly query = signal('')

  readonly found = computed(() => {
    const query = this.query.value
    return this.contacts.value?.filter(
      ({ name, numbers }) =>
        tidyName(name).toLowerCase().includes(tidyName(query).toLowerCase()) ||
        numbers.some((number) => number.includes(query)),
    )
  })

  /** False when this phone shows its phone book to no browser. */
  async getContacts(): Promise<boolean> {
    const entries = await readContacts()
    this.contacts.value = entries?.flatMap(readContact) ?? []
    return entries !== undefined
  }

  /** Nothing when the trader leaves the chooser without. */
  async choose(): Promise<PhoneBookEntry | undefined> {
    const entry = await chooseContact()
    const [contact] = entry ? readContact(entry) : []
    if (contact) this.contacts.value = [contact]
    return contact
  }

  readonly searchContacts = (query: string) => {
    this.query.value = query
  }
}
