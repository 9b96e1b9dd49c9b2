import { Component, type ComponentChildren, createRef, type VNode } from 'preact'
import type { PagedList } from '../core/paged-list'
import { LoadStateView, RetryRow } from './load-state-view'
import { ShimmerRow } from './shimmer'

interface RowsProps<Row> {
  list: PagedList<Row>
  /** Draws a row. The one above it tells whether a heading, such as a new month, belongs between the two. */
  children: (row: Row, above: Row | undefined) => ComponentChildren
  /** The skeleton of one row: some of them stand for the list, one for its next page. */
  skeleton?: ComponentChildren
  /** What lies between the rows and after the last, such as `divide-y divide-line pb-20`. */
  class?: string
}

interface Props<Row> extends RowsProps<Row> {
  /** Stands above the rows for as long as there are any. */
  header?: ComponentChildren
  empty?: ComponentChildren
}

interface ListRowProps<Row> {
  row: Row
  above: Row | undefined
  draw: RowsProps<Row>['children']
}

/** The browser neither lays out nor paints a row that is out of sight, and remembers how high it was. */
const ListRow = <Row,>({ row, above, draw }: ListRowProps<Row>) => (
  <li class="[contain-intrinsic-size:auto_96px] [content-visibility:auto]">{draw(row, above)}</li>
)

const rowsAtOnce = 40

/** The rows so far. They are drawn some at a time, and the next page is asked for before its place comes into sight. */
class Rows<Row> extends Component<RowsProps<Row>, { drawn: number }> {
  override state = { drawn: rowsAtOnce }
  private readonly nearEnd = createRef<HTMLSpanElement>()
  private isNearEnd = false
  private nodes = new Map<Row, VNode<ListRowProps<Row>>>()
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

  /** Looks anew after every change, so that a list shorter than the window goes on; a failed page waits for a return. */
  private watchEnd() {
    this.observer.disconnect()
    this.isNearEnd = this.props.list.failure.peek() !== undefined
    if (this.nearEnd.current) this.observer.observe(this.nearEnd.current)
  }

  private goOn() {
    const { list } = this.props
    if (this.state.drawn < list.rows.peek().length) this.setState(({ drawn }) => ({ drawn: drawn + rowsAtOnce }))
    else list.loadMore()
  }

  /** A row whose content is the same keeps its node, and is not drawn again when others come. */
  private drawRows({ list, children: draw }: RowsProps<Row>, count: number) {
    const nodes = new Map<Row, VNode<ListRowProps<Row>>>()
    list.rows.value.slice(0, count).forEach((row, index, rows) => {
      const above = rows[index - 1]
      const held = this.nodes.get(row)
      const isSame = held?.props.above === above && held?.props.draw === draw
      const key = list.keyOf?.(row) ?? held?.key ?? ++this.lastKey
      nodes.set(row, isSame && held ? held : <ListRow key={key} row={row} above={above} draw={draw} />)
    })
    this.nodes = nodes
    return [...nodes.values()]
  }

  override render(props: RowsProps<Row>, { drawn }: { drawn: number }) {
    const { list, skeleton = <ShimmerRow />, class: look = '' } = props
    const isAtEnd = drawn >= list.rows.value.length && !list.isFromStart.value
    return (
      <div class="relative">
        <ul class={look}>
          {this.drawRows(props, drawn)}
          {isAtEnd && list.isLoading.value && <li>{skeleton}</li>}
          {isAtEnd && list.failure.value && (
            <li>
              <RetryRow source={list} />
            </li>
          )}
        </ul>
        <span ref={this.nearEnd} class="pointer-events-none absolute bottom-0 h-[1200px] w-px" />
      </div>
    )
  }
}

/** A list that arrives page by page, from its skeleton to its last row. It scrolls with the page on which it lies. */
export const PagedListView = <Row,>({ header, empty, ...props }: Props<Row>) => {
  const { list, skeleton = <ShimmerRow /> } = props
  const isTurnedRound = list.state.value === 'loading' && list.total.value > 0
  return (
    <>
      {(list.state.value === 'ready' || isTurnedRound) && header}
      <LoadStateView source={list} empty={empty} skeleton={Array.from({ length: 6 }, () => skeleton)}>
        {() => <Rows {...props} />}
      </LoadStateView>
    </>
  )
}
