import type { Mandi } from '../backend/mandi-rates/mandi'
import { getWayTo } from './home-intents'
import { openScreen } from './open-screen'
import { pageStack } from './page-stack'

const ratesPage = 'Mandi Rates'

const openRates = (way: 'open' | 'replaceTop') =>
  void openScreen(
    () => import('../features/mandi-rates/commodity-rates-screen').then((file) => file.CommodityRatesScreen),
    {},
    { name: ratesPage, way, link: ['mandi_mandiwise_rate'] },
  )

/** What each commodity costs today, the trader's own first. */
export const mandiCommodityListIntent = () => openRates('open')

/** Leads from the rates of one commodity to those of all: back, or to a new page where a link has led past them. */
export function returnToRates() {
  const areBelow = getWayTo(pageStack.front).some(({ options }) => options.name === ratesPage)
  if (areBelow) pageStack.closeDownTo(ratesPage)
  else openRates('replaceTop')
}

/** A commodity as the lists of rates know it. */
export interface RatedCommodity {
  id: string
  /** In the trader's language. */
  commodityName: string
  /** By this name the back end is asked. */
  defaultName: string
  imageUrl: string
}

export interface MandiListProps {
  commodity: RatedCommodity
  /** The opener's name in the events; without one there is none. */
  source?: string | undefined
}

/** A commodity as links name it. */
const getLinkId = ({ id, commodityName, defaultName, imageUrl }: RatedCommodity) =>
  JSON.stringify({
    commodity_id: id,
    commodity_name: commodityName,
    commodity_default_name: defaultName,
    image_url: imageUrl,
  })

/** The mandis that quote one commodity. */
export const mandiListIntent = (props: MandiListProps) =>
  void openScreen<never, MandiListProps>(
    () => import('../features/mandi-rates/mandi-list-screen').then(({ MandiListScreen }) => MandiListScreen),
    props,
    { link: ['mandi_commoditywise_rate', getLinkId(props.commodity)] },
  )

export interface MandiDetailProps {
  commodity: RatedCommodity
  mandi: Mandi
}

/** How the price of a commodity has moved in one mandi. */
export const mandiDetailScreenIntent = (props: MandiDetailProps) =>
  void openScreen<never, MandiDetailProps>(
    () => import('../features/mandi-rates/mandi-detail-screen').then(({ MandiDetailScreen }) => MandiDetailScreen),
    props,
  )
