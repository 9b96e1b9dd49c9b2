import { expect, it, vi } from 'vitest'
import { knowsKeys, rememberKeyed } from './keyed-services'

it('a full phone knows until its next start that a service knows keys', () => {
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('', 'QuotaExceededError')
  })
  rememberKeyed('APP')
  expect([knowsKeys('APP'), knowsKeys('GRAPHQL')]).toEqual([true, false])
})
