import { expect, it, vi } from 'vitest'
import { AppPreferences } from '../core/app-preferences'
import { recordError } from '../core/crash-records'
import { logOutUser } from '../core/session'
import { nameTraderInCrashReports, startCrashReporter } from './crash-reporter'

const told = vi.hoisted(() => [] as { kind: string; key?: string; text: string }[])
vi.mock('./providers', () => ({ tellProvider: (_: string, body: never) => told.push(body) }))

it('records what nobody caught, without private numbers, and forgets the trader at logout', async () => {
  startCrashReporter()
  Object.assign(AppPreferences, { userId: '42', userName: 'Ramesh', mobileNumber: '9876543210' })
  nameTraderInCrashReports()
  window.dispatchEvent(new ErrorEvent('error', { error: new Error('No account 50100123456789') }))
  expect(told.at(-1)).toMatchObject({ kind: 'error', text: expect.stringMatching(/^Error: No account \*\*\*/) })

  const latest = () => Object.fromEntries(told.flatMap(({ key, text }) => (key ? [[key, text]] : [])))
  expect(latest()).toEqual({ userId: '42', userName: 'Ramesh', mobile: '9876543210' })
  logOutUser()
  recordError('The next one')
  expect(latest()).toEqual({ userId: '', userName: '', mobile: '' })
})
