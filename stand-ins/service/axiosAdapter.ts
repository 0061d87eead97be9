import axios, { type AxiosAdapter, AxiosError } from 'axios'
import type { Service } from './service'

/** `fetch`, answered by the service in this process. */
export const serviceFetch =
  (service: Service): typeof fetch =>
  (input, init) => {
    const request = new Request(input, init)
    const aborted = new Promise<never>((_, reject) => {
      const abort = () => reject(request.signal.reason)
      if (request.signal.aborted) abort()
      else request.signal.addEventListener('abort', abort)
    })
    return Promise.race([aborted, service.handle(request)])
  }

/** Connects an axios client to the service without a socket: `axios.create({ adapter: serviceAdapter(service) })`. */
export function serviceAdapter(service: Service): AxiosAdapter {
  // Created once: axios keeps an adapter for good for each `fetch` that it gets.
  const viaFetch = axios.getAdapter('fetch', { env: { fetch: serviceFetch(service) } })
  return async config => {
    try {
      return await viaFetch(config)
    } catch (error) {
      // In a page, axios reports a time-out as ECONNABORTED, but its fetch adapter as ETIMEDOUT.
      if (error instanceof AxiosError && error.code === AxiosError.ETIMEDOUT) error.code = AxiosError.ECONNABORTED
      throw error
    }
  }
}
