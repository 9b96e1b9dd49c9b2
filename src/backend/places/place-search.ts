import { batch, computed, signal } from '@preact/signals'
import { Happening } from '../../core/happening'
import { Loading } from '../../core/loading/loading'
import { done, mapOutcome, type Outcome } from '../../core/outcome'
import { getCurrentPosition, type PositionRefusal } from '../../platform/position'
import type { LocationModel } from '../records/location-model'
import { getNearbyPlaces, searchCities } from '../rest-client/places'

type Places = readonly LocationModel[]
type Answer = { places: Places } | { refusal: PositionRefusal }

const shortestSearch = 3

async function findNearby(): Promise<Outcome<Answer>> {
  const position = await getCurrentPosition()
  switch (position.status) {
    case 'found': {
      const outcome = await getNearbyPlaces(String(position.latitude), String(position.longitude))
      return mapOutcome(outcome, (places) => ({ places }))
    }
    case 'unavailable':
      return { status: 'failed' }
    default:
      return done({ refusal: position.status })
  }
}

/**
 * The places to choose from: those near the phone, or those that fit what is typed. Whichever was asked for last
 * counts, so a position that is found late changes nothing any more.
 */
export class PlaceSearch extends Loading<Places | undefined> {
  /** The trader doesn't share where he is. */
  readonly positionRefused = new Happening<PositionRefusal>()
  /** Whether the latest question was for places near the phone. */
  readonly isNearbyAsked = signal(true)
  private readonly isNearbyAnswered = signal(true)
  /** Whether the list shows places near the phone. While another one is loading, that one counts. */
  readonly isNearby = computed(() => (this.isLoading.value ? this.isNearbyAsked : this.isNearbyAnswered).value)
  /** False once the trader has typed, until a position is found again. */
  isAutoDetected = true
  private latestQuestion = findNearby

  constructor(private readonly find: (text: string) => Promise<Outcome<Places>> = searchCities) {
    super(undefined)
  }

  readonly getNearbyLocation = () => this.request(true, findNearby)

  /** Too short a text finds too much: it leaves the list as it is. */
  readonly search = async (text: string) => {
    this.isAutoDetected = false
    if (text.length >= shortestSearch)
      await this.request(false, async () => mapOutcome(await this.find(text), (places) => ({ places })))
  }

  readonly retry = () => this.request(this.isNearbyAsked.peek(), this.latestQuestion)

  private request(isNearby: boolean, question: () => Promise<Outcome<Answer>>) {
    this.latestQuestion = question
    return batch(() => {
      this.isNearbyAsked.value = isNearby
      return this.ask(question, (answer) => {
        if ('refusal' in answer) return this.positionRefused.emit(answer.refusal)
        this.value.value = answer.places
        this.isNearbyAnswered.value = isNearby
        if (isNearby) this.isAutoDetected = true
      })
    })
  }
}
