import { holdBack, patienceLost } from '../../core/back-hold'
import type { Outcome } from '../../core/outcome'
import { waitWith } from '../../navigation/fetch-code'
import { pageStack } from '../../navigation/page-stack'
import { ProgressNotice } from './progress-bar'

const openLoader = () => pageStack.open<void>(<ProgressNotice />, { kind: 'loader', closesOnTapOutside: false })

/** Neither a tap nor back takes the loader away. It goes with the work, or after 20 s, and closes only itself. */
async function withLoader<Result>(work: Promise<Result>): Promise<Result> {
  const loader = openLoader()
  loader.onBack = () => {}
  void holdBack(loader.closed)
  const stopListening = patienceLost.listen(() => loader.close())
  try {
    return await work
  } finally {
    stopListening()
    loader.close()
  }
}

/** For work that changes something: he can't go back before it has ended, however long that takes. */
export const changeWithLoader = <Result,>(work: Promise<Result>) => withLoader(holdBack(work))

/**
 * For work that only reads: after 20 s the trader is let go. The outcome is a failure then, and what comes later is
 * dropped; so open and change things only with the outcome, never in the work itself.
 */
export async function readWithLoader<Reply>(work: Promise<Outcome<Reply>>): Promise<Outcome<Reply>> {
  let stopListening = () => {}
  const end = new Promise<Outcome<Reply>>((resolve) => {
    stopListening = patienceLost.listen(() => resolve({ status: 'failed', isUndone: true, isLate: true }))
  })
  return withLoader(Promise.race([work, end])).finally(stopListening)
}

waitWith(readWithLoader)

/**
 * For a file, which may take longer than he is held anywhere else: he waits for as long as he likes, and back ends it.
 * Where he has been led to another page meanwhile, nothing opens there.
 */
export async function fetchWithLoader<Reply>(
  fetch: (leaving: AbortSignal) => Promise<Outcome<Reply>>,
): Promise<Outcome<Reply>> {
  const loader = openLoader()
  const leaving = new AbortController()
  void loader.closed.then(() => leaving.abort())
  const outcome = await fetch(leaving.signal)
  const isWaitedFor = pageStack.top === loader
  loader.close()
  return isWaitedFor ? outcome : { status: 'ended' }
}
