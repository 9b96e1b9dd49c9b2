/*
 * Opens the video screen on the page stack, taps its close button and checks the last event sent,
 * once for each set of props.
 */
import { render } from 'preact'
import { expect, it, vi } from 'vitest'
import { PageContext, pageStack } from '../../navigation/page-stack'
import { sendGlobalEvent } from '../../platform/analytics'
import { VideoScreen } from './video-screen'

vi.mock('../../platform/analytics', () => ({ sendGlobalEvent: vi.fn() }))

// With an empty `closeEvent` the opening event is sent instead, with `action: 'close'` and without
// the given map. A missing map becomes an empty object.
it.each([
  ['closed', { video_id: '7' }, ['closed', 'CLICK', { video_id: '7' }]],
  ['closed', undefined, ['closed', 'CLICK', {}]],
  ['', { video_id: '7' }, ['opened', 'CLICK', { action: 'close' }]],
])('tells of a video that is closed (%j, %j)', async (closeEvent, eventMap, told) => {
  const page = pageStack.open(
    <VideoScreen address="/harvest.mp4" event="opened" closeEvent={closeEvent} eventMap={eventMap} />,
  )
  render(<PageContext.Provider value={page}>{page.view}</PageContext.Provider>, document.body)
  document.querySelector<HTMLElement>('[data-testid="close"]')?.click()
  await page.closed
  expect(sendGlobalEvent).toHaveBeenLastCalledWith(...told)
  render(null, document.body)
})
