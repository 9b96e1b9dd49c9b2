/*
 * Checks that the formatter drops what is unwanted, and speaks up only for letters of another
 * script.
 */
import { expect, test } from 'vitest'
import { shownMessage } from '../../core/messages'
import { switchLanguage } from '../../texts/localization'
import { latinWithout } from './latin-letters'

test('a name in another script is refused with a word about it, other characters without', async () => {
  await switchLanguage('en')
  const format = latinWithout(/[^a-z ]/gi)
  const type = (text: string) => format({ text: '', caret: 0 }, { text, caret: text.length })
  expect(type('Ravi 2.')).toEqual({ text: 'Ravi ', caret: 5 })
  // The digit and the point went silently. This has to be checked before the next call sets the
  // shared message.
  expect(shownMessage.value).toBeUndefined()
  expect(type('ताराचंद')).toEqual({ text: '', caret: 0 })
  expect(shownMessage.value?.text).toBe('Please use English letters')
})
