import { createHash } from 'node:crypto'
import { readdirSync, readFileSync } from 'node:fs'
import { join, relative } from 'node:path'
import { promisify } from 'node:util'
import { brotliCompress, constants, gzip } from 'node:zlib'
import type { Context } from 'hono'
import { getMimeType } from 'hono/utils/mime'

const packers = {
  br: (bytes: Buffer) => promisify(brotliCompress)(bytes, { params: { [constants.BROTLI_PARAM_QUALITY]: 9 } }),
  gzip: promisify<Buffer, Buffer>(gzip),
}
type Encoding = keyof typeof packers

const isPackable = (type: string) => /^text|javascript|json|xml|wasm|manifest/.test(type)

class StaticFile {
  readonly type: string
  readonly tag: string
  private readonly packed = new Map<Encoding, Promise<Buffer>>()

  constructor(
    path: string,
    readonly bytes: Buffer,
  ) {
    this.type = getMimeType(path) ?? 'application/octet-stream'
    this.tag = `"${createHash('sha1').update(bytes).digest('base64url')}"`
  }

  /** Packed when it is first asked for, and kept. */
  pack(encoding: Encoding): Promise<Buffer> {
    const packed = this.packed.get(encoding) ?? packers[encoding](this.bytes)
    this.packed.set(encoding, packed)
    return packed
  }
}

/** What the app's own page can't say about itself. */
const protection = {
  // A foreign page in one of the app's frames must not lead that frame back into the app.
  'content-security-policy': "frame-ancestors 'none'",
  'x-content-type-options': 'nosniff',
  'referrer-policy': 'strict-origin',
  // A bank may open a window of its own from a checkout, and has to be heard from there.
  'cross-origin-opener-policy': 'same-origin-allow-popups',
}

/** The files of a folder as they were when it was opened; nothing outside of it can be asked for. */
export class StaticFolder {
  private readonly files = new Map<string, StaticFile>()

  constructor(folder: string) {
    for (const entry of readdirSync(folder, { recursive: true, withFileTypes: true })) {
      if (!entry.isFile()) continue
      const path = join(entry.parentPath, entry.name)
      this.files.set(`/${relative(folder, path).replaceAll('\\', '/')}`, new StaticFile(path, readFileSync(path)))
    }
  }

  /** The file at a path, packed as the browser likes it; nothing when there is none. */
  answer(c: Context, path: string, cacheControl: string): Promise<Response> | undefined {
    const file = this.files.get(path)
    return file && this.send(c, file, cacheControl)
  }

  private async send(c: Context, file: StaticFile, cacheControl: string) {
    c.header('cache-control', cacheControl)
    c.header('etag', file.tag)
    c.header('vary', 'accept-encoding')
    for (const [name, value] of Object.entries(protection)) c.header(name, value)
    if (c.req.header('if-none-match') === file.tag) return c.body(null, 304)
    c.header('content-type', file.type)
    const accepted = c.req.header('accept-encoding') ?? ''
    const encoding = isPackable(file.type) && (['br', 'gzip'] as const).find((name) => accepted.includes(name))
    if (!encoding) return c.body(new Uint8Array(file.bytes))
    c.header('content-encoding', encoding)
    return c.body(new Uint8Array(await file.pack(encoding)))
  }
}
