import { beforeEach, expect, test, vi } from 'vitest'
import { besideConfigResult } from '../../backend/graphql-client'
import { takeOverTruckConfig } from '../../backend/trucks/truck-config'
import { AppPreferences } from '../../core/app-preferences'
import { done, type Outcome } from '../../core/outcome'
import { CommodityRatesController } from './commodity-rates-controller'

vi.mock('../../backend/graphql-client')
vi.mock('../../backend/rest-client/mandi-rates')

const banners = [{ type: 9 }, { type: 10 }]

beforeEach(() => {
  AppPreferences.userRole = 'la'
  AppPreferences.mandiRateBannersConfig = JSON.stringify({ la_banners: banners, ca_banners: [] })
})

test.each([
  [false, true],
  [true, false],
])('the banner for trucks was there: %s; once their configuration has come, it is: %s', async (before, isShown) => {
  AppPreferences.logisticCardEnabled = before
  let answer = (_: Outcome<unknown>) => {}
  vi.mocked(besideConfigResult).mockReturnValue(new Promise((resolve) => (answer = resolve as typeof answer)))
  const controller = new CommodityRatesController()
  const hasTruck = () => controller.banners.value.some(({ type }) => type === 'LOGISTIC')
  void controller.load()
  expect(hasTruck()).toBe(before)
  answer(done(takeOverTruckConfig({ getLogisticConfig: { show_logistic_card: isShown } })))
  await vi.waitFor(() => expect(hasTruck()).toBe(isShown))
  expect(AppPreferences.logisticCardEnabled).toBe(isShown)
})

test('a buyer sees none of the banners for suppliers', () => {
  AppPreferences.userRole = 'ca'
  expect(new CommodityRatesController().banners.value).toEqual([])
})
