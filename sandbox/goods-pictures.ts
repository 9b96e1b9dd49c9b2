import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { Hono } from 'hono'
import type { Environment } from './environment'
import { commodities } from './world/commodities'

/** Where a piece lies: its middle and its size. */
type Piece = [x: number, y: number, size: number]

/** Pieces in rows that lie on one another, each a little out of line. */
const heap = (rows: readonly number[], size: number): Piece[] =>
  rows.flatMap((count, row) =>
    Array.from({ length: count }, (_, n): Piece => {
      const place = (n - (count - 1) / 2) * size * 0.78
      return [300 + place + ((n * 7 + row * 5) % 9), 318 - row * size * 0.5 + ((n * 5) % 7), size]
    }),
  )

const sack = (x: number) => `<path fill="#c9a36b" d="M${x} 180q-14 60-8 150h124q6-90-8-150l-18-16H${x + 18}z"/>
  <path fill="#b58d55" d="M${x + 18} 164h72l8-18H${x + 10}z"/>
  <path stroke="#b58d55" stroke-width="3" d="M${x + 4} 230h104M${x} 280h112"/>`

/** Photos as a trader takes them in his yard: a heap, crates, and sacks with a sample before them. */
const scenes: readonly { behind: string; pieces: Piece[]; before: string }[] = [
  { behind: '', pieces: heap([9, 8, 7, 6, 4, 2], 84), before: '' },
  {
    behind: '<path fill="#8c6239" d="M80 150h440v190H80z"/>',
    pieces: heap([8, 8, 7, 7], 70).map(([x, y, size]) => [x, y - 90, size]),
    before: `<path fill="#b07f4f" d="M70 236h460v34H70zM70 284h460v34H70zM70 332h460v34H70z"/>
      <path fill="#9a6c40" d="M70 236h20v130H70zM510 236h20v130h-20zM290 236h20v130h-20z"/>`,
  },
  { behind: [60, 190, 320, 450].map(sack).join(''), pieces: heap([7, 5], 62), before: '' },
]

const pictureFolder = join(import.meta.dirname, 'pictures/commodities')

function drawGoods(name: string, { behind, pieces, before }: (typeof scenes)[number]) {
  const piece = readFileSync(join(pictureFolder, `${name}.svg`), 'utf8').replace(
    /<\/?svg[^>]*>|<title>.*?<\/title>/g,
    '',
  )
  const uses = pieces.map(
    ([x, y, size], n) =>
      `<use href="#piece" x="${x - size / 2}" y="${y - size / 2}" width="${size}" height="${size}" transform="rotate(${((n * 47) % 50) - 25} ${x} ${y})"/>`,
  )
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 600 400">
    <symbol id="piece" viewBox="0 0 48 48">${piece}</symbol>
    <path fill="#d9cfbd" d="M0 0h600v400H0z"/><path fill="#b9ab93" d="M0 250h600v150H0z"/>
    <path stroke="#c9bda6" stroke-width="4" d="M0 60h600M0 130h600M0 200h600"/>
    ${behind}${uses.join('')}${before}
  </svg>`
}

const names = new Set(commodities.map(({ picture }) => picture))

/** `/onion-2.svg` */
export const goodsPictures = new Hono<Environment>().get('/:file', (c) => {
  const [, name = '', scene] = /^([a-z-]+)-([1-3])\.svg$/.exec(c.req.param('file')) ?? []
  if (!names.has(name)) return c.notFound()
  return c.body(drawGoods(name, scenes[Number(scene) - 1]!), 200, {
    'content-type': 'image/svg+xml',
    'cache-control': 'max-age=86400',
    'x-content-type-options': 'nosniff',
  })
})
