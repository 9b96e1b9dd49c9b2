import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { isOnline } from '../../core/connection'
import { shownMessage } from '../../core/messages'
import { LocationPickerController } from './location-picker-controller'
import { LogisticsCheck } from './logistics-check'

const place = (city: string) => ({
  district_id: city,
  city_name: { default_lang: city },
  state_name: { default_lang: 'Maharashtra' },
})
const reply = (data: unknown, message = '') =>
  new Response(JSON.stringify({ response_code: 80, ui_message: message, data }))

const server = vi.fn<(url: string) => Promise<Response>>()
const findPosition = vi.fn<Geolocation['getCurrentPosition']>()
const permission = { state: 'prompt' }

const atNashik = { coords: { latitude: 19.99, longitude: 73.78 } } as GeolocationPosition
const fails = (code: number) => (_: unknown, failed?: PositionErrorCallback | null) =>
  failed?.({ code } as GeolocationPositionError)

/** Holds back the next answer until it is given. */
function holdAnswer() {
  let give: (response: Response) => void
  server.mockReturnValueOnce(new Promise((resolve) => (give = resolve)))
  return (...names: string[]) => give(reply(names.map(place)))
}
const untilAsked = (times: number) => vi.waitFor(() => expect(server).toHaveBeenCalledTimes(times))

let picker: LocationPickerController
const shown = () => picker.places.value.value?.map(({ districtId }) => districtId)
const type = (text: string) => {
  picker.searchText.value = text
  picker.search(text)
}

beforeEach(() => {
  vi.stubGlobal('fetch', server)
  vi.stubGlobal('isSecureContext', true)
  vi.stubGlobal('navigator', {
    geolocation: { getCurrentPosition: findPosition },
    permissions: { query: async () => permission },
  })
  findPosition.mockReset().mockImplementation((found) => found(atNashik))
  server.mockReset().mockImplementation(async () => reply([place('Pune')]))
  permission.state = 'prompt'
  isOnline.value = true
  picker = new LocationPickerController({ screen: 'profile' })
})
afterEach(() => vi.unstubAllGlobals())

test('only the latest search counts, and a position that is found late changes nothing', async () => {
  let givePosition = () => {}
  findPosition.mockImplementation((found) => {
    givePosition = () => found(atNashik)
  })
  const nearby = picker.places.getNearbyLocation()
  const [answerFirst, answerSecond] = [holdAnswer(), holdAnswer()]
  type('pu')
  type('pun')
  await untilAsked(1)
  type('pune')
  await untilAsked(2)
  answerSecond('Pune')
  await vi.waitFor(() => expect(shown()).toEqual(['Pune']))
  answerFirst('Punjab')
  server.mockResolvedValueOnce(reply([place('Nashik')]))
  givePosition()
  await nearby
  expect(shown()).toEqual(['Pune'])
  expect([picker.places.isNearby.value, picker.places.isLoading.value, picker.type]).toEqual([false, false, 'manual'])
})

test.each([
  ['no signal', fails(2), 'prompt', 'failed', undefined],
  ['no signal in time', fails(3), 'prompt', 'failed', undefined],
  ['a question waved away', fails(1), 'prompt', undefined, 'denied'],
  ['a permission refused for good', fails(1), 'denied', undefined, 'deniedForGood'],
])('%s ends the waiting, and can be tried again', async (_, fail, state, reason, refusal) => {
  const refused = vi.fn()
  picker.places.positionRefused.listen(refused)
  findPosition.mockImplementationOnce(fail)
  permission.state = state
  await picker.places.getNearbyLocation()
  expect([picker.places.isLoading.value, picker.places.failure.value?.reason]).toEqual([false, reason])
  expect(refused.mock.calls).toEqual(refusal ? [[refusal]] : [])
  await picker.places.retry()
  expect(server.mock.lastCall?.[0]).toContain('/v2/account/auto-detect/cities?lat=19.99&long=73.78')
  expect([shown(), picker.type]).toEqual([['Pune'], 'auto'])
})

test('an edit takes the choice back, also without a connection, and the search is made up for', async () => {
  await picker.places.getNearbyLocation()
  picker.setLocation(picker.places.value.value![0]!)
  expect(picker.searchText.value).toBe('Pune, Maharashtra')
  isOnline.value = false
  type('Latur')
  expect(picker.selectedLocation.value).toBeUndefined()
  expect(shownMessage.value?.text).toBe('Please check your internet connection')
  await vi.waitFor(() => expect(picker.places.isLoading.value).toBe(false))
  expect([shown(), picker.places.isNearby.value]).toEqual([['Pune'], true])
  isOnline.value = true
  server.mockResolvedValueOnce(reply([place('Latur')]))
  await picker.places.retry()
  expect(shown()).toEqual(['Latur'])
})

test('trucks: the answer for an earlier place is dropped, a refusal says why', async () => {
  const check = new LogisticsCheck()
  const answers: ((response: Response) => void)[] = []
  server.mockImplementation(() => new Promise((resolve) => answers.push(resolve)))
  const earlier = check.validateLogistics({ source_location_id: '101' })
  const later = check.validateLogistics({ source_location_id: '140' })
  await untilAsked(2)
  answers[0]!(reply({ logistic_allowed: true }))
  await earlier
  expect([check.value.value, check.isLoading.value]).toEqual([undefined, true])
  answers[1]!(reply({ logistic_allowed: false }, 'No trucks there'))
  await later
  expect(check.value.value).toEqual({ isAllowed: false, message: 'No trucks there' })
  expect(check.isLoading.value).toBe(false)
})
