import { Component, type ComponentChildren, type VNode } from 'preact'
import type { Loading } from '../../core/loading/loading'
import { tellWhenRead } from './tell-when-read'

/** Draws a row, which keeps its distance from the next by itself. It also gets the row above. */
export type DrawRow<Row> = (row: Row, above: Row | undefined) => ComponentChildren

interface RowProps<Row> {
  source: Loading<unknown>
  id: string | number
  row: Row
  above: Row | undefined
  draw: DrawRow<Row>
}

const ListRow = <Row,>({ source, id, row, above, draw }: RowProps<Row>) => (
  <li ref={tellWhenRead(source, id)} class="contents">
    {draw(row, above)}
  </li>
)

interface Props<Row> {
  source: Loading<unknown>
  rows: readonly Row[]
  /** The last row of the group before. */
  above: Row | undefined
  getKey: (row: Row) => string | number
  draw: DrawRow<Row>
  /** The list begins with it: it must not grow or shrink under the eyes of whoever opens the list. */
  isFirstSeen: boolean
}

/** Of a row that hasn't been laid out yet, in pixels. */
const usualHeight = 200

const isSame = <Row,>(rows: readonly Row[], others: readonly Row[]) =>
  rows.length === others.length && rows.every((row, index) => row === others[index])

/**
 * Some rows of a long list. The browser neither lays out nor paints them while all are out of sight; for each row by
 * itself that would cost more than it saves.
 */
export class RowGroup<Row> extends Component<Props<Row>> {
  private nodes = new Map<Row, VNode<RowProps<Row>>>()

  override shouldComponentUpdate({ rows, above, draw }: Props<Row>) {
    return above !== this.props.above || draw !== this.props.draw || !isSame(rows, this.props.rows)
  }

  /** A row that has not changed keeps its node, and is not drawn again when others come. */
  private readonly getNode = (row: Row, index: number, rows: readonly Row[]) => {
    const { source, getKey, draw } = this.props
    const above = index ? rows[index - 1] : this.props.above
    const held = this.nodes.get(row)
    if (held && held.props.above === above && held.props.draw === draw) return held
    const id = getKey(row)
    return <ListRow key={id} source={source} id={id} row={row} above={above} draw={draw} />
  }

  override render({ rows, isFirstSeen }: Props<Row>) {
    const nodes = rows.map(this.getNode)
    this.nodes = new Map(rows.map((row, index) => [row, nodes[index]!]))
    if (isFirstSeen) return <ul>{nodes}</ul>
    const containIntrinsicSize = `auto ${rows.length * usualHeight}px`
    return <ul style={{ contentVisibility: 'auto', containIntrinsicSize }}>{nodes}</ul>
  }
}
