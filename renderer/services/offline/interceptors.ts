import axios, {
  type AxiosAdapter,
  AxiosError,
  type AxiosInstance,
  type AxiosResponse,
  type InternalAxiosRequestConfig,
  isAxiosError,
  isCancel,
} from 'axios'
import toast from 'react-hot-toast'
import { readApiError } from '@/utils/apiErrors'
import { errorSummary } from '@/utils/errorSummary'
import { fieldsOf } from '@/utils/foreignData'
import { isFollowedUp, isSentByCurrentUser, reportUnreachable } from '../http/errors'
import { bareApiPath, IDEMPOTENCY_HEADER, requestBearerToken, requestHeader } from '../http/requests'
import { useAuthStore } from '../session'
import { quarantineForRevokedLink } from './endedSessions'
import { areColleagues, currentIdentity, identityFromToken, sameIdentity } from './identity'
import { idMapSnapshot, offlineId, offlineIdsIn, realIdOf, replaceTempIds, replaceTempIdsInText } from './idMap'
import { writeKeptStores } from './keptStores'
import { probeOnline } from './onlineMonitor'
import { refreshQueueCounts } from './quarantine'
import { type CachedRead, readCachedRead, storeCachedRead } from './readCache'
import { changedBillsOf, isCacheableRead, isQueueableWrite } from './requestRules'
import { sendableBy } from './sendable'
import { getOfflineSyncStatus, isOnline, QUEUED_OFFLINE_TEXT, queuedText } from './status'
import { sendSoon, tellOfLostWork, unpaidChanges } from './sync'
import { noteAnswered } from './unlistedWrites'
import { allWrites, enqueueWrite, type NewWrite } from './writeQueue'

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
/** Requests for another business must not touch the offline store of this one. */
const isForeign = (request: Request) => requestHeader(request, 'X-Tenant-Id') !== null

const asCachedRead = (request: Request): CachedRead => ({
  address: addressOf(request),
  // A list requested before the session knew its branch is that of the default branch, the active one by now.
  branchId: requestHeader(request, 'X-Branch-Id') ?? useAuthStore.getState().activeBranchId,
  owner: identityFromToken(requestBearerToken(request)),
})

async function answerOffline(failure: unknown): Promise<AxiosResponse | undefined> {
  if (!isAxiosError(failure) || isCancel(failure) || !failure.config) return
  const { config: request, response } = failure
  if (response) {
    const isRevoked = response.status === 401 && readApiError(failure).code === 'TENANT_LINK_REVOKED'
    if (isRevoked) await quarantineForRevokedLink(requestBearerToken(request))
    else if (request.senderLeft && isWrite(request) && isFollowedUp(request)) {
      // Failures with `senderLeft` show no toast, but this one must if the queue can't take the write.
      request.senderLeft = false
      if (!isForeign(request)) return acceptWrite(request)
    }
    return
  }
  if (isOnline()) probeOnline()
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

const WAITS_FOR_SENDER_TEXT = 'İşlem, onu yapan kullanıcı bu bilgisayarda giriş yapınca gönderilecek.'

function toWrite(request: Request): NewWrite | undefined {
  const idempotencyKey = requestHeader(request, IDEMPOTENCY_HEADER)
  const branchId = requestHeader(request, 'X-Branch-Id')
  const owner = identityFromToken(requestBearerToken(request))
  if (!owner || !idempotencyKey) return
  return {
    idempotencyKey,
    owner,
    method: methodOf(request),
    url: addressOf(request),
    body: parseBody(request.data),
    headers: branchId ? { 'X-Branch-Id': branchId } : {},
    about: request.about,
  }
}

/** Queues a write until the server is back. Returns undefined if storing it fails: the request then fails too. */
async function acceptWrite(request: Request, text = QUEUED_OFFLINE_TEXT): Promise<AxiosResponse | undefined> {
  const write = toWrite(request)
  if (!write) return
  const { idempotencyKey, owner } = write
  if (areColleagues(owner, currentIdentity()) && unpaidChanges([write]).length > 0) {
    // The colleague's bill would show a changed dish that the server doesn't book.
    tellOfLostWork()
    request.senderLeft = true
    return
  }
  try {
    await enqueueWrite(write)
  } catch (error) {
    console.error('[offline] İşlem kuyruğa yazılamadı:', errorSummary(error))
    return
  }
  await refreshQueueCounts()
  toast(sameIdentity(owner, currentIdentity()) ? text : WAITS_FOR_SENDER_TEXT, { id: 'queued-offline' })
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

/** Everything in a write that may name a record. */
const textOf = ({ url, data, about }: Request) => `${url} ${JSON.stringify([data, about?.checks, about?.moved])}`

/**
 * A write may name a record that was created without a server. Once the server knows that record, the write is sent
 * with the server's id; until then it is queued behind the write that creates the record.
 */
async function settleOfflineIds(request: Request) {
  const mentioned = offlineIdsIn(textOf(request))
  if (mentioned.length === 0) return
  const realIds = await idMapSnapshot()
  request.url = replaceTempIdsInText(request.url ?? '', realIds)
  request.data = replaceTempIds(request.data, realIds)
  const isAwaited = (await allWrites()).some(
    ({ idempotencyKey, quarantine }) => !quarantine && mentioned.includes(offlineId(idempotencyKey)),
  )
  if (isAwaited) request.adapter = acceptInsteadOfSending
}

/**
 * Writes about a table or a check wait behind queued writes that change its bill. Otherwise the next guests would get
 * the bill of those who moved away, and a payment would book the sum from before a change. A move and a payment by amount
 * concern all checks that the server lists at the table: they also wait behind the payments of earlier guests.
 */
function comesAfterWaiting(request: Request) {
  const text = textOf(request)
  const { moved, place } = request.about ?? {}
  const { splitMode = 'items' } = fieldsOf(request.data)
  const concernsTable = moved !== undefined || splitMode !== 'items'
  return sendableBy(currentIdentity(), getOfflineSyncStatus().waiting).some(
    write =>
      changedBillsOf(write).some(id => text.includes(realIdOf(id))) || (concernsTable && place === write.about?.place),
  )
}

const acceptInsteadOfSending: AxiosAdapter = async request => {
  const answer = await acceptWrite(request, queuedText(getOfflineSyncStatus()))
  if (answer) return answer
  throw new AxiosError('The write could not be kept', AxiosError.ERR_NETWORK, request)
}

/**
 * Requests that also work without a server get a short timeout, because guests stand at the counter. While the server
 * is known to answer, this applies to writes only.
 */
function limitWait(request: Request) {
  if (!isOnline() && (isRead(request) || isWrite(request))) request.timeout = 5000
  if (isWrite(request)) request.timeout ||= 20_000
}

/** Answers reads and accepts writes when the server gives no answer at all. */
export function installOfflineInterceptors(client: AxiosInstance) {
  client.interceptors.request.use(async request => {
    request.sentWhileAway = !isOnline()
    limitWait(request)
    if (!isWrite(request)) return request
    // If the program ends before the answer arrives, the cart is restored as it was sent.
    await writeKeptStores()
    // Already the first try needs a key: its answer may get lost after the server has carried it out.
    if (!requestHeader(request, IDEMPOTENCY_HEADER)) request.headers.set(IDEMPOTENCY_HEADER, crypto.randomUUID())
    await settleOfflineIds(request)
    const { checks, isUnread } = request.about ?? {}
    // A cashier who has left can't be asked about a changed bill. The queue compares it when they are back.
    const isLatePayment = checks && !isSentByCurrentUser(requestBearerToken(request))
    if (isUnread || isLatePayment || comesAfterWaiting(request)) request.adapter = acceptInsteadOfSending
    return request
  })
  client.interceptors.response.use(
    response => {
      const { config: request, data, fromCache, queuedOffline } = response
      if (isForeign(request)) return response
      if (!fromCache && isRead(request)) storeCachedRead(asCachedRead(request), data)
      const write = !queuedOffline && isWrite(request) && toWrite(request)
      if (write) noteAnswered(write, data)
      return response
    },
    async failure => {
      const answer = await answerOffline(failure)
      if (answer) return answer
      if (isAxiosError(failure) && !isCancel(failure) && !failure.response) reportUnreachable(failure)
      throw failure
    },
  )
}
