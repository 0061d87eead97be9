import axios, {
  type AxiosInstance,
  type AxiosResponse,
  type InternalAxiosRequestConfig,
  isAxiosError,
  isCancel,
} from 'axios'
import { readApiError } from '@/utils/apiErrors'
import { bareApiPath, IDEMPOTENCY_HEADER, requestBearerToken, requestHeader } from '../http/requests'
import { quarantineForRevokedLink } from './endedSessions'
import { identityFromToken } from './identity'
import { offlineId } from './idMap'
import { refreshQueueCounts } from './quarantine'
import { type CachedRead, readCachedRead, storeCachedRead } from './readCache'
import { isCacheableRead, isQueueableWrite } from './requestRules'
import { sendSoon } from './sync'
import { enqueueWrite } from './writeQueue'

declare module 'axios' {
  interface AxiosResponse {
    /** The answer is an earlier one: the server couldn't be reached. */
    fromCache?: boolean
    /** The write was accepted here and will be sent later. */
    queuedOffline?: boolean
  }
}

type Request = InternalAxiosRequestConfig

const methodOf = ({ method = 'get' }: Request) => method.toUpperCase()
/** Relative to the API, with its query as the HTTP client writes it. */
const addressOf = ({ url, params }: Request) => axios.getUri({ url, params })
const isRead = (request: Request) => isCacheableRead(methodOf(request), bareApiPath(request.url))
const isWrite = (request: Request) => isQueueableWrite(methodOf(request), bareApiPath(request.url))
/** Work for another business never touches this one's store. */
const isForeign = (request: Request) => requestHeader(request, 'X-Tenant-Id') !== null

const asCachedRead = (request: Request): CachedRead => ({
  address: addressOf(request),
  branchId: requestHeader(request, 'X-Branch-Id'),
  owner: identityFromToken(requestBearerToken(request)),
})

async function answerOffline(failure: unknown): Promise<AxiosResponse | undefined> {
  if (!isAxiosError(failure) || isCancel(failure) || !failure.config) return
  const { config: request, response } = failure
  if (response) {
    const isRevoked = response.status === 401 && readApiError(failure).code === 'TENANT_LINK_REVOKED'
    if (isRevoked) await quarantineForRevokedLink(requestBearerToken(request))
    return
  }
  if (isForeign(request)) return
  if (isRead(request)) return answerFromCache(request)
  if (isWrite(request)) return acceptWrite(request)
}

async function answerFromCache(request: Request): Promise<AxiosResponse | undefined> {
  const cached = await readCachedRead(asCachedRead(request))
  if (!cached) return
  const { data } = cached
  return { status: 200, statusText: 'OK (offline cache)', headers: {}, config: request, data, fromCache: true }
}

function parseBody(data: unknown): unknown {
  try {
    return typeof data === 'string' ? JSON.parse(data) : data
  } catch {
    return data
  }
}

/** Keeps a write until the server is back. Whatever can't be kept for certain stays a failed request. */
async function acceptWrite(request: Request): Promise<AxiosResponse | undefined> {
  const idempotencyKey = requestHeader(request, IDEMPOTENCY_HEADER)
  const branchId = requestHeader(request, 'X-Branch-Id')
  const owner = identityFromToken(requestBearerToken(request))
  if (!owner || !idempotencyKey) return
  try {
    await enqueueWrite({
      idempotencyKey,
      owner,
      method: methodOf(request),
      url: addressOf(request),
      body: parseBody(request.data),
      headers: branchId ? { 'X-Branch-Id': branchId } : {},
    })
  } catch (error) {
    console.error('[offline] İşlem kuyruğa yazılamadı:', error)
    return
  }
  await refreshQueueCounts()
  sendSoon()
  const id = offlineId(idempotencyKey)
  return {
    status: 202,
    statusText: 'Accepted (offline queue)',
    headers: {},
    config: request,
    data: {
      success: true,
      queuedOffline: true,
      idempotencyKey,
      ...(methodOf(request) === 'POST' && { id, stockDocumentId: id }),
    },
    queuedOffline: true,
  }
}

/** Answers reads and accepts writes when the server gives no answer at all. */
export function installOfflineInterceptors(client: AxiosInstance) {
  client.interceptors.request.use(request => {
    // Already the first try needs it: its answer may get lost after the server has carried it out.
    if (isWrite(request) && !requestHeader(request, IDEMPOTENCY_HEADER)) {
      request.headers.set(IDEMPOTENCY_HEADER, crypto.randomUUID())
    }
    return request
  })
  client.interceptors.response.use(
    response => {
      const { config: request, data, fromCache } = response
      if (!fromCache && isRead(request) && !isForeign(request)) storeCachedRead(asCachedRead(request), data)
      return response
    },
    async failure => {
      const answer = await answerOffline(failure)
      if (answer) return answer
      throw failure
    },
  )
}
