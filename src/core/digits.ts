/** 0 to 9 in the scripts in which traders write, and full-width. */
const scripts = [
  '०१२३४५६७८९',
  '০১২৩৪৫৬৭৮৯',
  '੦੧੨੩੪੫੬੭੮੯',
  '૦૧૨૩૪૫૬૭૮૯',
  '௦௧௨௩௪௫௬௭௮௯',
  '౦౧౨౩౪౫౬౭౮౯',
  '೦೧೨೩೪೫೬೭೮೯',
  '０１２３４５６７８９',
]

const values = new Map(scripts.flatMap((digits) => [...digits].map((digit, value) => [digit, String(value)])))

/** १२५० becomes 1250; whatever is no digit stays, and everything keeps its place. */
export const toLatinDigits = (text: string) => text.replace(/\p{Nd}/gu, (digit) => values.get(digit) ?? digit)
