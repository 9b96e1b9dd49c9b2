import type { SandboxService } from '../service'
import { commodityItem, commodityWithId } from '../world/commodities'

export const orders: SandboxService = {
  graph: {
    types: `
      type OrderConfig {
        unsettled_order_count: Int!
        "A JSON text: the commodities that the trader deals in."
        favourite_commodities: String!
      }
    `,
    queries: 'getOrderConfig(role: Role, lang: String): OrderConfig!',
    resolvers: {
      getOrderConfig: ({ lang }, { world, trader }) => ({
        unsettled_order_count: world.ordersOf(trader).filter((order) => world.unsettledAmount(order) > 0).length,
        favourite_commodities: JSON.stringify(
          trader.commodityIds.map((id) => {
            const { url, commodity_name: names } = commodityItem(commodityWithId(id)!)
            return { id, url, name: lang === 'hi' ? names.hi : names.en }
          }),
        ),
      }),
    },
  },
}
