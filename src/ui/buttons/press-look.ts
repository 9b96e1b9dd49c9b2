/** What is higher than a button is a row or card of a list: a finger on it mostly means to scroll. */
const highestButton = 60

/**
 * Marks what a finger presses from its first moment. By itself a browser shows it only once the finger has rested for a
 * while or is gone. A finger that begins to scroll presses nothing any more.
 */
export function showPresses() {
  let pressed: Element | null = null
  const letGo = () => pressed?.removeAttribute('data-pressed')
  const press = ({ target }: PointerEvent) => {
    letGo()
    pressed = target instanceof Element ? target.closest('.touch-target') : null
    pressed?.setAttribute('data-pressed', pressed.clientHeight > highestButton ? 'row' : 'button')
  }
  document.addEventListener('pointerdown', press, true)
  document.addEventListener('pointerup', letGo, true)
  document.addEventListener('pointercancel', letGo, true)
}
