import { showToast } from '../../core/messages'
import { getString } from '../../texts/localization'
import { type TextFormatter, without } from './text-formatters'

export const hasOtherLetters = (text: string) => /\p{L}/u.test(text.replace(/[a-z]/gi, ''))

/** For names as banks and offices write them. Whoever types in another script is told why nothing appears. */
export const latinWithout = (unwanted: RegExp): TextFormatter => {
  const drop = without(unwanted)
  return (old, edited) => {
    if (hasOtherLetters(edited.text)) showToast(getString('useEnglishLetters'))
    return drop(old, edited)
  }
}
