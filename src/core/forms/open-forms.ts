import type { KeptForm } from './kept-forms'

/** The forms that are open in this window and outlive their page. */
export const openForms = new Set<KeptForm>()

/** Whether he has begun a form that opens again by itself at the next start. */
export const isFormBegun = () => [...openForms].some(({ content }) => content !== undefined)

/**
 * The copy of each form lies under a key of its own, which begins so. If all lay under one, a window that writes there
 * would bring back what another has removed.
 */
export const copyPlace = 'keptForm '

export const findCopyKeys = () => Object.keys(localStorage).filter((key) => key.startsWith(copyPlace))
