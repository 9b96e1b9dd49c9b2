import { Creation } from '../core/once/creation'
import type { WishBook } from '../core/once/wishes'
import { done, mapOutcome, type Outcome } from '../core/outcome'
import { hasFile, protectFiles } from '../platform/object-store'

interface Steps<Batch> {
  /** What goes out, for the addresses of the files that it holds. */
  toBatch: (urls: readonly string[]) => Batch
  /** Leaves out what the record has already. Every attempt at one batch gets the same key. */
  send: (batch: Batch, isMissing: (url: string) => boolean, key: string) => Promise<Outcome<unknown>>
  /** The addresses of all files that the record has. */
  list: () => Promise<Outcome<readonly string[]>>
}

type Attached = 'attached'

interface SentBatch<Batch> {
  urls: readonly string[]
  batch: Batch
  creation: Creation<Batch, Attached>
}

/**
 * Attaches stored files to one record. However often that is tried, each file is there once, and what he has taken out
 * meanwhile goes out no more.
 */
export class FileAppender<Batch> {
  private held: readonly string[] = []
  /** What was sent last, while nobody knows whether the record has it. */
  private inDoubt?: SentBatch<Batch> | undefined

  constructor(
    private readonly steps: Steps<Batch>,
    private readonly batches: WishBook<Batch>,
  ) {}

  /** Takes the addresses of all files that he wants to attach. One at a time: let a `Submit` call it. */
  readonly updateImages = async (urls: readonly string[]): Promise<Outcome<void>> => {
    const outcome = this.inDoubt ? await this.settle(this.inDoubt, urls) : done(undefined)
    const missing = urls.filter(this.isMissing)
    if (outcome.status !== 'done' || missing.length === 0) return outcome
    return this.append({ urls: missing, batch: this.steps.toBatch(missing), creation: this.createBatch(missing) })
  }

  private readonly isMissing = (url: string) => !hasFile(this.held, url)

  /** What is in doubt goes again as the same batch or, where he has taken something out of it, is only looked for. */
  private async settle(sent: SentBatch<Batch>, urls: readonly string[]): Promise<Outcome<void>> {
    if (sent.urls.every((url) => hasFile(urls, url))) return this.append(sent)
    const found = await sent.creation.settle([sent.batch])
    if (found && found.outcome.status !== 'done') return mapOutcome(found.outcome, () => undefined)
    found?.tell()
    this.inDoubt = undefined
    return done(undefined)
  }

  private async append(sent: SentBatch<Batch>): Promise<Outcome<void>> {
    this.inDoubt = sent
    const letGo = protectFiles(sent.urls)
    const outcome = await sent.creation.run(sent.batch)
    if (outcome.status === 'done') this.held = [...this.held, ...sent.urls]
    else if (!sent.creation.mayExist) letGo()
    if (outcome.status === 'done' || !sent.creation.mayExist) this.inDoubt = undefined
    return mapOutcome(outcome, () => undefined)
  }

  private createBatch(urls: readonly string[]) {
    const { send, list } = this.steps
    return new Creation<Batch, Attached>(
      {
        service: 'APP',
        create: async (batch, key) => mapOutcome(await send(batch, this.isMissing, key), () => 'attached'),
        list: async () =>
          mapOutcome(await list(), (held) => {
            this.held = [...this.held, ...held]
            return urls.some(this.isMissing) ? [] : ['attached']
          }),
        idOf: (attached) => attached,
        isUnique: true,
      },
      this.batches,
    )
  }
}
