import { getString } from '../../texts/localization'
import { openDialog } from './open-overlay'
import { ProgressNotice } from './progress-bar'

export interface Loader {
  /** Closes this loader and nothing else, however often it is called. */
  close: () => void
}

/** Covers the screen while something is under way. Neither a tap nor back takes it away. */
export function showLoader(text: string = getString('loading')): Loader {
  const dialog = openDialog(<ProgressNotice text={text} />, { closesOnTapOutside: false })
  dialog.onBack = () => {}
  return { close: () => dialog.close() }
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
