/*
 * Runs two cases, an identity service that cannot be used and one whose request fails, each first
 * with a page already left and then with one still there. The number page may open only the second
 * time.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { openLogin } from '../../navigation/start-intents'
import { type CallerAnswer, CallerIdentity } from '../../platform/caller-identity'
import { IntroController } from './intro-controller'

vi.mock('../../navigation/start-intents')
vi.mock('../../platform/caller-identity', () => ({ CallerIdentity: { isUsable: vi.fn(), requestProfile: vi.fn() } }))

beforeEach(() => vi.clearAllMocks())

test.each<[what: string, isUsable: boolean, answer: CallerAnswer]>([
  ['nobody can say whose phone it is', false, { kind: 'dismissed' }],
  ['that has failed', true, { kind: 'failure' }],
])('where %s he types his number, unless he has gone elsewhere meanwhile', async (_, isUsable, answer) => {
  // With false the controller opens the login without a request, so the answer set below plays no
  // part in that case.
  vi.mocked(CallerIdentity.isUsable).mockResolvedValue(isUsable)
  vi.mocked(CallerIdentity.requestProfile).mockResolvedValue(answer)
  await new IntroController(() => false).decideLoginMethod()
  expect(openLogin).not.toHaveBeenCalled()
  await new IntroController(() => true).decideLoginMethod()
  expect(openLogin).toHaveBeenCalledTimes(1)
})
