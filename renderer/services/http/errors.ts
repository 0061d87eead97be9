import { type AxiosError, type AxiosInstance, type AxiosResponse, isAxiosError, isCancel } from 'axios'
import toast from 'react-hot-toast'
import { isCallCenterRateLimit, startRateLimitBackoff } from '@/utils/polling'
import { useAuthStore } from '../session'
import { refreshAccessTokenOnce } from './accessToken'
import { errorBody } from './failures'
import { rateLimitMessage } from './rateLimit'
import { bareApiPath, requestBearerToken } from './requests'
import {
  endLinkedSession,
  isLegacySwitchRevoked,
  isLinkRevokedFlowActive,
  signOutWithNotice,
  startLinkRevokedFlow,
} from './sessionEnd'
import { sameTokenTenant } from './tokens'

/** The split-bill screens explain these themselves. */
export const SPLIT_BILL_ERROR_CODES: ReadonlySet<string> = new Set([
  'LINES_ASSIGNED',
  'AMOUNT_MISMATCH',
  'GUEST_NO_ACCOUNT',
  'CUSTOMER_MISMATCH',
  'LINE_OTHER_PARTICIPANT',
  'NOTHING_TO_SETTLE',
  'PARTICIPANT_NOT_FOUND',
  'PARTICIPANT_TABLE_MISMATCH',
])

/**
 * The first to see a failed request: renews the session where that helps, ends it where the server has withdrawn it, and
 * tells the user, once for equal failures. Unless a second try succeeds, the failure goes on to the caller.
 */
export const apiErrorInterceptor =
  (client: AxiosInstance) =>
  async (failure: unknown): Promise<AxiosResponse> => {
    if (!isAxiosError(failure) || isCancel(failure)) throw failure
    await readErrorFile(failure)
    if (failure.config && (await isWorthSendingAgain(failure))) return client.request(failure.config)
    throw failure
  }

/** A failed download's error arrives as a file. */
async function readErrorFile({ response }: AxiosError) {
  if (!(response?.data instanceof Blob) || !/^$|json|^text\//.test(response.data.type)) return
  try {
    response.data = JSON.parse(await response.data.text())
  } catch {
    // It stays a file: nothing in it was meant for the user.
  }
}

async function isWorthSendingAgain(failure: AxiosError): Promise<boolean> {
  const status = failure.response?.status
  if (status === 401) return renewSession(failure)
  if (status === 403) handleForbidden(failure)
  else if (status === 429) slowDown(failure)
  else report(failure)
  return false
}

async function renewSession(failure: AxiosError): Promise<boolean> {
  const { config: request } = failure
  const { token: current, isAuthenticated } = useAuthStore.getState()
  // Wrong credentials are no expired session.
  if (!request || bareApiPath(request.url) === '/auth/login') return false
  const sent = requestBearerToken(request)
  if (!sent && !isAuthenticated) {
    report(failure)
    return false
  }
  if (sent && sent !== current) {
    // The session went on while the request was under way. It may follow, but not into another business.
    if (!current || request._bearerRetry || !sameTokenTenant(sent, current)) return false
    request._bearerRetry = true
    return true
  }
  if (errorBody(failure).errorCode === 'TENANT_LINK_REVOKED') {
    startLinkRevokedFlow()
    return false
  }
  if (request._retry) {
    report(failure)
    return false
  }
  request._retry = true
  const outcome = await refreshAccessTokenOnce()
  if (outcome.kind === 'renewed') return !sent || sameTokenTenant(sent, outcome.token)
  if (outcome.kind === 'linkRevoked') startLinkRevokedFlow()
  if (outcome.kind === 'unreachable') tell(failure, 'api-error-network-', UNREACHABLE)
  // Of many requests refused together the first one signs out.
  if (outcome.kind === 'refused' && useAuthStore.getState().token === sent && !isLinkRevokedFlowActive()) {
    signOutWithNotice('session-expired', 'Oturum süreniz sona erdi. Lütfen tekrar giriş yapın.')
  }
  return false
}

function handleForbidden(failure: AxiosError) {
  const { config: request } = failure
  const { error, errorCode } = errorBody(failure)
  const sentToken = request ? requestBearerToken(request) : null
  if (errorCode === 'MODULE_ACCESS_DENIED') {
    tell(failure, undefined, error || 'Bu modüle erişim yetkiniz bulunmamaktadır.')
  } else if (isLegacySwitchRevoked(errorCode, request?.url, sentToken)) {
    endLinkedSession()
  } else if (errorCode === 'CALL_CENTER_AGENT_DISABLED') {
    signOutWithNotice('call-center-agent-disabled', 'Çağrı merkezi hesabınız devre dışı bırakılmış.')
  } else if (errorCode === 'CALL_CENTER_FORBIDDEN') {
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
  const retryAfter = failure.response?.headers['retry-after'] ?? errorBody(failure).retryAfterSeconds
  tell(failure, 'rate-limited', rateLimitMessage(retryAfter))
}

const UNREACHABLE = 'Sunucuya ulaşılamadı. İnternet bağlantınızı kontrol edin.'

function report(failure: AxiosError) {
  const { response, config } = failure
  const { error, errorCode = '' } = errorBody(failure)
  // Whoever sends something that can conflict has words of their own for it.
  if (response?.status === 409 || SPLIT_BILL_ERROR_CODES.has(errorCode)) return
  // Screens go on polling without a network: the offline store answers them, and the user knows.
  if (!response && config?.method === 'get' && !navigator.onLine) return
  const text = response ? error || 'İşlem sırasında bir hata oluştu.' : UNREACHABLE
  tell(failure, `api-error-${response?.status ?? 'network'}-${errorCode}`, text)
}

function tell({ config }: AxiosError, id: string | undefined, text: string) {
  if (!config?.skipGlobalErrorToast) toast.error(text, { id })
}
