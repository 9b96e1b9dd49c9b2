import { holdBack, patienceLost } from '../../core/back-hold'
import { pageStack } from '../../navigation/page-stack'
import { getString } from '../../texts/localization'
import { ProgressNotice } from './progress-bar'

export interface Loader {
  /** Closes this loader and nothing else, however often it is called. */
  close: () => void
}

/**
 * Holds the screen while something is under way. Neither a tap nor back takes it away; it lets the trader go when he
 * has waited for as long as can be asked of him.
 */
export function showLoader(text: string = getString('loading')): Loader {
  const page = pageStack.open(<ProgressNotice text={text} />, { kind: 'loader', closesOnTapOutside: false })
  const close = () => page.close()
  page.onBack = () => {}
  const stopListening = patienceLost.listen(close)
  void holdBack(page.closed).then(stopListening)
  return { close }
}

/** Shows a loader until the work is over, whatever becomes of it. */
export async function withLoader<T>(work: Promise<T>): Promise<T> {
  const loader = showLoader()
  try {
    return await work
  } finally {
    loader.close()
  }
}
