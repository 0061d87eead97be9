import axios, { AxiosError, type AxiosResponse, CanceledError, type InternalAxiosRequestConfig } from 'axios'
import { isRecord, isWebPage } from '@/utils/foreignData'
import { API_BASE_URL, getApiBaseUrl } from '../connection'
import { identityFromToken, sameIdentity } from '../offline/identity'
import { installOfflineInterceptors } from '../offline/interceptors'
import { isPaymentOrOrder } from '../offline/requestRules'
import { isOnline } from '../offline/status'
import { useAuthStore } from '../session'
import { apiErrorInterceptor, isForFormerUser } from './errors'
import { bareApiPath, type Sender } from './requests'
import { resolveScopedTenantId } from './scope'

/** The HTTP client for all requests of screens. */
export const apiClient = axios.create({
  baseURL: API_BASE_URL,
  headers: { 'Content-Type': 'application/json' },
})

const LONGEST_ANSWER_MS = 60_000
/** For reads while the server is known to be away: a form that waits for one stays locked until then. */
const LONGEST_READ_IN_OUTAGE_MS = 15_000
/** For requests that take minutes on a healthy server. */
export const LONG_WORK_MS = 10 * LONGEST_ANSWER_MS

/** Uploads and downloads have no limit: their duration depends on the size of the file. */
function limitTime(request: InternalAxiosRequestConfig) {
  const { method, url, data, responseType } = request
  if (data instanceof FormData || responseType === 'blob') return request
  const isRead = method === 'get'
  const isReport = isRead && /reports?(\/|$)/.test(bareApiPath(url))
  const usual = isRead && !isOnline() ? LONGEST_READ_IN_OUTAGE_MS : LONGEST_ANSWER_MS
  request.timeout ||= isReport ? LONG_WORK_MS : usual
  return request
}

/** A web page in place of the server's answer, or of a file, counts as no answer. */
function refuseWebPage(answer: AxiosResponse) {
  const { data, config, request } = answer
  const isRefused = data instanceof Blob ? !config.mayBeWebPage && data.type.startsWith('text/html') : isWebPage(data)
  if (!isRefused) return answer
  throw new AxiosError('A web page answered', AxiosError.ERR_NETWORK, config, request)
}

function unsetNulls(value: unknown) {
  if (Array.isArray(value)) value.forEach(unsetNulls)
  // `Object.entries` would take several times as long for 10,000 products.
  else if (isRecord(value))
    for (const name in value) {
      if (value[name] === null) value[name] = undefined
      else unsetNulls(value[name])
    }
}

/**
 * Sets each field that is null to undefined: a default value then covers both. The field itself stays, so that merging
 * the record still removes the old value, and `in` still tells whether the server knows the field.
 */
function readNullAsLeftOut(answer: AxiosResponse) {
  unsetNulls(answer.data)
  return answer
}

/**
 * Cancels a request whose answer comes after another user or business has taken over. Otherwise its caller would show
 * the answer to the new user, and send the next step as that user.
 */
function cancelForFormerUser(request: InternalAxiosRequestConfig | undefined) {
  if (!request || !isForFormerUser(request)) return
  request.senderLeft = true
  throw new CanceledError('Another user has signed in since', request)
}

apiClient.interceptors.request.use(limitTime)
apiClient.interceptors.response.use(refuseWebPage)
apiClient.interceptors.response.use(readNullAsLeftOut)
apiClient.interceptors.response.use(undefined, apiErrorInterceptor(apiClient))
// Added after the error interceptor, which reports refusals. Requests without an answer may be answered or queued here.
installOfflineInterceptors(apiClient)
// Added last: the offline store would replace a cancelled answer.
apiClient.interceptors.response.use(
  answer => {
    cancelForFormerUser(answer.config)
    return answer
  },
  failure => {
    cancelForFormerUser(failure.config)
    throw failure
  },
)

/** The last session that sent anything. */
let lastSender: Sender | undefined

export function currentSender(): Sender {
  const { token, activeBranchId } = useAuthStore.getState()
  return { token, activeBranchId }
}

/**
 * Returns the session for which a request is sent. The later requests of a payment belong to the user who began it,
 * even if the first one has ended the session.
 */
function senderOf({ method = 'get', url, sender }: InternalAxiosRequestConfig) {
  const { token, activeBranchId } = currentSender()
  if (token) lastSender = { token, activeBranchId }
  if (sender) {
    // The same user's token may have been renewed since: the current one is sent.
    const isSignedIn = sameIdentity(identityFromToken(sender.token), identityFromToken(token))
    return isSignedIn ? { ...sender, token } : sender
  }
  const isLate = !token && isPaymentOrOrder(method.toUpperCase(), bareApiPath(url))
  return (isLate && lastSender) || { token, activeBranchId }
}

// The interceptor added last runs first: a request that has to wait is still sent for the user who made it.
apiClient.interceptors.request.use(request => {
  const { token, activeBranchId } = senderOf(request)
  request.baseURL = getApiBaseUrl()
  if (token) request.headers.set('Authorization', `Bearer ${token}`)
  request.headers.set('X-Client-Platform', window.desktopBridge ? 'desktop' : 'web')
  if (activeBranchId) request.headers.set('X-Branch-Id', activeBranchId)
  const scopedTenantId = resolveScopedTenantId(request.url)
  if (scopedTenantId && !request.headers.get('X-Tenant-Id')) request.headers.set('X-Tenant-Id', scopedTenantId)
  return request
})
