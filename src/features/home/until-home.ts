import { effect } from '@preact/signals'
import { backHolds } from '../../core/back-hold'
import { pageStack } from '../../navigation/page-stack'

/** Until the home screen alone is open and nothing is being sent: no page comes over what a trader fills in. */
export function untilHome(): Promise<void> {
  let stop = () => {}
  return new Promise<void>((resolve) => {
    stop = effect(() => {
      if (pageStack.pages.value.length <= 1 && backHolds.value === 0) resolve()
    })
  }).finally(() => stop())
}
