import type { Attributes, ComponentType } from 'preact'
import { type LazyProps, LazyScreen, type ScreenLoader } from './lazy-screen'
import { type Page, type PageOptions, pageStack } from './page-stack'

type Way = 'open' | 'replaceTop' | 'openAlone'

interface ScreenOptions extends PageOptions {
  /** Whether the screen lies on the others, takes the place of the topmost, or becomes the only one. */
  way?: Way
}

/**
 * Opens a screen, whose code is fetched if need be. The page that comes back closes with the screen's result:
 * `openScreen<Party>(() => import('…').then((file) => file.PartyPicker), { role }).closed`.
 */
export function openScreen<Result = unknown, Props extends object = object>(
  load: ScreenLoader<Props>,
  props: Props,
  { way = 'open', ...options }: ScreenOptions = {},
): Page<Result> {
  const Screen = LazyScreen as unknown as ComponentType<LazyProps<Props> & Attributes>
  const isPage = (options.kind ?? 'page') === 'page'
  return pageStack[way]<Result>(<Screen load={load} props={props} isPage={isPage} />, options)
}
