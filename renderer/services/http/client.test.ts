// @vitest-environment happy-dom
import 'fake-indexeddb/auto'
import { isAxiosError, isCancel } from 'axios'
import toast from 'react-hot-toast'
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { isPermanentClientError, rateLimitBackoffFactor } from '@/utils/polling'
import { serviceAdapter, serviceFetch } from '../../../stand-ins/service/axiosAdapter'
import { links, type User } from '../../../stand-ins/service/people'
import { createService, type Service } from '../../../stand-ins/service/service'
import { authApi } from '../api/auth'
import { branchesApi } from '../api/branches'
import { courierOrdersApi } from '../api/courierOrders'
import { courierPaymentsApi } from '../api/courierPayments'
import { couriersApi } from '../api/couriers'
import { fleetApi } from '../api/fleet'
import { invoicesApi } from '../api/invoices'
import { tenantLinksApi } from '../api/tenantLinks'
import { whatsAppApi } from '../api/whatsApp'
import { saveConnectionSettings } from '../connection'
import { probeOnline } from '../offline/onlineMonitor'
import { isOnline, useOfflineStatus } from '../offline/status'
import { useAuthStore } from '../session'
import { refreshAccessTokenOnce } from './accessToken'
import { bytes, get, path, post, quiet, takesLong, upload } from './calls'
import { apiClient } from './client'
import { acquireTenantScope, setTenantScope } from './scope'
import { showPendingSessionNotice } from './sessionEnd'

/**
 * Made anew for each test, so that its sessions and prepared answers don't reach the next one.
 */
let service: Service
/** All requests that reached the service since the last sign-in. */
let arrived: Request[]
/**
 * Both spies last for the whole file, so `beforeEach` has to empty their records.
 */
const toasts = vi.spyOn(toast, 'error')
const pageLoads = vi.spyOn(location, 'reload')

// The order matters: the service is wrapped and connected first, so that a request sent by
// `logout` already reaches the new one, and storage is cleared after that.
beforeEach(() => {
  service = createService({ log: () => {} })
  // Keeps the real method, bound to its service, before the next lines replace it. Calling
  // `service.handle` inside the replacement would recurse without end.
  const handle = service.handle.bind(service)
  arrived = []
  service.handle = request => {
    arrived.push(request)
    return handle(request)
  }
  apiClient.defaults.adapter = serviceAdapter(service)
  // The token refresh calls `fetch` directly and not the axios client, so both ways to the service
  // have to be replaced.
  vi.stubGlobal('fetch', serviceFetch(service))
  useAuthStore.getState().logout()
  for (const storage of [localStorage, sessionStorage]) storage.clear()
  // A start away from the home page lets a test see that the program went to `#/`.
  location.hash = '/customers'
  toasts.mockReset()
  pageLoads.mockReset()
})

/**
 * Signs in through the real API and fills the session. The refresh token has to be stored
 * separately: without it, `refreshAccessToken` gives up as `refused` before it asks the server.
 */
async function signIn({ email, password }: User) {
  const { token, user, tenant, refreshToken = '', accessibleTenants } = await authApi.login(email, password)
  localStorage.setItem('refresh_token', refreshToken)
  useAuthStore.getState().login(user, token, tenant, accessibleTenants)
  // Leaves the sign-in's own requests out of later counts.
  arrived = []
}

/**
 * Compares the end of the whole URL, so a request with a query string isn't counted. A repeated
 * request counts again.
 */
const countOf = (path: string) => arrived.filter(({ url }) => url.endsWith(path)).length
/**
 * Turns a call into a value that can be compared and never rejects. Any success gives 200, an
 * error answer its status, and a failure without an answer the axios code, such as `ERR_NETWORK`.
 * Other errors come back as they are, so that they show up in the failed comparison.
 */
const statusOf = (call: Promise<unknown>) =>
  call.then(
    () => 200,
    error => (isAxiosError(error) ? (error.response?.status ?? error.code) : error),
  )

test('ten requests that meet an expired token refresh it once and succeed', async () => {
  await signIn(service.demo.people.owner)
  const refresh = vi.spyOn(service.sessions, 'refresh')
  // Only the access tokens expire. The refresh token still works, so the session can recover.
  service.sessions.expireAccessTokens()
  const answers = await Promise.all(Array.from({ length: 10 }, () => statusOf(branchesApi.getBranches())))
  expect(answers).toEqual(Array(10).fill(200))
  expect(countOf('/auth/refresh-token')).toBe(1)
  // The stored refresh token has to be the one that came with the new access token, or the next
  // refresh would send an outdated one.
  const refreshToken = localStorage.getItem('refresh_token')
  expect(refresh).toHaveReturnedWith(expect.objectContaining({ refreshToken }))
  // Ten refused requests and their ten repeats with the new token.
  expect(countOf('/branches')).toBe(20)
  expect(toasts).not.toHaveBeenCalled()
})

test('when the session is over, one notice says so', async () => {
  await signIn(service.demo.people.owner)
  // Ends the sessions themselves, so the refresh is refused as well and only a new sign-in helps.
  service.sessions.endWhere(() => true)
  expect(await Promise.all([1, 2, 3].map(() => statusOf(branchesApi.getBranches())))).toEqual([401, 401, 401])
  expect(useAuthStore.getState().isAuthenticated).toBe(false)
  expect(toasts.mock.calls.map(([text]) => text)).toEqual(['Oturum süreniz sona erdi. Lütfen tekrar giriş yapın.'])
})

// `requestNewToken` reports both cases as `unreachable`: the 503 because of its status, the lost
// answer through its `catch`. Neither says anything about the refresh token, so the user must stay
// signed in.
test.each([
  ['breaks down', () => service.next.answer(503, {}, '/auth/refresh-token')],
  ['gets lost', () => service.next.lose('/auth/refresh-token')],
])('a refresh that %s fails the request but keeps the session', async (_, goWrong) => {
  await signIn(service.demo.people.owner)
  service.sessions.expireAccessTokens()
  goWrong()
  // Keeps the error itself, because the check for permanent errors below needs more than the
  // status.
  const failure = await branchesApi.getBranches().catch(error => error)
  expect(failure).toHaveProperty('response.status', 401)
  // Otherwise the order alarm would stop polling for good.
  expect(isPermanentClientError(failure)).toBe(false)
  expect(useAuthStore.getState().isAuthenticated).toBe(true)
  // Only one refresh was made to fail. This request starts another, which succeeds with the same
  // session.
  expect(await statusOf(branchesApi.getBranches())).toBe(200)
})

test('signing out during a refresh ends the session here and on the server', async () => {
  await signIn(service.demo.people.owner)
  service.sessions.expireAccessTokens()
  // Holds back the refresh's answer until `release` is called, so that the sign-out falls between
  // request and answer.
  const release = service.next.hold('/auth/refresh-token')
  const request = statusOf(branchesApi.getBranches())
  // Without this wait, the sign-out could come before the refresh was even sent.
  await expect.poll(() => countOf('/auth/refresh-token')).toBe(1)
  useAuthStore.getState().logout()
  release()
  expect(await request).toBe(401)
  // The late answer must not put its tokens into the session that has ended.
  expect([useAuthStore.getState().token, localStorage.getItem('refresh_token')]).toEqual([null, null])
  // One for the sign-out and one for the refresh token in the late answer, which
  // `refreshAccessToken` hands to `revokeRefreshTokens` because no session uses it.
  expect(countOf('/auth/logout')).toBe(2)
})

// The visit moves the home session into `originalTenant`, together with the refresh token that the
// held request used. `refreshAccessToken` recognises it there and stores the new tokens in
// `originalTenant`, not in the visit.
test('a refresh that ends after a switch of business renews the session that waits at home', async () => {
  await signIn(service.demo.people.owner)
  const release = service.next.hold('/auth/refresh-token')
  const refresh = refreshAccessTokenOnce()
  await expect.poll(() => countOf('/auth/refresh-token')).toBe(1)
  await visitLinkedBusiness()
  const { token } = useAuthStore.getState()
  release()
  expect((await refresh).kind).toBe('superseded')
  // The visit's own token has to stay as it was.
  expect(useAuthStore.getState().token).toBe(token)
  useAuthStore.getState().returnToOriginalTenant()
  expect(await statusOf(branchesApi.getBranches())).toBe(200)
})

/**
 * Switches the session to the linked salon. Unlike `signIn`, it doesn't empty `arrived`, so
 * earlier requests still count.
 */
async function visitLinkedBusiness() {
  const answer = await tenantLinksApi.switchTenant(service.demo.salon.id)
  const { token = '', tenantId: id = '', tenantName: name = '', refreshToken, relationType } = answer
  useAuthStore.getState().switchTenantContext(token, { id, name }, undefined, { refreshToken, relationType })
}

// A request belongs to its user and business. It is dropped when either changes, but not when the
// same user signs in again or when nobody follows.
test.each([
  ['cancelled', 'another user signs in', () => signIn(service.demo.people.salonOwner)],
  ['cancelled', 'the user visits another business', visitLinkedBusiness],
  ['answered', 'the same user signs in again', () => signIn(service.demo.people.owner)],
  ['answered', 'the user signs out', async () => useAuthStore.getState().logout()],
])('a request is %s if %s meanwhile', async (outcome, _, change) => {
  await signIn(service.demo.people.owner)
  // One hold for the read and one for the write, so that both are still open when the session
  // changes.
  const answers = [service.next.hold('/customers'), service.next.hold('/customers')]
  const requests = [get('/customers'), post('/customers', {})].map(request =>
    request.then(
      () => 'answered',
      error => (isCancel(error) ? 'cancelled' : 'answered'),
    ),
  )
  await change()
  for (const answer of answers) answer()
  expect(await Promise.all(requests)).toEqual([outcome, outcome])
  // Dropped requests stay silent. Of the two answered ones, one leads to a toast.
  expect(toasts.mock.calls.length).toBe(outcome === 'cancelled' ? 0 : 1)
})

test('a request that stays unanswered for a former user is no outage for the next one', async () => {
  await signIn(service.demo.people.owner)
  // The answer is never released, so the request can end only by its timeout or by being
  // cancelled.
  service.next.hold('/customers')
  const request = post('/customers', {}, { timeout: 500 })
  await signIn(service.demo.people.salonOwner)
  // Has to end as cancelled and not as a timeout, which would be reported to the new user as a
  // connection problem.
  await expect(request).rejects.toSatisfy(isCancel)
  expect(toasts).not.toHaveBeenCalled()
})

test('a withdrawn link returns the user to their own business, with a notice', async () => {
  await signIn(service.demo.people.owner)
  await visitLinkedBusiness()
  expect(useAuthStore.getState().tenant?.name).toBe('Defne Güzellik Salonu')
  // With its link gone, the visit can't be renewed either: the refresh ends as `linkRevoked`,
  // which leads home instead of to the sign-in page.
  for (const { id } of links(service).all) links(service).remove(id)
  expect(await Promise.all([1, 2].map(() => statusOf(branchesApi.getBranches())))).toEqual([401, 401])
  // The reload may come after the requests have failed, so the test waits for it.
  await expect.poll(() => pageLoads).toHaveBeenCalled()
  expect(useAuthStore.getState()).toMatchObject({ originalTenant: null, tenant: { name: 'Ihlamur Lokantası' } })
  // From here on, only the toasts of the stored notice count.
  toasts.mockReset()
  showPendingSessionNotice()
  // The second call must add nothing: a notice is used up once it has been shown.
  showPendingSessionNotice()
  expect(toasts.mock.calls).toEqual([[expect.stringContaining('Kendi işletmenize dönülüyor.'), expect.anything()]])
  expect(await statusOf(branchesApi.getBranches())).toBe(200)
})

test('a visit of the older kind that the server refuses ends in the own business, with a notice', async () => {
  await signIn(service.demo.people.owner)
  // A snapshot from before the visit. Its token has to be back in the session at the end.
  const own = useAuthStore.getState()
  // The token of a visit of the older kind names no link, like the token of an ordinary sign-in.
  const { token } = await authApi.login(service.demo.people.salonOwner.email, service.demo.people.salonOwner.password)
  // Names neither a refresh token nor a relation type, which sets this visit apart from
  // `visitLinkedBusiness`.
  own.switchTenantContext(token ?? '', { id: 'salon', name: 'Salon' })
  const plain = vi.spyOn(toast, 'error')
  // One refusal for each of the two requests below.
  for (let i = 0; i < 2; i++) service.next.answer(403, { errorCode: 'TENANT_SWITCH_NOT_ALLOWED' }, '/branches')
  await Promise.all([1, 2].map(() => statusOf(branchesApi.getBranches())))
  await expect.poll(() => pageLoads).toHaveBeenCalled()
  expect(useAuthStore.getState()).toMatchObject({ token: own.token, originalTenant: null })
  // Two refusals lead to one reload. No toast appears, because the reload would remove it: the
  // notice waits in `sessionStorage` instead.
  expect([location.hash, pageLoads.mock.calls.length, plain.mock.calls.length]).toEqual(['#/', 1, 0])
  expect(sessionStorage.getItem('pending_session_notice')).toContain('gerekirse işletme seçiciden tekrar geçiş yapın')
})

// The last column is the expected toast, where `undefined` stands for none. Waiting times are
// rounded up to whole minutes: 90 seconds become 2 minutes.
test.each([
  ['the server explains', 400, { error: 'Ad boş olamaz.' }, {}, 'Ad boş olamaz.'],
  ['the server says nothing', 500, {}, {}, 'İşlem sırasında bir hata oluştu.'],
  ['the screen reports itself', 500, {}, quiet, undefined],
  ['a conflict', 409, { error: 'x' }, {}, undefined],
  ['a module is closed', 403, { errorCode: 'MODULE_ACCESS_DENIED' }, {}, 'Bu modüle erişim yetkiniz bulunmamaktadır.'],
  ['too many requests', 429, { retryAfterSeconds: 90 }, {}, 'Çok fazla istek gönderdiniz. Lütfen 2 dakika bekleyin.'],
])('%s: %i with %j', async (_, status, body, options, text) => {
  await signIn(service.demo.people.owner)
  service.next.answer(status, body)
  expect(await statusOf(get('/branches', undefined, options))).toBe(status)
  expect(toasts.mock.calls.at(-1)?.[0]).toBe(text)
  // Only 429 may slow down polling.
  expect(rateLimitBackoffFactor() > 1).toBe(status === 429)
})

test('while the server is away one toast says so, however long screens keep polling', async () => {
  await signIn(service.demo.people.owner)
  service.next.online = false
  const ask = () => statusOf(get('/customers'))
  expect(await ask()).toBe('ERR_NETWORK')
  // Wait until the program has noticed the outage, because the next request is silent only from
  // then on.
  await expect.poll(isOnline).toBe(false)
  await ask()
  expect(toasts.mock.calls.map(([text]) => text)).toEqual(['Sunucuya ulaşılamadı. İnternet bağlantınızı kontrol edin.'])
  // A failed write is reported even during a known outage, since the user has to learn that
  // nothing was saved.
  await statusOf(post('/customers'))
  expect(toasts).toHaveBeenCalledTimes(2)
  // The online status belongs to the program and not to the service, so a new service doesn't
  // reset it. The probe makes the next test start online.
  service.next.online = true
  await probeOnline()
})

test('a maintenance page is no file, except where a customer may have sent a page', async () => {
  await signIn(service.demo.people.owner)
  service.next.underMaintenance = true
  // The page arrives in place of the PDF and has to count as an unreachable server, or the user
  // would save it as the invoice.
  expect(await statusOf(invoicesApi.exportPdf('i', false))).toBe('ERR_NETWORK')
  // Media from a chat may really be HTML, so here the page passes as a file.
  expect(await whatsAppApi.getMedia('m')).toHaveProperty('type', 'text/html')
  service.next.underMaintenance = false
  await probeOnline()
})

test('a null field counts as left out at any depth, but a null item and a null answer stay null', async () => {
  const read = (body: object | null) => {
    service.next.answer(200, body)
    return get('/customers')
  }
  const answer = await read({ total: null, rows: [{ name: null }, null] })
  // `toStrictEqual` also checks that the emptied fields are still present as `undefined`, which
  // `toEqual` would ignore. The null row keeps its place in the list.
  expect(answer).toStrictEqual({ total: undefined, rows: [{ name: undefined }, null] })
  expect(await read(null)).toBeNull()
})

/**
 * Shared by both constants, because the timeline call takes the events out of the whole order.
 */
const events = [{ id: 'e' }]
const record = { id: 'r', events }
const period = { courierId: 'c', periodStart: '2026-01-01', periodEnd: '2026-01-31' }

test.each<[string, () => Promise<unknown>, object]>([
  ['a package order', () => courierOrdersApi.getOrderById('r'), record],
  ['its timeline', () => courierOrdersApi.getOrderTimeline('r'), events],
  ["a courier's earnings", () => courierPaymentsApi.previewPayment(period), record],
  ['a courier', () => couriersApi.getCourierById('r'), record],
  ["a reseller's courier", () => fleetApi.getCourier('r'), record],
  ['the session in a linked business', () => tenantLinksApi.switchTenant('r'), record],
])('%s may come in `value`, in `data` or bare', async (_, read, found) => {
  for (const body of [{ value: record }, { data: record }, record]) {
    service.next.answer(200, body)
    expect(await read()).toEqual(found)
  }
})

test('requests name their user, branch and kind of program', async () => {
  await signIn(service.demo.people.owner)
  // Loads the branches first, so that there is an active branch to name in the header.
  await useAuthStore.getState().loadMyBranches()
  const { token, activeBranchId } = useAuthStore.getState()
  // The presence of this object is enough for the program to count as the desktop version.
  window.desktopBridge = {}
  // The session's token has to win over an `Authorization` header from the caller.
  await get('/branches', undefined, { headers: { Authorization: 'Bearer other' } })
  // The tests of this file share one `window`, so the mark must not stay.
  delete window.desktopBridge
  const sent = ['Authorization', 'X-Branch-Id', 'X-Client-Platform'].map(name => arrived.at(-1)?.headers.get(name))
  expect(sent).toEqual([`Bearer ${token}`, activeBranchId, 'desktop'])
})

/**
 * Returns the business named in the last request, or null. Nobody is signed in, so the answer may
 * well be an error: only the header that was sent matters.
 */
const tenantHeaderAt = async (url: string, headers = {}) => {
  await statusOf(get(url, undefined, { headers, ...quiet }))
  return arrived.at(-1)?.headers.get('x-tenant-id') ?? null
}

// Each mode has its own list of paths, and null means that no business is named. Case, a final
// slash and a query don't matter, but names must match as a whole. Encoded slashes and dots are
// excluded, because a server may decode `/menu-items/%2e%2e/tenants` to `/tenants`.
test.each([
  ['setup', '/Menu-Items/12/', 'T'],
  ['setup', '/menu-items?page=2', 'T'],
  ['setup', '/menu-itemsx', null],
  ['setup', '/menu-items%2F..', null],
  ['setup', '/menu-items/%2e%2e/tenants', null],
  ['setup', '/accounting/accounts', null],
  ['readonly', '/accounting/accounts', 'T'],
  ['readonly', '/invoices-summary', 'T'],
  ['readonly', '/Accounting', null],
  ['readonly', '/einvoice/outbox', null],
  ['readonly', '/menu-items', null],
] as const)('while working for another business (%s), %s is sent for %s', async (mode, url, tenantId) => {
  // The spaces around the id have to be gone from the header.
  setTenantScope(' T ', mode)
  expect(await tenantHeaderAt(url)).toBe(tenantId)
  // The scope outlives the test, and `beforeEach` doesn't end it.
  setTenantScope(null)
})

test('a screen that closes late does not end the tenant scope of the next one', async () => {
  const closeFirst = acquireTenantScope('first', 'setup')
  const closeSecond = acquireTenantScope('second', 'setup')
  // A blank id opens no scope, so closing it at once must leave the second one in place.
  acquireTenantScope('  ', 'setup')()
  closeFirst()
  expect(await tenantHeaderAt('/menu-items')).toBe('second')
  // A business named by the caller wins over the scope, unlike the `Authorization` header.
  expect(await tenantHeaderAt('/menu-items', { 'X-Tenant-Id': 'own' })).toBe('own')
  closeSecond()
  expect(await tenantHeaderAt('/menu-items')).toBe(null)
})

test('changed connection settings apply from the next request on', async () => {
  const hostAsked = async () => {
    await statusOf(get('/branches', undefined, quiet))
    return new URL(arrived.at(-1)?.url ?? '').host
  }
  // Sends a request before the change, so that an address remembered from the first request would
  // be noticed.
  const before = await hostAsked()
  saveConnectionSettings({ mode: 'local', scheme: 'http', host: '127.0.0.1', port: 5000 })
  expect([before, await hostAsked()]).toEqual(['service.korvanta.example', '127.0.0.1:5000'])
})

test('a path parameter stays one segment', () => {
  // Unencoded, the barcode would split into two segments, a query and a fragment. The slashes of
  // the template itself stay.
  expect(path`/products/barcode/${'a/b?c#d'}/${7}`).toBe('/products/barcode/a%2Fb%3Fc%23d/7')
})

// The expected times are in milliseconds, and 0 lets axios wait without limit. In an outage, reads
// give up sooner, most quickly where a stored copy can step in, while a report keeps its ten
// minutes.
test.each<[string, () => Promise<unknown>, number]>([
  ['a list', () => get('/customers'), 60_000],
  ['a report', () => get('/branch-reports/sales'), 600_000],
  ["a report's file", () => get('/accounting/reports/vat/export', {}, bytes), 0],
  ['a write', () => post('/customers', {}), 60_000],
  ['a sale', () => post('/pos/complete-sale', {}), 20_000],
  ['an import', () => post('/customers/bulk', {}, takesLong), 600_000],
  ['an upload', () => upload('/files/upload', 'file', new Blob()), 0],
  ['in an outage, a record', () => get('/customers/1'), 15_000],
  ['in an outage, a list that is stored here', () => get('/pos/orders'), 5000],
  ['in an outage, a report', () => get('/branch-reports/sales'), 600_000],
])('%s waits for its answer as long as it may', async (what, send, timeoutMs) => {
  // The title decides: rows that begin with "in an outage" run offline.
  useOfflineStatus.setState({ online: !what.startsWith('in an outage') })
  // Runs even if the test fails, so that later tests don't start offline.
  onTestFinished(() => useOfflineStatus.setState({ online: true }))
  let timeout: number | undefined
  // Reads the timeout where the finished request arrives, after the client has made its own
  // changes. `beforeEach` connects the service again.
  apiClient.defaults.adapter = async config => {
    timeout = config.timeout
    return { status: 200, statusText: '', headers: {}, config, data: {} }
  }
  await send()
  expect(timeout).toBe(timeoutMs)
})
