const letters = new Intl.Segmenter(undefined, { granularity: 'grapheme' })

const firstLetter = (word: string) => [...letters.segment(word)][0]?.segment ?? ''

/** The first letters of the first two names; in Indian scripts with the vowel signs that belong to them. */
export const getInitials = (name: string) =>
  name.trim().split(/\s+/).slice(0, 2).map(firstLetter).join('').toUpperCase()
