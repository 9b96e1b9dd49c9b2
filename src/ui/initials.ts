const letters = new Intl.Segmenter(undefined, { granularity: 'grapheme' })

const firstLetter = (word: string) => [...letters.segment(word)][0]?.segment ?? ''

/** The first letters of the first and the last name; in Indian scripts with the vowel signs that belong to them. */
export function getInitials(name: string) {
  const words = name.trim().split(/\s+/)
  return [words[0], words.length > 1 ? words.at(-1) : '']
    .map((word) => firstLetter(word ?? ''))
    .join('')
    .toUpperCase()
}
