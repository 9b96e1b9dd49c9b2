import { Component, type ComponentChildren, createRef } from 'preact'
import type { PagedList } from '../../core/loading/paged-list'
import { ShimmerFrame, ShimmerRow } from '../skeletons/shimmer'
import { LoadStateView, RetryRow } from './load-state-view'
import { findRowsInWindow, holdPlace } from './reading-place'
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

const drawSkeletons = (skeleton: ComponentChildren) => Array.from({ length: 6 }, () => skeleton)

const groupSize = 8
const rowsAtFirst = 8
/** More would hold up a frame on a cheap phone while the list is scrolled. */
const rowsPerFrame = 1

/** In milliseconds: so often the list is told that he scrolls. */
const pause = 200

/** In milliseconds: nobody sees earlier that something has moved, and holds his thumb back. */
const untilSeen = 400

const headingBand = 'subTitle2_14ptBold sticky top-0 z-1 flex h-11 items-center bg-ground px-4 text-ink'

/** The rows so far. They are drawn some at a time, and the next page is asked for before its place comes into sight. */
class Rows<Row> extends Component<RowsProps<Row>, { count: number }> {
  override state = { count: rowsAtFirst }
  private readonly end = createRef<HTMLSpanElement>()
  private isNearEnd = false
  private stopFollowing?: () => void
  private settling?: ReturnType<typeof setTimeout>
  /** The rows that are drawn, and those that were before. */
  private drawn: readonly Row[] = []
  private before = this.drawn
  private readonly headings = new Map<Row, string>()
  private readonly keys = new Map<Row, number>()

  private readonly observer = new IntersectionObserver((entries) => {
    const wasNearEnd = this.isNearEnd
    this.isNearEnd = entries.at(-1)?.isIntersecting ?? false
    if (this.isNearEnd && !wasNearEnd) this.goOn()
  })

  override componentDidMount() {
    this.watchEnd()
    this.stopFollowing = this.follow(this.props.list)
  }

  /** Unless rows were only added at the end. */
  override getSnapshotBeforeUpdate() {
    const { before, drawn } = this
    if (before.every((row, index) => row === drawn[index])) return
    const keys = before.map(this.getKey)
    const goBack = holdPlace(this.list, keys)
    return () => {
      const newKeys = drawn.map(this.getKey)
      goBack?.(newKeys)
      if (keys.some((key, index) => key !== newKeys[index])) this.outlastTap()
    }
  }

  override componentDidUpdate({ list }: RowsProps<Row>, _: unknown, settle?: () => void) {
    settle?.()
    this.watchEnd()
    if (list === this.props.list) return
    this.stopFollowing?.()
    this.stopFollowing = this.follow(this.props.list)
  }

  override componentWillUnmount() {
    this.observer.disconnect()
    this.stopFollowing?.()
  }

  private get list() {
    return this.end.current!.parentElement!
  }

  /** The list learns where he reads, and the page what becomes of the list. */
  private follow(list: PagedList<Row>) {
    const page = findScroller(this.list)
    let next: ReturnType<typeof setTimeout> | undefined
    const onScroll = () => {
      next ??= setTimeout(() => {
        next = undefined
        list.comeNear()
      }, pause)
    }
    page?.addEventListener('scroll', onScroll, { passive: true })
    list.getRowsInWindow = () => findRowsInWindow(this.list).flatMap((index) => list.rows.peek()[index] ?? [])
    const stops = [list.addedTo.listen(this.goToBeginning), list.rows.subscribe(this.keepDrawn)]
    return () => {
      clearTimeout(next)
      page?.removeEventListener('scroll', onScroll)
      list.getRowsInWindow = undefined
      for (const stop of stops) stop()
    }
  }

  /** Rows have moved: a tap that comes now was meant for the one that stood there before. */
  private outlastTap() {
    const { style } = this.list
    style.pointerEvents = 'none'
    clearTimeout(this.settling)
    this.settling = setTimeout(() => style.removeProperty('pointer-events'), untilSeen)
  }

  /** What comes in above pushes no row out that he sees. */
  private readonly keepDrawn = (rows: readonly Row[]) => {
    const last = this.drawn.at(-1)
    if (last === undefined || rows[this.drawn.length - 1] === last) return
    const key = this.getKey(last)
    const place = rows.findIndex((row) => this.getKey(row) === key)
    this.setState(({ count }) => ({ count: Math.max(count, place + 1) }))
  }

  /** There he finds what he has added. */
  private readonly goToBeginning = () => {
    // On another tab of its page it has no place: what he reads there would move.
    if (this.list.getClientRects().length === 0) return
    const page = findScroller(this.list)
    const hidden = page ? page.getBoundingClientRect().top - this.list.getBoundingClientRect().top : 0
    if (page && hidden > 0) page.scrollTop -= hidden + headRoom
  }

  /**
   * Looks anew after every change, so that a list shorter than the window goes on; after a failure, not before a return,
   * unless the phone has more rows already.
   */
  private watchEnd() {
    this.observer.disconnect()
    this.isNearEnd = this.hasDrawnAll && this.props.list.failure.peek() !== undefined
    if (this.end.current) this.observer.observe(this.end.current)
  }

  private get hasDrawnAll() {
    return this.state.count >= this.props.list.rows.peek().length
  }

  private goOn() {
    const { list } = this.props
    if (!this.hasDrawnAll) this.setState(({ count }) => ({ count: count + rowsPerFrame }))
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
    this.before = this.drawn
    this.drawn = this.props.list.rows.value.slice(0, this.state.count)
    for (const row of this.drawn) {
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
    const isAtEnd = this.hasDrawnAll && !list.isFromStart.value
    const hasFailed = list.failure.value !== undefined && this.hasDrawnAll
    const lacksAdded = list.lacksAdded.value && !list.failure.value
    return (
      <div class="relative isolate">
        {lacksAdded && (
          <div class="absolute inset-x-0 top-0">
            <ShimmerFrame>{drawSkeletons(skeleton)}</ShimmerFrame>
          </div>
        )}
        <div class={`${look} ${lacksAdded ? 'invisible' : ''}`}>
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
      <LoadStateView source={list} empty={empty} skeleton={drawSkeletons(skeleton)}>
        {() => <Rows {...props} />}
      </LoadStateView>
    </>
  )
}
