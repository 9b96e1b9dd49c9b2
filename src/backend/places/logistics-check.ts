import { Loading } from '../../core/loading/loading'
import { done } from '../../core/outcome'
import { validateLogistics } from '../rest-client/logistics'

type Places = Parameters<typeof validateLogistics>[0]

interface Verdict {
  isAllowed: boolean
  /** Why not. */
  message: string
}

/** Whether trucks go from or to a place. Only the answer for the place asked about last counts. */
export class LogisticsCheck extends Loading<Verdict | undefined> {
  /** The back end has answered, but not whether trucks go there. */
  isRefused = false
  private places: Places = {}

  constructor() {
    super(undefined)
  }

  readonly validateLogistics = (places: Places) => {
    this.places = places
    this.value.value = undefined
    return this.ask(
      async () => {
        const outcome = await validateLogistics(places)
        this.isRefused = outcome.status === 'refused'
        if (outcome.status !== 'done') return outcome
        return done({ isAllowed: outcome.value.logisticAllowed, message: outcome.message })
      },
      (verdict) => {
        this.value.value = verdict
      },
    )
  }

  readonly retry = () => this.validateLogistics(this.places)
}
