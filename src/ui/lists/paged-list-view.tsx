import { Component, type ComponentChild, type ComponentChildren, createRef, type VNode } from 'preact'
import type { PagedList } from '../../core/paged-list'
import { ShimmerRow } from '../skeletons/shimmer'
import { LoadStateView, RetryRow } from './load-state-view'

interface RowsProps<Row> {
  list: PagedList<Row>
  /** Draws a row, which keeps its distance from the next by itself. It also gets the row above. */
  children: (row: Row, above: Row | undefined) => ComponentChildren
  /** What rows have in common, such as their month: it stands above them, and stays in sight while they pass. */
  headingOf?: (row: Row) => string
  /** The skeleton of one row: some of them stand for the list, one for its next page. */
  skeleton?: ComponentChildren
  /** Around the rows, such as `pb-20` under a floating button. */
  class?: string
}

interface Props<Row> extends RowsProps<Row> {
  /** Above the rows, for as long as there are any. */
  header?: ComponentChildren
  empty?: ComponentChildren
}

interface ListRowProps<Row> {
  row: Row
  above: Row | undefined
  draw: RowsProps<Row>['children']
}

const ListRow = <Row,>({ row, above, draw }: ListRowProps<Row>) => <li class="contents">{draw(row, above)}</li>

const groupSize = 20
const rowsAtFirst = 8
/** More would hold up a frame on a cheap phone while the list is scrolled. */
const rowsPerFrame = 1

/** The browser neither lays out nor paints a group that is out of sight. Row by row, that would cost more than it saves. */
const Groups = ({ rows }: { rows: readonly ComponentChild[] }) =>
  Array.from({ length: Math.ceil(rows.length / groupSize) }, (_, group) => (
    <ul key={group} class="[contain-intrinsic-size:auto_4000px] [content-visibility:auto]">
      {rows.slice(group * groupSize, (group + 1) * groupSize)}
    </ul>
  ))

/** The rows so far. They are drawn some at a time, and the next page is asked for before its place comes into sight. */
class Rows<Row> extends Component<RowsProps<Row>, { count: number }> {
  override state = { count: rowsAtFirst }
  private readonly end = createRef<HTMLSpanElement>()
  private isNearEnd = false
  private nodes = new Map<Row, VNode<ListRowProps<Row>>>()
  private readonly headings = new Map<Row, string>()
  private lastKey = 0

  private readonly observer = new IntersectionObserver((entries) => {
    const wasNearEnd = this.isNearEnd
    this.isNearEnd = entries.at(-1)?.isIntersecting ?? false
    if (this.isNearEnd && !wasNearEnd) this.goOn()
  })

  override componentDidMount() {
    this.watchEnd()
  }

  override componentDidUpdate() {
    this.watchEnd()
  }

  override componentWillUnmount() {
    this.observer.disconnect()
  }

  /** Looks anew after every change, so that a list shorter than the window goes on; after a failure, not before a return. */
  private watchEnd() {
    this.observer.disconnect()
    this.isNearEnd = this.props.list.failure.peek() !== undefined
    if (this.end.current) this.observer.observe(this.end.current)
  }

  private goOn() {
    const { list } = this.props
    if (this.state.count < list.rows.peek().length) this.setState(({ count }) => ({ count: count + rowsPerFrame }))
    else list.loadMore()
  }

  /** A row that has not changed keeps its node, and is not drawn again when others come. */
  private drawRows() {
    const { list, children: draw } = this.props
    const nodes = new Map<Row, VNode<ListRowProps<Row>>>()
    list.rows.value.slice(0, this.state.count).forEach((row, index, rows) => {
      const above = rows[index - 1]
      const held = this.nodes.get(row)
      const key = list.keyOf?.(row) ?? held?.key ?? ++this.lastKey
      const isSame = held?.props.above === above && held?.props.draw === draw
      nodes.set(row, isSame ? held : <ListRow key={key} row={row} above={above} draw={draw} />)
    })
    this.nodes = nodes
    return nodes
  }

  /** Asked once a row: the list is put together anew with each row that comes. */
  private getHeading(row: Row, headingOf: (row: Row) => string) {
    const heading = this.headings.get(row) ?? headingOf(row)
    this.headings.set(row, heading)
    return heading
  }

  private drawSections(headingOf: (row: Row) => string) {
    const sections: { heading: string; rows: ComponentChild[] }[] = []
    for (const [row, node] of this.drawRows()) {
      const heading = this.getHeading(row, headingOf)
      if (sections.at(-1)?.heading === heading) sections.at(-1)?.rows.push(node)
      else sections.push({ heading, rows: [node] })
    }
    return sections.map(({ heading, rows }, index) => (
      <section key={index}>
        <h2 class="subTitle2_14ptBold sticky top-0 z-1 flex h-11 items-center bg-ground px-4 text-ink">{heading}</h2>
        <Groups rows={rows} />
      </section>
    ))
  }

  override render({ list, headingOf, skeleton = <ShimmerRow />, class: look = '' }: RowsProps<Row>) {
    const isAtEnd = this.state.count >= list.rows.value.length && !list.isFromStart.value
    return (
      <div class="relative isolate">
        <div class={look}>
          {headingOf ? this.drawSections(headingOf) : <Groups rows={[...this.drawRows().values()]} />}
          {isAtEnd && list.isLoading.value && <div>{skeleton}</div>}
          {isAtEnd && list.failure.value && (
            <div>
              <RetryRow source={list} />
            </div>
          )}
        </div>
        <span ref={this.end} class="pointer-events-none absolute bottom-0 h-[1200px] w-px" />
      </div>
    )
  }
}

/** A list that arrives page by page, from its skeleton to its last row. It scrolls with the page on which it lies. */
export const PagedListView = <Row,>({ header, empty, ...props }: Props<Row>) => {
  const { list, skeleton = <ShimmerRow /> } = props
  const isStartingOver = list.state.value === 'loading' && list.total.value > 0
  return (
    <>
      {(list.state.value === 'ready' || isStartingOver) && header}
      <LoadStateView source={list} empty={empty} skeleton={Array.from({ length: 6 }, () => skeleton)}>
        {() => <Rows {...props} />}
      </LoadStateView>
    </>
  )
}
