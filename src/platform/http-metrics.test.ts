import { afterEach, expect, it, vi } from 'vitest'
import { measuredFetch } from './http-metrics'
import { tellProvider } from './providers'

vi.mock('./providers', () => ({ tellProvider: vi.fn() }))

afterEach(() => vi.unstubAllGlobals())

it('tells of each request, answered or not, and names nobody', async () => {
  const headers = { 'content-type': 'application/json', 'content-length': '2' }
  vi.stubGlobal('fetch', vi.fn().mockResolvedValueOnce(new Response('{}', { headers })).mockRejectedValueOnce('lost'))
  await measuredFetch('/account/contact/exists/9876543210?lang=hi', { method: 'GET' })
  await expect(measuredFetch('/order/create', { method: 'POST', body: '₹' })).rejects.toBe('lost')
  const duration = expect.any(Number)
  expect(vi.mocked(tellProvider).mock.calls).toEqual([
    [
      'performance',
      {
        address: '/account/contact/exists/***',
        method: 'GET',
        requestSize: 0,
        duration,
        status: 200,
        contentType: 'application/json',
        responseSize: 2,
      },
    ],
    ['performance', { address: '/order/create', method: 'POST', requestSize: 3, duration }],
  ])
})
