import { h, type VNode } from 'preact'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { logOutUser } from '../../core/session'
import { renewStartPrompts, startPrompts } from '../../core/start-prompts'
import { pageStack } from '../../navigation/page-stack'
import { loadPicture } from '../../platform/pictures'
import { showPopUp } from './pop-up'

vi.mock('../../platform/pictures', () => ({ loadPicture: vi.fn() }))

beforeEach(() => {
  renewStartPrompts()
  pageStack.openAlone(h('p', null))
  vi.mocked(loadPicture).mockResolvedValue(new Image())
})

afterEach(() => void vi.clearAllMocks())

const title = { default_lang: 'Closed on Friday' }
const image = { default_lang: '/closed.png' }
const shown = () => pageStack.pages.peek().slice(1)

test.each([
  ['nothing to announce', {}, 0],
  ['a text', { title }, 1],
  ['a picture', { view_type: 1, image }, 1],
  ['what only a newer version can show', { view_type: 2, title }, 0],
  ['what can not be read', 'none', 0],
])('%s', async (_, pop_up, count) => {
  await showPopUp({ pop_up })
  await showPopUp({ pop_up })
  expect(shown()).toHaveLength(count)
  expect(startPrompts.mayShowPopUp).toBe(count === 0)
})

test('a text comes without its picture, a picture that can not be had not at all', async () => {
  vi.mocked(loadPicture).mockRejectedValue(new Error())
  await showPopUp({ pop_up: { view_type: 1, image } })
  expect(shown()).toHaveLength(0)
  renewStartPrompts()
  await showPopUp({ pop_up: { title, image, cancellable: false } })
  const [dialog] = shown()
  expect((dialog!.view as VNode<{ picture?: string }>).props.picture).toBeUndefined()
  expect(dialog!.options.closesOnTapOutside).toBe(false)
})

test('it comes over nothing that the trader does, and over no other trader', async () => {
  const flow = pageStack.open(h('p', null))
  const announced = showPopUp({ pop_up: { title } })
  await new Promise((later) => setTimeout(later))
  expect(shown()).toEqual([flow])
  logOutUser()
  flow.close()
  await announced
  expect(shown()).toEqual([])
})
