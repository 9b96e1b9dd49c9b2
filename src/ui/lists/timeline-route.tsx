import { getString } from '../../texts/localization'
import { RouteMarker } from '../cards/route-marker'
import { TimelineView } from './timeline-view'

interface End {
  text: string
  /** Its address. */
  subtitle?: string | undefined
}

interface Props {
  source: End
  destination: End
  hasDottedLine?: boolean
}

/** Where goods set out and where they arrive. */
export const TimelineRoute = ({ source, destination, hasDottedLine }: Props) => (
  <>
    <TimelineView
      {...source}
      type="TOP"
      icon={<RouteMarker isSource />}
      header={getString('sourceLocation')}
      lineColor="bg-blue-bright"
      hasDottedLine={hasDottedLine}
    />
    <TimelineView
      {...destination}
      type="BOTTOM"
      icon={<RouteMarker />}
      header={getString('destinationLocation')}
      lineColor="bg-blue-bright"
    />
  </>
)
