import { expect, test, vi } from 'vitest'
import { holdBack } from '../core/back-hold'
import { type AnyPage, type PageOptions, PageStack } from './page-stack'

const names = (stack: PageStack) => stack.pages.value.map((page) => page.options.name).join(' ')

/** Four open pages, and who of them hears that he is in front again. */
function openAll() {
  const stack = new PageStack()
  const heard: string[] = []
  const open = (name: string, kind: PageOptions['kind'] = 'page') => {
    const page = stack.open(<p />, { name, kind })
    page.onShownAgain = () => heard.push(name)
    return page
  }
  const pages = { home: open('home'), list: open('list'), details: open('details'), sheet: open('sheet', 'sheet') }
  return { stack, heard, pages }
}

type Pages = ReturnType<typeof openAll>['pages']

test.each<[string, (stack: PageStack, pages: Pages) => unknown, string, string[]]>([
  ['a sheet closes', (_, { sheet }) => sheet.close(), 'home list details', []],
  ['a page below a sheet closes', (_, { details }) => details.close(), 'home list sheet', ['list']],
  ['a covered page closes', (_, { list }) => list.close(), 'home details sheet', []],
  ['down to a page', (stack) => stack.closeDownTo('home'), 'home', ['home']],
  ['down to a page that is not there', (stack) => stack.closeDownTo('login'), 'home list details sheet', []],
  ['replaced', (stack) => stack.replaceTop(<p />, { name: 'new' }), 'home list new', []],
  ['alone', (stack) => stack.openAlone(<p />, { name: 'new' }), 'new', []],
])('%s', (_, act, left, heardBy) => {
  const { stack, pages, heard } = openAll()
  act(stack, pages)
  expect(names(stack)).toBe(left)
  expect(heard).toEqual(heardBy)
})

test('a flow that is over takes its steps along, and no other flow', () => {
  const stack = new PageStack()
  const open = (name: string) => stack.open(<p />, { name })
  const [, first] = ['home', 'pay', 'confirm', 'pay', 'account'].map(open)
  stack.closeStepsAbove(first!)
  expect(names(stack)).toBe('home pay pay account')
  first!.close()
  stack.closeStepsAbove(first!)
  expect(names(stack)).toBe('home pay account')
})

test('whoever opened a page gets its result, and nothing when others take it away', async () => {
  const { stack, pages } = openAll()
  pages.sheet.close('chosen')
  pages.sheet.close('too late')
  stack.closeDownTo('home')
  const results = await Promise.all([pages.sheet, pages.details, pages.list].map((page: AnyPage) => page.closed))
  expect(results).toEqual(['chosen', undefined, undefined])
})

test('a page does not go back while something is being sent', async () => {
  const { pages } = openAll()
  pages.sheet.onBack = vi.fn()
  await holdBack(Promise.resolve().then(pages.sheet.goBack))
  expect(pages.sheet.onBack).not.toHaveBeenCalled()
  pages.sheet.goBack()
  expect(pages.sheet.onBack).toHaveBeenCalledOnce()
})
