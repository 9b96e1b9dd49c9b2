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
