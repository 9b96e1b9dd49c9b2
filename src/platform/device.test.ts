import { expect, it } from 'vitest'
import { describeDevice } from './device'

const android = (system: string) => `Mozilla/5.0 (Linux; ${system}) AppleWebKit/537.36 Chrome/130.0.0.0 Mobile`
const told = (model: string, platformVersion: string) => ({
  getHighEntropyValues: async () => ({ model, platformVersion }),
})

it.each([
  [android('Android 10; K'), told('Redmi 9A', '14.0.0'), { name: 'Redmi 9A', version: '34' }],
  [android('Android 9; SM-J600G Build/PPR1'), undefined, { name: 'SM-J600G', version: '28' }],
  [
    'Mozilla/5.0 (iPhone; CPU iPhone OS 17_4_1 like Mac OS X) Mobile/15E148',
    undefined,
    { name: 'iPhone', version: '17.4.1' },
  ],
  ['Mozilla/5.0 (X11; Linux x86_64) Chrome/130.0.0.0', told('', '6.1.0'), { name: '', version: '' }],
])('knows the phone behind %s', async (agent, data, device) => {
  expect(await describeDevice(agent, data)).toEqual(device)
})
