import type { VNode } from 'preact'
import { type Page, type PageOptions, pageStack } from '../../navigation/page-stack'

/** Opens a sheet that comes up from below; await `closed` for what was chosen. */
export const openSheet = <Result,>(view: VNode, options: PageOptions = {}): Page<Result> =>
  pageStack.open<Result>(view, { ...options, kind: 'sheet' })

/** Opens a dialog in the middle of the screen. */
export const openDialog = <Result,>(view: VNode, options: PageOptions = {}): Page<Result> =>
  pageStack.open<Result>(view, { ...options, kind: 'dialog' })
