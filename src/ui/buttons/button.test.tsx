import { render } from 'preact'
import { expect, test } from 'vitest'
import { PrimaryButton } from './button'

test('a button that binds him keeps the focus when its words change', () => {
  const draw = (title: string) => render(<PrimaryButton title={title} isBinding />, document.body)
  draw('Submit')
  document.querySelector('button')!.focus()
  draw('Try again')
  expect(document.activeElement?.tagName).toBe('BUTTON')
})
