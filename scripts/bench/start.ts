import { type Figure, type Phone, slowDown } from './phone'

const megabyte = 1_048_576

/** Until the first paint, and what has been spent by the time the page after the splash stands. */
export async function measureStart(phone: Phone): Promise<Figure[]> {
  const { page, tools, origin } = phone
  let bytes = 0
  await slowDown(phone)
  await tools.send('Performance.enable')
  tools.on('Network.loadingFinished', ({ encodedDataLength }) => {
    bytes += encodedDataLength
  })
  await page.goto(origin)
  await page.locator('#splash').waitFor({ state: 'detached' })
  const bytesUpToPage = bytes
  const { metrics } = await tools.send('Performance.getMetrics')
  const metric = (name: string) => metrics.find((one) => one.name === name)?.value ?? Number.NaN
  const painted = await page.evaluate<number>(`performance.getEntriesByName('first-contentful-paint')[0].startTime`)
  return [
    ['First paint', painted, 'ms'],
    ['Travelled up to the page after the splash', bytesUpToPage / 1024, 'KB', 100],
    ['Script time up to there', metric('ScriptDuration') * 1000, 'ms'],
    ['Script memory there', metric('JSHeapUsedSize') / megabyte, 'MB'],
  ]
}
