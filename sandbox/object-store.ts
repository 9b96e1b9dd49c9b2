import { Hono } from 'hono'
import { cors } from 'hono/cors'
import type { Environment } from './environment'
import { kept } from './world/world'

interface StoredObject {
  name: string
  type: string
  bytes: ArrayBuffer
}

export const objects = kept(() => new Map<string, StoredObject>())

/**
 * Photos and documents, under /services/store. `PUT KEY` stores the body, with the file's own name percent-encoded in
 * the header x-amz-meta-name; `GET KEY` and `DELETE KEY`. Guests may do all of it, and every site may read. A signed
 * address is the plain one with a query.
 */
export const objectStore = new Hono<Environment>()

objectStore.use(cors({ origin: '*', allowMethods: ['GET', 'HEAD'] }))

objectStore.put('/:key{.+}', async (c) => {
  objects(c.var.world).set(c.req.param('key'), {
    name: decodeURIComponent(c.req.header('x-amz-meta-name') ?? ''),
    type: c.req.header('content-type') ?? 'application/octet-stream',
    bytes: await c.req.arrayBuffer(),
  })
  return c.body(null, 200)
})

objectStore.get('/:key{.+}', (c) => {
  const object = objects(c.var.world).get(c.req.param('key'))
  if (!object) return c.notFound()
  return c.body(object.bytes, 200, {
    'content-type': object.type,
    'x-amz-meta-name': encodeURIComponent(object.name),
    'cache-control': 'max-age=31536000, immutable',
    // What somebody has uploaded must not run as a page of the app's own origin.
    'content-security-policy': "default-src 'none'; style-src 'unsafe-inline'; img-src data:; sandbox",
    'x-content-type-options': 'nosniff',
  })
})

objectStore.delete('/:key{.+}', (c) => {
  objects(c.var.world).delete(c.req.param('key'))
  return c.body(null, 204)
})
