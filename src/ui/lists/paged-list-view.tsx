import { Component, type ComponentChildren, createRef } from 'preact'
import type { PagedList } from '../../core/paged-list'
import { ShimmerFrame, ShimmerRow } from '../skeletons/shimmer'
import { LoadStateView, RetryRow } from './load-state-view'
import { type DrawRow, RowGroup } from './row-group'
import { findScroller } from './scroller'

interface RowsProps<Row> {
  list: PagedList<Row>
  children: DrawRow<Row>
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

/** Rows under one heading, or all of them. */
interface Section<Row> {
  heading: string
  groups: Row[][]
}

/** What is pinned above a list, and its header. */
const headRoom = 104

const groupSize = 8
const rowsAtFirst = 8
/** More would hold up a frame on a cheap phone while the list is scrolled. */
const rowsPerFrame = 1

const headingBand = 'subTitle2_14ptBold sticky top-0 z-1 flex h-11 items-center bg-ground px-4 text-ink'

/** The rows so far. They are drawn some at a time, and the next page is asked for before its place comes into sight. */
class Rows<Row> extends Component<RowsProps<Row>, { count: number }> {
  override state = { count: rowsAtFirst }
  private readonly end = createRef<HTMLSpanElement>()
  private isNearEnd = false
  private stopListening?: () => void
  private readonly headings = new Map<Row, string>()
  private readonly keys = new Map<Row, number>()

  private readonly observer = new IntersectionObserver((entries) => {
    const wasNearEnd = this.isNearEnd
    this.isNearEnd = entries.at(-1)?.isIntersecting ?? false
    if (this.isNearEnd && !wasNearEnd) this.goOn()
  })

  override componentDidMount() {
    this.watchEnd()
    this.stopListening = this.props.list.addedTo.listen(this.goToBeginning)
  }

  override componentDidUpdate() {
    this.watchEnd()
  }

  override componentWillUnmount() {
    this.observer.disconnect()
    this.stopListening?.()
  }

  /** There he finds what he has added. */
  private readonly goToBeginning = () => {
    const list = this.end.current!.parentElement!
    const page = findScroller(list)
    const hidden = page ? page.getBoundingClientRect().top - list.getBoundingClientRect().top : 0
    if (page && hidden > 0) page.scrollTop -= hidden + headRoom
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

  private readonly getKey = (row: Row) => {
    const { keyOf } = this.props.list
    if (keyOf) return keyOf(row)
    const key = this.keys.get(row) ?? this.keys.size
    this.keys.set(row, key)
    return key
  }

  /** Asked once a row: the list is put together anew with each row that comes. */
  private getHeading(row: Row) {
    const heading = this.headings.get(row) ?? this.props.headingOf?.(row) ?? ''
    this.headings.set(row, heading)
    return heading
  }

  private getSections() {
    const sections: Section<Row>[] = []
    for (const row of this.props.list.rows.value.slice(0, this.state.count)) {
      const heading = this.getHeading(row)
      if (sections.at(-1)?.heading !== heading) sections.push({ heading, groups: [[]] })
      const { groups } = sections.at(-1)!
      if (groups.at(-1)!.length === groupSize) groups.push([])
      groups.at(-1)!.push(row)
    }
    return sections
  }

  private drawSections() {
    let above: Row | undefined
    let drawn = 0
    return this.getSections().map(({ heading, groups }, index) => (
      <div key={index}>
        {heading ? <h2 class={headingBand}>{heading}</h2> : this.props.headingOf && <div class={headingBand} />}
        {groups.map((rows, place) => {
          const group = (
            <RowGroup
              key={place}
              source={this.props.list}
              rows={rows}
              above={above}
              getKey={this.getKey}
              draw={this.props.children}
              isFirstSeen={drawn < rowsAtFirst}
            />
          )
          drawn += rows.length
          above = rows.at(-1)
          return group
        })}
      </div>
    ))
  }

  override render({ list, skeleton = <ShimmerRow />, class: look = '' }: RowsProps<Row>) {
    const isAtEnd = this.state.count >= list.rows.value.length && !list.isFromStart.value
    const hasFailed = list.failure.value !== undefined
    return (
      <div class="relative isolate">
        <div class={look}>
          {this.drawSections()}
          {isAtEnd && list.isLoading.value && <ShimmerFrame>{skeleton}</ShimmerFrame>}
          {isAtEnd && hasFailed && (
            <div>
              <RetryRow source={list} />
            </div>
          )}
        </div>
        {/* After a failure he comes to the end when he sees it: a high one would never leave the window of a short list. */}
        <span
          ref={this.end}
          class={`pointer-events-none absolute bottom-0 w-px ${hasFailed ? 'h-px' : 'h-[1200px]'}`}
        />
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
