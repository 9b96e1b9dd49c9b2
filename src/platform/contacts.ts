import { getMapCheckedList, getMapCheckedString, getMapCheckedTexts } from '../core/json-readers'
import { askProvider } from './providers'

/** Somebody in the phone book, his numbers as they are written there. */
export interface PhoneBookEntry {
  name: string
  numbers: readonly string[]
}

/** The browser's own chooser; not every browser has it. */
interface ContactChooser {
  select(details: string[]): Promise<{ name?: string[]; tel?: string[] }[]>
}

const getChooser = () => (navigator as { contacts?: ContactChooser }).contacts

export const hasContactChooser = () => getChooser() !== undefined

/** Whom the trader picks; nobody when he leaves the chooser, or when it doesn't open because he hasn't tapped. */
export async function chooseContact(): Promise<PhoneBookEntry | undefined> {
  try {
    const [chosen] = (await getChooser()?.select(['name', 'tel'])) ?? []
    return chosen && { name: chosen.name?.[0] ?? '', numbers: chosen.tel ?? [] }
  } catch {
    return undefined
  }
}

/** The whole phone book by given names, where a provider may read it; nothing where none can. */
export async function readContacts(): Promise<PhoneBookEntry[] | undefined> {
  const reply = await askProvider('phone-book', 5000)
  return (
    reply &&
    getMapCheckedList(reply, 'contacts', (entry) => ({
      name: getMapCheckedString(entry, 'name'),
      numbers: getMapCheckedTexts(entry, 'numbers'),
    }))
  )
}
