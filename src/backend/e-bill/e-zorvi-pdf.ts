import { done, type Outcome } from '../../core/outcome'
import { createEZorvi } from '../rest-client/e-bill'
import { type EZorviPostModel, eZorviPostBody } from './e-zorvi-post-model'

async function askForPdf(body: object): Promise<Outcome<string>> {
  const outcome = await createEZorvi(body)
  if (outcome.status !== 'done') return outcome
  const { url } = outcome.value
  return url ? done(url) : { status: 'failed' }
}

/** Has the back end make the PDFs of bills. A bill that hasn't changed keeps its PDF, or the request for it. */
export class EZorviPdfs {
  private readonly drawn = new Map<string, Promise<Outcome<string>>>()

  /** The address of a bill's PDF. */
  readonly draw = (bill: EZorviPostModel): Promise<Outcome<string>> => {
    const body = eZorviPostBody(bill)
    const text = JSON.stringify(body)
    const earlier = this.drawn.get(text)
    if (earlier) return earlier
    const drawing = askForPdf(body).then((outcome) => {
      if (outcome.status !== 'done') this.drawn.delete(text)
      return outcome
    })
    this.drawn.set(text, drawing)
    return drawing
  }
}
