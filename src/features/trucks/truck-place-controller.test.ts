/*
 * Checks that a place can be submitted only after a positive answer for that very place, that a
 * failed check can be repeated, and which answers are reported as events. The back end is replaced
 * by promises that stay open until a test settles them, so each test decides when an answer
 * arrives and in what order.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { validateLogistics } from '../../backend/rest-client/logistics'
import { done, type Outcome } from '../../core/outcome'
import { sendGlobalEvent } from '../../platform/analytics'
import { switchLanguage } from '../../texts/localization'
import { TruckPlaceController } from './truck-place-controller'

// Vitest lifts these calls above the imports, so the controller is loaded with the mocked modules.
vi.mock('../../backend/rest-client/logistics')
vi.mock('../../backend/rest-client/places')
vi.mock('../../platform/analytics')

/**
 * The city doubles as the district id, so a test can recognise a place by its name in the request.
 */
const place = (city: string) => ({
  districtId: city,
  cityName: { default_lang: city },
  stateName: { default_lang: 'X' },
})

type Answer = Outcome<{ logisticAllowed: boolean }>
/**
 * The resolvers in the order of the requests: answers[0] settles the first check, answers[1] the
 * second.
 */
let answers: ((answer: Answer) => void)[]
let controller: TruckPlaceController

beforeEach(async () => {
  await switchLanguage('en')
  answers = []
  vi.mocked(validateLogistics)
    .mockReset()
    .mockImplementation(() => new Promise((resolve) => answers.push(resolve)))
  controller = new TruckPlaceController({ side: 'destination', place: undefined })
})

test('only a place of which the back end has said so is served, however late it answers for another', async () => {
  const choices = [controller.choose(place('Pune'))]
  // Searching after the choice gives the choice up, so the yes for Pune that comes next must not
  // count.
  controller.picker.search('Sol')
  answers[0]!(done({ logisticAllowed: true }))
  await choices[0]
  expect(controller.isServed.value).toBe(false)

  // Two choices in a row leave two checks open, Nagpur at index 1 and Solan at index 2. The yes
  // for Nagpur arrives while Solan is chosen and must not let Solan through.
  choices.push(controller.choose(place('Nagpur')), controller.choose(place('Solan')))
  answers[1]!(done({ logisticAllowed: true }))
  await choices[1]
  expect([controller.isServed.value, controller.submit()]).toEqual([false, undefined])
  answers[2]!(done({ logisticAllowed: false }, 'No trucks go to Solan yet'))
  await choices[2]
  expect([controller.isServed.value, controller.check.value.value?.message]).toEqual([
    false,
    'No trucks go to Solan yet',
  ])
  // The controller was built for the destination, hence the target key.
  expect(vi.mocked(validateLogistics).mock.lastCall).toEqual([{ target_location_id: 'Solan' }])
})

test('what could not be checked can be asked again', async () => {
  const choice = controller.choose(place('Pune'))
  answers[0]!({ status: 'failed' })
  await choice
  expect([controller.isServed.value, controller.check.failure.value?.reason]).toEqual([false, 'failed'])
  // Asks again without a new choice, which adds the resolver at index 1.
  const retry = controller.check.retry()
  answers[1]!(done({ logisticAllowed: true }))
  await retry
  expect(controller.submit()?.districtId).toBe('Pune')
})

test.each<[answer: Answer, errors: string[]]>([
  [done({ logisticAllowed: true }), ['no']],
  [done({ logisticAllowed: false }), ['yes']],
  [{ status: 'refused', message: '', code: 81 }, ['yes']],
  [{ status: 'failed' }, []],
])('the operator hears of a choice what has been answered: %j', async (answer, errors) => {
  // beforeEach does not reset this mock, so calls from earlier tests would be counted too.
  vi.mocked(sendGlobalEvent).mockClear()
  const choice = controller.choose(place('Pune'))
  answers[0]!(answer)
  await choice
  // Takes the third argument of each event. A failed check sends none, hence the empty list.
  expect(vi.mocked(sendGlobalEvent).mock.calls.map(([, , properties]) => properties?.error)).toEqual(errors)
})
