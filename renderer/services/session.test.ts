// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { NO_MODULE_ACCESS } from '@/utils/modules'
import { keptForSession } from './keptForSession'
import { createQueryClient, registerQueryClient } from './queryCache'
import { type SessionTenant, type SessionUser, useAuthStore } from './session'

const session = useAuthStore.getState
/**
 * Makes a new response for each call, because a response's body can be read only once.
 */
const requests = vi.fn<typeof fetch>(async () => new Response())
vi.stubGlobal('fetch', requests)

const person = (id: string, role: SessionUser['role']) => ({ id, role, firstName: 'A', lastName: 'B', email: '' })
const shop: SessionTenant = { id: 'shop', name: 'Dükkân', isOnlineSalesEnabled: true }
const salon: SessionTenant = { id: 'salon', name: 'Salon' }

/**
 * The refresh tokens that were sent to the server to be ended, in the order of the requests.
 */
const revoked = () => requests.mock.calls.flatMap(([, init]) => JSON.parse(String(init?.body)).refreshTokens)

beforeEach(() => {
  // Signing out comes first: it writes the empty session to the storage and may send a request,
  // and the next two lines remove both traces.
  session().logout()
  localStorage.clear()
  requests.mockClear()
})

afterEach(() => {
  vi.restoreAllMocks()
})

const openRefresh = (token: string) => localStorage.setItem('refresh_token', token)

// Appointments bring transactions and customers along for reading. Writing transactions needs a
// grant by name, writing customers doesn't. Null stands for no restriction at all.
test.each([
  [['appointments'], 'transactions', true, false],
  [['appointments', 'transactions'], 'transactions', true, true],
  [['appointments'], 'customers', true, true],
  [['appointments'], 'pos', false, false],
  [null, 'pos', true, true],
])('staff with %j and %s: read %s, write %s', (modules, key, mayRead, mayWrite) => {
  session().login(person('e', 'Staff'), 't', shop, null, modules)
  expect([session().hasModuleAccess(key), session().canWriteModule(key)]).toEqual([mayRead, mayWrite])
})

test('a visit to linked businesses keeps the own session and comes back to it', () => {
  openRefresh('own')
  session().login(person('e', 'Staff'), 'own-token', shop, null, ['pos'])
  session().switchTenantContext('t1', salon, undefined, { refreshToken: 'r1', isViewOnly: true, relationType: 'Child' })
  // The second switch starts from a business that isn't the user's own. It must carry the kept
  // session on, not replace it with the one of the first visit. The view-only mark of that visit
  // ends here too.
  session().switchTenantContext('t2', { id: 'hotel', name: 'Otel' }, undefined, { refreshToken: 'r2' })
  expect(session()).toMatchObject({ isViewOnlyTenant: false, originalTenant: { token: 'own-token', tenant: shop } })
  // The own grant covers only 'pos', but it doesn't apply during a visit.
  expect(session().hasModuleAccess('hotel_rooms')).toBe(true)

  // The shop isn't the current business now, so the new name has to reach the kept session,
  // trimmed.
  session().syncTenantName('shop', ' Yeni Dükkân ')
  session().returnToOriginalTenant()
  expect(session()).toMatchObject({ token: 'own-token', tenant: { name: 'Yeni Dükkân' }, originalTenant: null })
  expect(session().hasModuleAccess('hotel_rooms')).toBe(false)
  // On the way back the token of the visit is revoked and the own one is stored again.
  expect([localStorage.getItem('refresh_token'), revoked()]).toEqual(['own', ['r2']])
})

test('a new session in the own business replaces and ends the one that was kept', () => {
  openRefresh('own')
  session().login(person('e', 'Staff'), 'own-token', shop, null, ['pos'])
  // Test mode belongs to the own business: the visit starts without it, and the return below
  // brings it back.
  session().setTestMode(true)
  session().switchTenantContext('t1', salon, undefined, { refreshToken: 'r1' })
  expect(session()).toMatchObject({ tenant: salon, isTestMode: false })
  // Lacks `isOnlineSalesEnabled`, as the answer to a switch may. The expected `shop` still has it,
  // because the kept business fills the gap.
  const bare = { id: 'shop', name: 'Dükkân' }
  session().switchTenantContext('t2', bare, undefined, { refreshToken: 'r2', relationType: 'Own' })
  const home = { token: 't2', tenant: shop, isTestMode: true, originalTenant: null, explicitModules: ['pos'] }
  expect(session()).toMatchObject(home)
  // 'r2' takes the place of 'own' for the same business, so 'own' is no longer needed and is
  // revoked.
  expect([localStorage.getItem('refresh_token'), revoked()]).toEqual(['r2', ['own']])
})

test('signing out ends every session at once and leaves nothing behind', () => {
  openRefresh('own')
  session().login(person('o', 'SalonOwner'), 'own-token', shop)
  session().switchTenantContext('t1', salon, undefined, { refreshToken: 'r1' })
  localStorage.setItem('workspaceTabs.v1:shop:o', '{}')
  session().logout()
  // The stored token of the visit comes first, then the one kept for the return.
  expect(revoked()).toEqual(['r1', 'own'])
  expect(JSON.parse(localStorage.getItem('auth-storage') ?? '').state).toMatchObject({ user: null, token: null })
  // What remains is 'auth-storage' itself, with the signed-out state; the tabs are gone.
  expect(localStorage).toHaveLength(1)
})

// Only a sign-in with the same user, role and business announces no reset. Each other case must
// empty the cache, also when the user stays and just the business changes.
test.each([
  ['the same user again', () => session().login(person('o', 'SalonOwner'), 't2', shop), 'kept'],
  ['another user', () => session().login(person('x', 'SalonOwner'), 't2', shop), undefined],
  ['the same user in another business', () => session().login(person('o', 'SalonOwner'), 't2', salon), undefined],
  ['a switch', () => session().switchTenantContext('t2', salon), undefined],
  ['signing out', () => session().logout(), undefined],
])('%s finds the data of the session before: %s', (_, happens, found) => {
  const queries = createQueryClient()
  // The cache's reset listener clears the client registered last, so each case registers its own.
  registerQueryClient(queries)
  session().login(person('o', 'SalonOwner'), 't1', shop)
  queries.setQueryData(['customers'], 'kept')
  happens()
  expect(queries.getQueryData(['customers'])).toBe(found)
})

// An ended session remembers who it belonged to. The next sign-in is compared with that, and only
// a full match finds the drafts, tabs and branch again.
test.each([
  ['the same user', 'o', shop, true],
  ['another user', 'x', shop, false],
  ['the same user in another business', 'o', salon, false],
])('drafts and tabs after a session that the server ended, for %s', (_, id, tenant, isFound) => {
  const draftOf = keptForSession(() => ({ text: '' }))
  const queries = createQueryClient()
  registerQueryClient(queries)
  session().login(person('o', 'SalonOwner'), 't1', shop)
  queries.setQueryData(['customers'], 'read')
  draftOf().text = 'Merhaba'
  useAuthStore.setState({ activeBranchId: 'b' })
  localStorage.setItem('workspaceTabs.v1:shop:o', '{}')

  session().endSession()
  // Several requests may find the session ended. The second call must do nothing, or it would
  // overwrite the remembered user with nobody.
  session().endSession()
  // Unlike drafts, data read from the server goes at once, even if the same user comes back.
  expect([session().isAuthenticated, queries.getQueryData(['customers'])]).toEqual([false, undefined])
  session().login(person(id, 'SalonOwner'), 't2', tenant)
  const found = [draftOf().text, localStorage.getItem('workspaceTabs.v1:shop:o'), session().activeBranchId]
  expect(found).toEqual(isFound ? ['Merhaba', '{}', 'b'] : ['', null, null])
})

test('a restart restores the session, unless its user got lost', async () => {
  session().login(person('o', 'SalonOwner'), 't1', shop)
  const restarted = async () => {
    // Drops the loaded modules, so that the import builds a new store from what is in the storage,
    // as a restart does.
    vi.resetModules()
    return (await import('./session')).useAuthStore.getState()
  }
  expect(await restarted()).toMatchObject({ isAuthenticated: true, token: 't1', tenant: shop })
  const stored = localStorage.getItem('auth-storage') ?? ''
  // The user holds no nested object, so the shortest match up to a brace is the whole user. The
  // token stays in the storage and must still not be restored.
  localStorage.setItem('auth-storage', stored.replace(/"user":\{.*?\}/, '"user":null'))
  expect(await restarted()).toMatchObject({ isAuthenticated: false, token: null })
})

/** Sets the server's answer to all further requests. */
async function answering(answer: () => unknown) {
  // Imported at the call, not at the top: the restart test resets the modules, and the store
  // imports its API on demand. A client imported earlier could be a different instance from the
  // one that the store uses.
  const { apiClient } = await import('./http/client')
  apiClient.defaults.adapter = async config => {
    // Runs while the request is under way, so a test can change the session before the answer
    // arrives.
    const data = await answer()
    return { data, status: 200, statusText: 'OK', headers: {}, config }
  }
}

const failing = () => Promise.reject(new Error('no answer'))

// An answer that makes no sense leaves the former grants alone. An empty list counts as such, so
// taking everything away needs the special entry `NO_MODULE_ACCESS`. Null and an empty answer lift
// the restriction.
test.each([
  ['a shorter list', () => ['pos'], ['pos'], false],
  ['a longer list', () => ['pos', 'kitchen', 'cashier'], ['pos', 'kitchen', 'cashier'], true],
  ['no module at all', () => [NO_MODULE_ACCESS], [NO_MODULE_ACCESS], false],
  ['an empty list', () => [], ['pos', 'kitchen'], true],
  ['a list without texts', () => ['', 7], ['pos', 'kitchen'], true],
  ['an empty answer', () => '', null, true],
  ['no restriction', () => null, null, true],
  ['a failure', failing, ['pos', 'kitchen'], true],
  ['the page of a hotel network', () => '<html>', ['pos', 'kitchen'], true],
])('the modules of an employee are read again: %s', async (_, answer, explicitModules, mayCook) => {
  // The store logs a failed load instead of throwing; this keeps the output quiet.
  vi.spyOn(console, 'error').mockReturnValue()
  session().login(person('e', 'Staff'), 't', shop, null, ['pos', 'kitchen'])
  await answering(answer)
  await session().loadMyModules()
  expect(session().explicitModules).toEqual(explicitModules)
  // A granted module brings the modules that it needs.
  expect([session().hasModuleAccess('kitchen'), session().hasModuleAccess('warehouses')]).toEqual([
    mayCook,
    explicitModules?.includes('pos') ?? true,
  ])
})

// The next employee has the same token text and business, so only the user's id shows that the
// answer belongs to someone else.
test.each([
  ['signing out', () => session().logout(), null],
  ['another user signs in', () => session().login(person('x', 'Staff'), 't', shop, null, ['kitchen']), ['kitchen']],
])('an answer that comes after %s is dropped', async (_, happens, explicitModules) => {
  session().login(person('e', 'Staff'), 't', shop, null, ['pos'])
  await answering(() => {
    happens()
    return ['pos', 'cashier']
  })
  await session().loadMyModules()
  expect(session().explicitModules).toEqual(explicitModules)
})

/**
 * The default stands last, so taking it can't be confused with taking the first branch.
 */
const branches = ['a', 'b', 'c'].map(id => ({ id, name: id, isDefault: id === 'c', isActive: true }))

test.each([
  ['stays with the chosen branch', 'b', 'b'],
  ['takes the default when the choice is gone', 'x', 'c'],
])('loading the branches %s', async (_, chosen, active) => {
  await answering(() => ({ value: branches }))
  session().login(person('o', 'SalonOwner'), 't1', shop)
  // Set directly, because `setActiveBranch` would send a request of its own.
  useAuthStore.setState({ activeBranchId: chosen })
  await session().loadMyBranches()
  expect(session()).toMatchObject({ branches, activeBranchId: active })
})

// Both users sign in while the change is under way. The former branch 'b' was the choice of 'o',
// so the refusal may bring it back only for 'o'.
test.each([
  ['its user is back in the former one', 'o', 'b'],
  ['the next user stays there', 'x', 'a'],
])('when the server refuses a branch, %s', async (_, id, branch) => {
  const log = vi.spyOn(console, 'error').mockReturnValue()
  session().login(person('o', 'SalonOwner'), 't1', shop)
  useAuthStore.setState({ activeBranchId: 'b' })
  await answering(() => {
    session().login(person(id, 'SalonOwner'), 't2', shop)
    return Promise.reject(new Error('refused'))
  })
  const change = session().setActiveBranch('a')
  // The change shows before the server has answered.
  expect(session().activeBranchId).toBe('a')
  // The refusal must reach the caller as well as the log.
  await expect(change).rejects.toThrow('refused')
  expect(session().activeBranchId).toBe(branch)
  expect(log).toHaveBeenCalledOnce()
})
