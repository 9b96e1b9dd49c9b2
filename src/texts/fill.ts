/** "%s1", "%1$s", "%1s" and "%1d" stand for the first value; "%s" for the next one after those before it. */
const placeholder = /%(?:s(\d?)|(\d)\$?[sd])/g

/** A text as a list in which each placeholder has become its value; one without a value stays as it is. */
export function fillParts<Value>(template: string, values: readonly Value[]): (string | Value)[] {
  const parts: (string | Value)[] = []
  let end = 0
  let next = 0
  for (const found of template.matchAll(placeholder)) {
    const [token, first, second] = found
    const index = Number(first || second || ++next) - 1
    parts.push(template.slice(end, found.index), values[index] ?? token)
    end = found.index + token.length
  }
  return [...parts, template.slice(end)]
}

/** Puts the values in place of a text's placeholders, in one pass: a name that looks like a placeholder stays a name. */
export const fill = (template: string, ...values: (string | number)[]) => fillParts(template, values).join('')

const escapePattern = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')

/** Cuts a template at its placeholders; the placeholders stand at the odd places. */
export function splitAtTokens(template: string, tokens: readonly string[]): string[] {
  if (tokens.length === 0) return [template]
  const longestFirst = [...tokens].sort((a, b) => b.length - a.length).map(escapePattern)
  return template.split(new RegExp(`(${longestFirst.join('|')})`))
}

/** Puts each value in place of its placeholder, in one pass: a name that looks like a placeholder stays a name. */
export const fillTokens = (template: string, values: Readonly<Record<string, string | number>>) =>
  splitAtTokens(template, Object.keys(values))
    .map((part, index) => (index % 2 === 0 ? part : String(values[part])))
    .join('')

/** Fills "%s1", "%s2" and so on. */
export const formatString = (template: string, ...values: (string | number)[]) =>
  fillTokens(template, Object.fromEntries(values.map((value, index) => [`%s${index + 1}`, value])))

/** Fills every "%1s"; only where there is none, every "%1d". */
export const addDigit = (template: string, value: string | number) =>
  fillTokens(template, { [template.includes('%1s') ? '%1s' : '%1d']: value })

/** Fills "%s", "%1s", "%2s" … in the order in which they stand; a digit is the least width. */
export function printf(template: string, ...values: (string | number)[]) {
  let next = 0
  return template.replace(/%(\d*)s/g, (placeholder, width: string) => {
    const value = values[next++]
    return value === undefined ? placeholder : String(value).padStart(Number(width))
  })
}
