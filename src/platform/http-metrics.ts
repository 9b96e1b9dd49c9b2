import { maskPrivateValues } from '../core/crash-records'
import { tellProvider } from './providers'

/** How one request went: sizes in bytes, time in milliseconds. Without an answer there is no status. */
interface HttpMetric {
  address: string
  method: string
  requestSize: number
  duration: number
  status?: number
  contentType?: string
  responseSize?: number
}

/** `fetch` for the operator's services: he learns how quickly they answer out there. */
export async function measuredFetch(url: string, request: RequestInit): Promise<Response> {
  const start = performance.now()
  const stop = (answer?: Pick<HttpMetric, 'status' | 'contentType' | 'responseSize'>) =>
    tellProvider('performance', {
      address: maskPrivateValues(url.replace(/\?.*/s, '')),
      method: request.method ?? 'GET',
      requestSize: new Blob([String(request.body ?? '')]).size,
      duration: Math.round(performance.now() - start),
      ...answer,
    } satisfies HttpMetric)
  try {
    const response = await fetch(url, request)
    const { status, headers } = response
    const contentType = headers.get('content-type') ?? ''
    stop({ status, contentType, responseSize: Number(headers.get('content-length')) })
    return response
  } catch (error) {
    stop()
    throw error
  }
}
