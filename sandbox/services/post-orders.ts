import { getMapCheckedDouble, getMapCheckedString, getMapCheckedTexts } from '../../src/core/json-readers'
import type { Ask } from '../service'
import { type Post, postWithId } from '../world/posts'
import { kept, type Order, type World } from '../world/world'

/** What an order keeps of the post on which it was made; more than its id only from that of a managed client. */
const terms = kept(() => new Map<number, object>())

/** The post that an order names. */
export function postOrderedOn({ world, body }: Ask): Post | undefined {
  const id = getMapCheckedString(body, 'post_id')
  return id ? postWithId(world, id) : undefined
}

export const isManagedPost = (world: World, post: Post | undefined) =>
  post !== undefined && world.traderWithId(post.ownerId)?.isManagedClient === true

export function keepTerms({ world, trader, body }: Ask, order: Order, post: Post) {
  const text = (key: string) => getMapCheckedString(body, key)
  terms(world).set(order.id, {
    post_id: post.uId,
    is_via_market: true,
    ...(isManagedPost(world, post) && {
      is_mq: true,
      variety: post.variety,
      feed_html_data: post.html,
      quantity: String(getMapCheckedDouble(body, 'quantity')),
      quantity_unit: text('quantity_unit'),
      buying_rate: text('buying_rate'),
      buying_rate_unit: text('buying_rate_unit'),
    }),
  })
  const photos = getMapCheckedTexts(body, 'images').map((url, index) => ({
    id: `${order.displayId}-${index}`,
    url,
    creatorId: trader.id,
    createdAt: Date.now(),
  }))
  order.photos.push(...photos)
}

/** For the documents of an order; nothing for one without a post. */
export const termsOf = (world: World, { id }: Order) => terms(world).get(id)
