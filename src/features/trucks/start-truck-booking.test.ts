/*
 * Checks where a trader is led by startTruckBooking, depending on his entry point, his earlier
 * bookings and what he does while the configuration is loading. The configuration request,
 * analytics, the intents and the call sheet are mocked, whereas the page stack, the loader and the
 * parsing of the configuration are real. The intents therefore open no pages, and tests see only
 * whether and with what they were called.
 */
import { h } from 'preact'
import { beforeEach, expect, test, vi } from 'vitest'
import { besideConfigResult } from '../../backend/graphql-client'
import { takeOverTruckConfig } from '../../backend/trucks/truck-config'
import { after } from '../../core/after'
import { AppPreferences } from '../../core/app-preferences'
import { backHolds } from '../../core/back-hold'
import { shownMessage } from '../../core/messages'
import { done } from '../../core/outcome'
import { pageStack } from '../../navigation/page-stack'
import { newTruckIntent, type TruckStart, truckIntroIntent, truckListIntent } from '../../navigation/truck-intents'
import { switchLanguage } from '../../texts/localization'
import { openManagedClientCallSheet } from '../../ui/overlays/call-sheets/managed-client-call-sheet'
import { startTruckBooking } from './start-truck-booking'

vi.mock('../../backend/graphql-client')
vi.mock('../../platform/analytics')
vi.mock('../../navigation/truck-intents')
vi.mock('../../ui/overlays/call-sheets/managed-client-call-sheet')

/**
 * Without an argument the count is undefined, which stands for a back end that says nothing of
 * earlier bookings.
 */
const answer = (past_booking_count?: number) =>
  done(takeOverTruckConfig({ getLogisticConfig: { past_booking_count, show_logistic_card: true } }))

beforeEach(async () => {
  // Clears the recorded calls, on which the counts below depend. Implementations stay, so each
  // test sets its own answer.
  vi.clearAllMocks()
  await switchLanguage('en')
})

/**
 * Counts by kind of client. New and managed share the 0 and differ in the isManagedClient flag
 * that the test sets.
 */
const earlier = { new: 0, managed: 0, known: 3, untold: undefined }

test.each<[TruckStart, keyof typeof earlier, (...given: never[]) => unknown, opener?: string]>([
  ['rates', 'new', newTruckIntent, 'Mandi Rates'],
  ['rates', 'known', truckListIntent, 'Mandi Rates'],
  ['rates', 'managed', openManagedClientCallSheet],
  ['logistics_booking', 'new', truckIntroIntent, 'deeplink'],
  ['logistics_booking', 'known', truckListIntent, 'deeplink'],
  ['logistics_booking', 'managed', openManagedClientCallSheet],
  ['logistics_booking', 'untold', truckListIntent, 'deeplink'],
  ['logistics_booking_app_link', 'new', newTruckIntent, 'Mandi Rates'],
])('from %s a %s client gets to the right place', async (start, who, place, opener) => {
  // Known and untold clients are marked as managed too, which proves that the call sheet is
  // reserved for a count of 0.
  AppPreferences.isManagedClient = who !== 'new'
  vi.mocked(besideConfigResult).mockResolvedValue(answer(earlier[who]))
  await startTruckBooking(start)
  expect(place).toHaveBeenCalledOnce()
  // Rows without an opener expect undefined, as the call sheet is opened without arguments.
  expect(vi.mocked(place).mock.lastCall?.[0]).toBe(opener)
})

test('without the configuration he reads why, and nothing stays over the screen', async () => {
  vi.mocked(besideConfigResult).mockResolvedValue({ status: 'offline' })
  await startTruckBooking('rates')
  expect(shownMessage.value?.text).toBe('Please check your internet connection')
  // The page stack is shared between tests. Those before this one put no page of their own on it,
  // so an empty list means that the loader has gone.
  expect(pageStack.pages.value).toEqual([])
})

test('what comes after he was let go opens nothing', async () => {
  // Has to come before the answer is set up, so that its 25 seconds run on the fake clock.
  vi.useFakeTimers()
  vi.mocked(besideConfigResult).mockReturnValue(after(25_000).then(() => answer(3)))
  void startTruckBooking('rates')
  // At 20 seconds the wait is given up, with the answer still 5 seconds away. The next 10 seconds
  // reach 30 in all, past its arrival, and still no list may open.
  await vi.advanceTimersByTimeAsync(20_000)
  expect([backHolds.value, shownMessage.value?.text]).toEqual([0, 'This is taking too long. Please try again.'])
  await vi.advanceTimersByTimeAsync(10_000)
  expect(truckListIntent).not.toHaveBeenCalled()
  vi.useRealTimers()
})

test.each([true, false])(
  'his trucks open at once where a question was open at his tap, and stays so: %s',
  async (stays) => {
    vi.mocked(besideConfigResult).mockImplementation(() => after(1).then(() => answer(3)))
    pageStack.openAlone(h('p', {}))
    // Opened before the start, unlike the page in the next test, so it belongs to the place that
    // is marked and needn't close first.
    const question = pageStack.open(h('p', {}), { kind: 'dialog' })
    void startTruckBooking('logistics_booking')
    if (!stays) question.close()
    await vi.waitFor(() => expect(truckListIntent).toHaveBeenCalledOnce())
  },
)

test('his trucks open where he has asked for them, and not over what he has begun meanwhile', async () => {
  for (const isLeft of [false, true]) {
    vi.mocked(truckListIntent).mockClear()
    const rates = pageStack.openAlone(h('p', {}))
    let arrive = () => {}
    vi.mocked(besideConfigResult).mockReturnValue(
      new Promise((resolve) => {
        // The promise runs its executor at once, so arrive is already the real resolver when it is
        // called below.
        arrive = () => resolve(answer(3))
      }),
    )
    const end = startTruckBooking('rates')
    const order = pageStack.open(h('p', {}))
    arrive()
    // Gives a list that opened too early the time to show up before the next line denies it.
    await after(50)
    expect(truckListIntent).not.toHaveBeenCalled()
    // With the page he started from gone, there is nothing to come back to: the start ends without
    // opening the list. If it stays, closing the order brings him back and the list opens once.
    if (isLeft) rates.close()
    order.close()
    await end
    expect(truckListIntent).toHaveBeenCalledTimes(isLeft ? 0 : 1)
  }
})
