/*
 * Writes small PDF papers on which one line of text may mix several scripts. A text is cut into
 * runs of one script, each run is measured and drawn in the font registered for that script, and
 * the runs are set side by side on a common baseline. The constructor registers the fonts before
 * it draws the head, since writing needs them. A caller then writes, draws lines and turns pages
 * in any order, and calls `finish` once at the end for the bytes.
 */
import { createRequire } from 'node:module'
import PdfDocument from 'pdfkit'

/** The scripts of India in which names are written, and where their letters lie. */
const scripts = {
  devanagari: /[\u0900-\u097f\u20b9]/,
  bengali: /[\u0980-\u09ff]/,
  gurmukhi: /[\u0a00-\u0a7f]/,
  gujarati: /[\u0a80-\u0aff]/,
  tamil: /[\u0b80-\u0bff]/,
  telugu: /[\u0c00-\u0c7f]/,
  kannada: /[\u0c80-\u0cff]/,
}
type Script = keyof typeof scripts | 'latin'

const { resolve } = createRequire(import.meta.url)

/**
 * Latin letters come from the Devanagari family, which has a file for them too:
 * `noto-sans-devanagari-latin-400-normal.woff`. The other scripts each have a family of their own
 * name. `resolve` throws if the package isn't installed.
 */
function fontFile(script: Script) {
  const family = `noto-sans-${script === 'latin' ? 'devanagari' : script}`
  return resolve(`@fontsource/${family}/files/${family}-${script}-400-normal.woff`)
}

/** What joins letters or stands between them belongs to the script around it. */
const isNeutral = (letter: string) => /[\s\u0964\u0965\u200c\u200d]/.test(letter)

const names = Object.keys(scripts) as (keyof typeof scripts)[]
const scriptOf = (letter: string): Script => names.find((name) => scripts[name].test(letter)) ?? 'latin'

interface Run {
  script: Script
  text: string
}

/**
 * `Anita आलू` gives two runs, `Anita ` with its space as Latin and `आलू` as Devanagari. A neutral
 * letter at the very start has no run to join and is sorted by `scriptOf`.
 */
function runsOf(text: string): Run[] {
  const runs: Run[] = []
  for (const letter of text) {
    const last = runs.at(-1)
    const script = last && isNeutral(letter) ? last.script : scriptOf(letter)
    if (last?.script === script) last.text += letter
    else runs.push({ script, text: letter })
  }
  return runs
}

export interface Place {
  x: number
  y: number
  /** A longer text is written smaller. */
  width: number
  size?: number
  color?: string
  isAtRight?: boolean
}

/** A paper of the operator with its green head, to be written on in any script of India. */
export class Paper {
  private readonly pdf
  readonly width: number
  readonly height: number

  constructor(title: string, subtitle: string) {
    this.pdf = new PdfDocument({ size: 'A5', margin: 0, info: { Title: title } })
    for (const script of [...names, 'latin' as const]) this.pdf.registerFont(script, fontFile(script))
    this.width = this.pdf.page.width
    this.height = this.pdf.page.height
    this.pdf.rect(0, 0, this.width, 72).fill('#198548')
    this.write('Zorvi', { x: 36, y: 12, width: 300, size: 20, color: '#ffffff' })
    this.write(subtitle, { x: 36, y: 40, width: this.width - 72, size: 12, color: '#ffffff' })
  }

  /**
   * Measures at full size first, then shrinks all runs alike: a text 400 long in a width of 300
   * gets 0.75, so size 20 becomes 15. An empty text has no runs and draws nothing. The baseline
   * stays at `y + size` even when shrunk, so neighbours on a row stay level.
   */
  readonly write = (text: string, { x, y, width, size = 10, color = '#0f0f0f', isAtRight }: Place) => {
    const runs = runsOf(text).map((run) => ({ ...run, length: this.lengthOf(run, size) }))
    const length = runs.reduce((sum, run) => sum + run.length, 0)
    const shrink = Math.min(1, width / length)
    let left = isAtRight ? x + width - length * shrink : x
    for (const run of runs) {
      this.pdf
        .font(run.script)
        .fontSize(size * shrink)
        .fill(color)
        .text(run.text, left, y + size, { baseline: 'alphabetic', lineBreak: false })
      left += run.length * shrink
    }
  }

  /**
   * Leaves its font and size set on the document, so `write` sets both again before it draws.
   */
  private lengthOf({ script, text }: Run, size: number) {
    return this.pdf.font(script).fontSize(size).widthOfString(text)
  }

  readonly line = (y: number) => {
    this.pdf
      .moveTo(36, y)
      .lineTo(this.width - 36, y)
      .lineWidth(0.5)
      .stroke('#cacccf')
  }

  /**
   * The new page is A5 without margins like the first, but has no green head.
   */
  readonly turnPage = () => void this.pdf.addPage()

  /**
   * The document must be ended before it is read, or the loop would wait for more without end.
   * Nothing can be written afterwards.
   */
  async finish() {
    this.pdf.end()
    const chunks: Uint8Array[] = []
    for await (const chunk of this.pdf) chunks.push(chunk as Uint8Array)
    return new Uint8Array(Buffer.concat(chunks))
  }
}
