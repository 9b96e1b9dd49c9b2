import { findScroller } from '../lists/scroller'

const textFields = 'input[type=text]:not([readonly]), textarea:not([readonly])'

/** The field into which the trader is typing, from its frame to what is said below it. */
export function findFieldInFocus() {
  const field = document.activeElement
  if (!field?.matches(textFields)) return undefined
  const scroller = findScroller(field)
  const frame = field.closest('label') ?? field
  const error = document.getElementById(field.getAttribute('aria-describedby') ?? '')
  return {
    scroller,
    top: frame.getBoundingClientRect().top,
    bottom: (error ?? frame).getBoundingClientRect().bottom,
  }
}

const distance = 12

/** The keyboard takes half of the window, and may cover the field, or what is wrong with it. */
export function showWholeField() {
  const field = findFieldInFocus()
  if (!field?.scroller) return
  const view = field.scroller.getBoundingClientRect()
  const above = field.top - distance - view.top
  const below = field.bottom + distance - view.bottom
  field.scroller.scrollTop += Math.min(above, Math.max(0, below))
}
