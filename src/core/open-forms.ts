import type { KeptForm } from './kept-forms'

/** The forms that are open in this window and outlive their page. */
export const openForms = new Set<KeptForm>()

/** One of them opens again by itself at the next start. */
export const isFormBegun = () => [...openForms].some(({ content }) => content !== undefined)

/** Each copy has a place of its own: where two windows share one, either brings back what the other has removed. */
export const copyPlace = 'keptForm '

export const findCopyKeys = () => Object.keys(localStorage).filter((key) => key.startsWith(copyPlace))
