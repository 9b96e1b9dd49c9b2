/*
 * Keeps a fixed register of bank branches under their IFSC codes and answers questions about it.
 * Bank accounts get their codes from the list sorted by nearness, which leaves out branches that
 * refuse money. A lookup by code does find those, together with the reason.
 */
import type { Place } from './places'

interface Branch {
  bank: string
  /**
   * Also what branchesNear searches: a branch counts as near when the English name of the town or
   * state occurs in this text.
   */
  address: string
  /** In place of an address: why no money can be sent there any more. */
  refusal?: string
  /** The bank's own register takes a while to answer. */
  isSlow?: boolean
}

/**
 * Keys have to be in capitals, or branchWithCode can't find them.
 */
const branches: Readonly<Record<string, Branch>> = {
  SBIN0001274: { bank: 'State Bank of India', address: 'New Subzi Mandi, Azadpur, Delhi 110033' },
  SBIN0000454: { bank: 'State Bank of India', address: 'Main Road, Lasalgaon, Nashik, Maharashtra 422306' },
  SBIN0030015: { bank: 'State Bank of India', address: 'Choithram Mandi, Indore, Madhya Pradesh 452014' },
  PUNB0098700: { bank: 'Punjab National Bank', address: 'Grain Market, Khanna, Punjab 141401' },
  PUNB0137200: { bank: 'Punjab National Bank', address: 'Fruit Mandi, Azadpur, Delhi 110033' },
  BARB0VASHIX: { bank: 'Bank of Baroda', address: 'APMC Market II, Sector 19, Vashi, Navi Mumbai 400703' },
  BARB0JAMALP: { bank: 'Bank of Baroda', address: 'Jamalpur Market Yard, Ahmedabad, Gujarat 380022' },
  HDFC0000139: { bank: 'HDFC Bank', address: 'Market Yard, Gultekdi, Pune, Maharashtra 411037' },
  HDFC0001862: { bank: 'HDFC Bank', address: 'Grain Market Road, Karnal, Haryana 132001' },
  ICIC0000215: { bank: 'ICICI Bank', address: 'Koyambedu Market Road, Chennai, Tamil Nadu 600107' },
  ICIC0003391: { bank: 'ICICI Bank', address: 'Yeshwanthpur APMC Yard, Bengaluru, Karnataka 560022' },
  UTIB0000426: { bank: 'Axis Bank', address: 'Station Road, Pimpalgaon Baswant, Nashik, Maharashtra 422209' },
  UTIB0001817: { bank: 'Axis Bank', address: 'Bowenpally Market Yard, Secunderabad, Telangana 500011' },
  MAHB0000337: { bank: 'Bank of Maharashtra', address: 'Bazar Peth, Niphad, Nashik, Maharashtra 422303' },
  CNRB0002645: { bank: 'Canara Bank', address: 'APMC Yard, Hubballi, Karnataka 580025' },
  UBIN0531103: { bank: 'Union Bank of India', address: 'Madanapalle Market Road, Andhra Pradesh 517325' },
  BKID0009532: { bank: 'Bank of India', address: 'Mandi Samiti, Agra, Uttar Pradesh 282006' },
  IOBA0001948: { bank: 'Indian Overseas Bank', address: 'Gandhi Market, Tiruchirappalli, Tamil Nadu 620008' },
  KKBK0001763: { bank: 'Kotak Mahindra Bank', address: 'Gondal Marketing Yard, Rajkot, Gujarat 360311', isSlow: true },
  ANDB0000612: {
    bank: 'Andhra Bank',
    address: '',
    refusal: 'This branch now belongs to another bank. Please ask it for your new IFSC code.',
  },
}

export const ifscCodes = Object.keys(branches).filter((code) => !branches[code]?.refusal)

/** The codes of those in the same town come first, then those in the same state. */
export function branchesNear(place: Place | undefined) {
  // Without a place the blank matches every address in the list, so the order of the register
  // stays.
  const isIn = (name: string | undefined) => (code: string) => branches[code]!.address.includes(name ?? ' ')
  // A Set keeps the first of equal codes where it stands. For Nashik in Maharashtra, SBIN0000454,
  // UTIB0000426 and MAHB0000337 lead, HDFC0000139 follows for the state, then come the rest. No
  // code is lost, so openAccounts can count on a first and a second one.
  return [
    ...new Set([...ifscCodes.filter(isIn(place?.city.en)), ...ifscCodes.filter(isIn(place?.state.en)), ...ifscCodes]),
  ]
}

/** Banks write the code in capitals, traders don't. */
export const branchWithCode = (code: string) => {
  // An unknown code gives undefined. A branch with a refusal is returned like the others, so the
  // caller has to look at that field.
  const inCapitals = code.toUpperCase()
  return Object.hasOwn(branches, inCapitals) ? branches[inCapitals] : undefined
}

/**
 * SBIN0001274 gives /pages/pictures/banks/sbin.svg; whether there is such a branch is not checked.
 */
export const logoOf = (code: string) => `/pages/pictures/banks/${code.slice(0, 4).toLowerCase()}.svg`
