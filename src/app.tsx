import { Component } from 'preact'
import { type AnyPage, PageContext, pageStack } from './navigation/page-stack'

interface FrameProps {
  page: AnyPage
  isCovered: boolean
  isTop: boolean
}

/** One page in its place: a full page fills the window, a sheet or dialog lies on a veil. */
class PageFrame extends Component<FrameProps> {
  override render({ page, isCovered, isTop }: FrameProps) {
    const { kind = 'page', closesOnTapOutside = true, isSeeThrough } = page.options
    const content = <PageContext.Provider value={page}>{page.view}</PageContext.Provider>
    if (kind === 'page')
      return (
        <section
          class={`absolute inset-0 ${isSeeThrough ? '' : 'bg-white'} ${isCovered ? 'invisible' : ''}`}
          inert={!isTop}
        >
          {content}
        </section>
      )
    return (
      <section
        class={`absolute inset-0 flex bg-veil ${kind === 'sheet' ? 'items-end' : 'items-center p-4'}`}
        inert={!isTop}
        onClick={(event) => {
          if (closesOnTapOutside && event.target === event.currentTarget) page.onBack()
        }}
      >
        <div
          role="dialog"
          aria-modal="true"
          class={`max-h-[92%] w-full overflow-y-auto bg-white ${kind === 'sheet' ? 'rounded-t-xl' : 'rounded'}`}
        >
          {content}
        </div>
      </section>
    )
  }
}

/** The pages, sheets and dialogs in the order in which they were opened, and what is said above them. */
export class App extends Component {
  override render() {
    const pages = pageStack.pages.value
    const front = pages.findLastIndex(({ options }) => (options.kind ?? 'page') === 'page' && !options.isSeeThrough)
    return pages.map((page, index) => (
      <PageFrame key={page.id} page={page} isCovered={index < front} isTop={index === pages.length - 1} />
    ))
  }
}
