import { render } from 'preact'
import { afterEach, expect, it, vi } from 'vitest'
import { PageContext, pageStack } from '../../navigation/page-stack'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { MaintenanceScreen } from './maintenance-screen'

vi.mock('../../platform/analytics', () => ({ sendGlobalEvent: vi.fn() }))

const root = document.body

afterEach(() => render(null, root))

function open(map: Record<string, unknown>) {
  const page = pageStack.open<string>(<MaintenanceScreen notice={{ data: '<h1>Back at 6</h1>', ...map }} />)
  render(<PageContext.Provider value={page}>{page.view}</PageContext.Provider>, root)
  return page
}

const control = (id: string) => root.querySelector<HTMLElement>(`[data-testid="${id}"]`)

it.each([
  ['close', 'close', 'app_maintenance_screen_close', []],
  ['button_action', 'retry', 'app_maintenance_select_cta', [{ action: 'retry' }]],
])('tells the start what follows a tap on %s', async (id, result, event, map) => {
  const page = open({ close_button: true, enable_button: true, button_text: 'try_again', button_action: 'retry' })
  control(id)?.click()
  expect(await page.closed).toBe(result)
  expect(sendGlobalEvent).toHaveBeenLastCalledWith(event, 'CLICK', ...map)
})

it('has words and a way to look again where the operator has written none', async () => {
  const page = open({ data: '' })
  expect(root.querySelector('iframe')).toBeNull()
  expect(root.textContent).toContain(getString('appIsWorkedOn'))
  root.querySelector('button')?.click()
  expect(await page.closed).toBe('retry')
})

it('offers only what the operator allows, and keeps his document away from the session', () => {
  open({ close_button: 'False' })
  expect([control('close'), control('button_action')]).toEqual([null, null])
  expect(root.querySelector('iframe')?.getAttribute('sandbox')).not.toContain('allow-same-origin')
})
