import {
  type AxiosError,
  type AxiosInstance,
  type AxiosResponse,
  type InternalAxiosRequestConfig,
  isAxiosError,
  isCancel,
} from 'axios'
import toast from 'react-hot-toast'
import { apiErrorToastId, parseBlobErrorBody, readApiError, UNREACHABLE_TEXT } from '@/utils/apiErrors'
import { clockFault } from '@/utils/build'
import { createListeners } from '@/utils/listeners'
import { isCallCenterRateLimit, startRateLimitBackoff } from '@/utils/polling'
import { currentIdentity, identityFromToken, sameIdentity } from '../offline/identity'
import { isPaymentOrOrder } from '../offline/requestRules'
import { isOnline } from '../offline/status'
import { useAuthStore } from '../session'
import { refreshAccessTokenOnce } from './accessToken'
import { rateLimitMessage } from './rateLimit'
import { bareApiPath, requestBearerToken } from './requests'
import {
  endLinkedSession,
  isLegacySwitchRevoked,
  isLinkRevokedFlowActive,
  signOutWithNotice,
  startLinkRevokedFlow,
} from './sessionEnd'

/**
 * The first interceptor for failed requests. It renews the session where that helps, ends it where the server has
 * withdrawn it, and tells the user, once for equal failures. Unless a second try succeeds, the failure goes on to the
 * caller.
 */
export const apiErrorInterceptor =
  (client: AxiosInstance) =>
  async (error: unknown): Promise<AxiosResponse> => {
    if (isCancel(error)) throw error
    const failure = await parseBlobErrorBody(error)
    if (!isAxiosError(failure) || !failure.config || isForFormerUser(failure.config)) throw failure
    if (await isWorthSendingAgain(failure)) return client.request(failure.config)
    throw failure
  }

async function isWorthSendingAgain(failure: AxiosError): Promise<boolean> {
  const status = failure.response?.status
  if (status === 401) {
    const isRenewed = await renewSession(failure)
    if (failure.config) failure.config.senderLeft = !isSentByCurrentUser(requestBearerToken(failure.config))
    return isRenewed
  }
  if (status === 403) handleForbidden(failure)
  else if (status === 429) slowDown(failure)
  else report(failure)
  return false
}

/** Also true without a token: such a request belongs to no user. */
export const isSentByCurrentUser = (sent: string | null) =>
  !sent || sameIdentity(identityFromToken(sent), currentIdentity())

/** Payments, orders and requests that name their `sender` count on after their user has left. */
export const isFollowedUp = ({ method = 'get', url, sender }: InternalAxiosRequestConfig) =>
  sender !== undefined || isPaymentOrOrder(method.toUpperCase(), bareApiPath(url))

/** Whether another user or business has taken over since the request was sent. False if it is followed up all the same. */
export function isForFormerUser(request: InternalAxiosRequestConfig) {
  if (isFollowedUp(request)) return false
  return currentIdentity() !== null && !isSentByCurrentUser(requestBearerToken(request))
}

async function renewSession(failure: AxiosError): Promise<boolean> {
  const { config: request } = failure
  const { token: current, isAuthenticated } = useAuthStore.getState()
  // Wrong credentials are no expired session.
  if (!request || bareApiPath(request.url) === '/auth/login') return false
  const sent = requestBearerToken(request)
  if (!sent && !isAuthenticated) {
    // After a sign-out, the closing screen fetches its emptied queries once more. That isn't worth a toast.
    if (request.method !== 'get') report(failure)
    return false
  }
  if (sent && sent !== current) {
    // The session got a new token while the request was under way. The request is sent again with it, unless it now
    // belongs to another user or business.
    if (request._bearerRetry || !isSentByCurrentUser(sent)) return false
    request._bearerRetry = true
    return true
  }
  if (readApiError(failure).code === 'TENANT_LINK_REVOKED') {
    startLinkRevokedFlow()
    return false
  }
  if (request._retry) {
    report(failure)
    return false
  }
  request._retry = true
  const outcome = await refreshAccessTokenOnce()
  if (outcome.kind === 'renewed') return isSentByCurrentUser(sent)
  if (outcome.kind === 'linkRevoked') startLinkRevokedFlow()
  if (outcome.kind === 'unreachable') {
    request.awaitsRenewal = true
    toastFailure(failure, 'api-error-network-', UNREACHABLE_TEXT)
  }
  // If many requests are refused together, only the first one signs out.
  if (outcome.kind === 'refused' && useAuthStore.getState().token === sent && !isLinkRevokedFlowActive()) {
    signOutWithNotice('session-expired', 'Oturum süreniz sona erdi. Lütfen tekrar giriş yapın.')
  }
  return false
}

const refusals = createListeners<AxiosError>('[http] bir dinleyici başarısız oldu:')

/** A 403 is often the first sign that the user's rights have changed. */
export const onForbidden = refusals.add

function handleForbidden(failure: AxiosError) {
  refusals.call(failure)
  const { config: request } = failure
  const { text, code } = readApiError(failure)
  const sentToken = request ? requestBearerToken(request) : null
  if (code === 'MODULE_ACCESS_DENIED') {
    toastFailure(failure, undefined, text ?? 'Bu modüle erişim yetkiniz bulunmamaktadır.')
  } else if (isLegacySwitchRevoked(code, request?.url, sentToken)) {
    endLinkedSession()
  } else if (code === 'CALL_CENTER_AGENT_DISABLED') {
    signOutWithNotice('call-center-agent-disabled', 'Çağrı merkezi hesabınız devre dışı bırakılmış.')
  } else if (code === 'CALL_CENTER_FORBIDDEN') {
    console.error(
      '[CallCenter] Temsilci rolünde izin verilmeyen uca istek atıldı (programlama hatası):',
      request?.method?.toUpperCase(),
      request?.url,
    )
  } else {
    report(failure)
  }
}

function slowDown(failure: AxiosError) {
  if (isCallCenterRateLimit(429, failure.response?.data)) return
  startRateLimitBackoff()
  const retryAfter = failure.response?.headers['retry-after'] ?? readApiError(failure).body?.retryAfterSeconds
  toastFailure(failure, 'rate-limited', rateLimitMessage(retryAfter))
}

function report(failure: AxiosError) {
  // Without an answer, the offline layer may still answer or queue the request. Screens report conflicts in their own
  // words.
  if (!failure.response || failure.response.status === 409) return
  toastFailure(failure, apiErrorToastId(failure), readApiError(failure).text ?? 'İşlem sırasında bir hata oluştu.')
}

/** For requests that the offline layer could neither answer nor queue. */
export function reportUnreachable(failure: AxiosError) {
  if (failure.config && isForFormerUser(failure.config)) return
  // Screens keep polling while the server is away, and the user already knows about the outage.
  if (failure.config?.method === 'get' && !isOnline()) return
  toastFailure(failure, apiErrorToastId(failure), clockFault() ?? UNREACHABLE_TEXT)
}

function toastFailure({ config }: AxiosError, id: string | undefined, text: string) {
  if (!config?.skipGlobalErrorToast) toast.error(text, { id })
}
