import { signal } from '@preact/signals'
import { showToast } from '../../core/messages'
import { getFailureReason } from '../../texts/failure-reason'
import { validateLogistics } from '../rest-client/logistics'

type Places = Parameters<typeof validateLogistics>[0]

/** Asks whether trucks go from or to a place. Only the answer for the place asked about last counts. */
export class LogisticsCheck {
  readonly isLoading = signal(false)
  private latest?: Places

  /** The reply with its message. Nothing when there is none, which the trader is told, or when it comes too late. */
  readonly validateLogistics = async (places: Places) => {
    this.latest = places
    this.isLoading.value = true
    const outcome = await validateLogistics(places)
    if (this.latest !== places) return undefined
    this.isLoading.value = false
    switch (outcome.status) {
      case 'done':
        return { isAllowed: outcome.value.logisticAllowed, message: outcome.message }
      case 'refused':
        return { isAllowed: false, message: '' }
      case 'ended':
        return undefined
      default:
        showToast(getFailureReason(outcome))
        return undefined
    }
  }
}
