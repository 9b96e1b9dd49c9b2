import { toLatinDigits } from '../../core/digits'

/** Ten digits of which the first is 6 to 9, alone or behind "+91", "091" or "0". */
export const isValidMobileNumber = (number: string) => /^(?:[+0]91(?:\s*-\s*)?|0)?[6-9]\d{9}$/.test(number)

/** The back end takes names in Latin letters only. */
export const isValidName = (name: string) => /^[a-zA-Z0-9 ]+$/.test(name)

export const getMobileNumberWithoutSpaces = (number: string) => toLatinDigits(number).replace(/[()\s\p{Pd}]/gu, '')

/** Without the country's code; a shorter number stays as short as it is. */
export const phoneNoToTenDigitConverter = (number: string) => number.replace(/\D/g, '').slice(-10)
