/*
 * Checks the service from the outside, through HTTP clients that are signed in as people of the
 * demo data. The tests cover who may do what, writes that are repeated or interrupted, and
 * requests that the service doesn't support. Each test gets a newly created service, so it may
 * change users, businesses and pending faults freely; only the log mock is shared.
 */
import { AxiosError } from 'axios'
import { beforeEach, expect, test, vi } from 'vitest'
import { branches } from './features/branches/branches'
import { createService, type Service } from './service'
import { clientOf, outcome } from './testClient'

let service: Service
const log = vi.fn()
beforeEach(() => {
  // Cleared before the service is created, so a line logged during its seeding would still count
  // in the test that compares the whole log.
  log.mockClear()
  service = createService({ log })
})

test.each([
  ['a request without a session', undefined, 'GET', '/branches', 401, undefined],
  ['the owner', 'owner', 'GET', '/branches', 200, undefined],
  ['staff at an owner’s task', 'staff', 'POST', '/branches', 403, 'FORBIDDEN'],
  ['staff outside their modules', 'staff', 'GET', '/staff', 403, 'MODULE_ACCESS_DENIED'],
  ['an agent in the main program', 'agent', 'GET', '/settings/modules', 403, 'CALL_CENTER_FORBIDDEN'],
  ['an administrator without a business', 'admin', 'GET', '/branches/my', 200, undefined],
] as const)('%s', async (_, person, method, url, ...expected) => {
  // Without a person the client gets no session, which is what the 401 row needs.
  const client = clientOf(service, person && service.demo.people[person])
  expect(outcome(await client.request({ method, url }))).toEqual(expected)
})

// Each row: the right, the page's main write, and the least that it needs.
test.each([
  ['services', '/services', { name: 'Fön', price: 250, durationMinutes: 30 }],
  ['resto_tables', '/resto-zones', { name: 'Teras' }],
  ['product_groups', '/product-groups', { name: 'Salatalar' }],
  ['fiscal_register', '/fiscal-register', { name: 'Bar', brand: 'simulator' }],
  ['unit_conversions', '/unit-conversions', { fromUnit: 2, toUnit: 3, conversionRate: 1000 }],
  ['cargo', '/cargo/settings', { providerType: 1 }],
  ['marketplace_integrations', '/marketplace/connections', { platform: 1, displayName: 'Mağaza', isActive: true }],
  ['order_approval_workflow', '/workflow-integration/definitions', { name: 'Depo onayı' }],
  ['branch_system', '/tenant-links/invitations/generate', { isBidirectional: false, expirationDays: 7 }],
  ['courier', '/courier/accounting/transactions', { transactionType: 5, amount: 90, description: 'Yakıt' }],
  ['rentacar_fleet', '/rentacar/classes', { name: 'Karavan' }],
  ['rentacar_pricing', '/rentacar/extras', { name: 'Navigasyon', price: 150 }],
  ['rentacar_campaigns', '/rentacar/campaigns', { name: 'Kış', startDate: '2027-01-01', endDate: '2027-02-01' }],
  ['rentacar_online', '/rentacar/online-settings', { isEnabled: true }, 'PUT'],
])('an employee with only the right %s does the main work of its page, and others don’t', async (...row) => {
  // Rows without a fourth value are sent as POST; only the online settings, which are written
  // whole, name PUT.
  const [right, url, data, method = 'POST'] = row
  const { staff } = service.demo.people
  const send = (moduleKey: string) => {
    // Replaces the rights in the stored user itself, so the service sees them at the next request.
    // The list must not be empty here, since that would grant all modules.
    staff.moduleKeys = [moduleKey]
    return clientOf(service, staff).request({ method, url, data })
  }
  // `kitchen` belongs to none of the rows, so each write must first be refused for want of its own
  // right.
  expect(outcome(await send('kitchen'))).toEqual([403, 'MODULE_ACCESS_DENIED'])
  // 204 is the answer of a handler that returns nothing.
  expect((await send(right)).status).toBeOneOf([200, 204])
})

test('staff read the profile of the business, and only the owner changes it', async () => {
  const client = clientOf(service, service.demo.people.staff)
  const url = `/salons/${service.demo.restaurant.id}/profile`
  expect((await client.get(url)).data.name).toBe('Ihlamur Lokantası')
  expect(outcome(await client.put(url, { name: 'Ihlamur' }))).toEqual([403, 'FORBIDDEN'])
})

test('a suspended business keeps its session and is told why nothing works', async () => {
  const client = clientOf(service, service.demo.people.owner)
  // The client was made before the suspension. Its session must survive it: the expected answer is
  // 403 with a reason, not 401.
  service.suspend(service.demo.restaurant)
  expect(outcome(await client.get('/branches'))).toEqual([403, 'TENANT_SUSPENDED'])
})

test('a reseller sets up its own businesses only, and only what belongs to the set-up', async () => {
  const { people, restaurant, salon } = service.demo
  const client = clientOf(service, people.reseller)
  const form = new FormData()
  form.append('file', new File(['menu'], 'menü.png', { type: 'image/png' }))
  // The reseller has to name the business in a header with each request.
  const upload = (tenantId: string) =>
    client.postForm('/files/upload?folder=menu', form, { headers: { 'X-Tenant-Id': tenantId } })
  const { data } = await upload(restaurant.id)
  expect(data.objectName).toMatch(/^ihlamur\/menu\/.+\.png$/)
  // A client without a session can open the preview link too.
  expect((await clientOf(service).get(data.previewUrl)).data).toBe('menu')
  expect(outcome(await upload(salon.id))).toEqual([403, 'TENANT_OUT_OF_SCOPE'])
  // The business is the reseller's own this time, but branches are not part of the set-up, so the
  // refusal is the same as for a foreign business.
  const elsewhere = await client.get('/branches', { headers: { 'X-Tenant-Id': restaurant.id } })
  expect(outcome(elsewhere)).toEqual([403, 'TENANT_OUT_OF_SCOPE'])
})

test('a write whose answer was lost is carried out once', async () => {
  const client = clientOf(service, service.demo.people.owner)
  const send = (name: string) => client.post('/branches', { name }, { headers: { 'X-Idempotency-Key': 'k1' } })

  // The next write to this path is carried out and stored, and only then does the connection
  // break.
  service.next.drop('/branches')
  // Turns the rejection into a value, so that its code and its missing response can be compared.
  const lost = await send('Fenerbahçe').catch(error => error)
  expect([lost.code, lost.response]).toEqual([AxiosError.ERR_NETWORK, undefined])

  const repeated = await send('Fenerbahçe')
  const stored = branches(service.demo.restaurant).all.filter(({ name }) => name === 'Fenerbahçe')
  // Comparing the list of ids proves two things at once: just one branch was stored, and the
  // repeated request was answered with that very record.
  expect(stored.map(({ id }) => id)).toEqual([repeated.data.id])
  // Still key `k1`, but with another body: the service must refuse it rather than hand out the
  // answer for Fenerbahçe.
  expect(outcome(await send('Bostancı'))).toEqual([409, 'IDEMPOTENCY_KEY_REUSED'])
})

test('a write that is still under way is not begun again, and a failed one may be', async () => {
  const fail = vi.fn()
  // The first write stays pending until `fail` is called, because `fail` takes over the promise's
  // `reject`.
  const running = service.writes.once('k', 'pay', () => new Promise((_, reject) => fail.mockImplementation(reject)))
  // Same key and same content, so the refusal can only come from the first write being unfinished.
  await expect(service.writes.once('k', 'pay', fail)).rejects.toMatchObject({ errorCode: 'IDEMPOTENCY_IN_PROGRESS' })
  fail(new Error('till is closed'))
  await expect(running).rejects.toThrow('till is closed')
  // The failure must have freed the key: this third attempt runs and gives its own answer.
  expect(await service.writes.once('k', 'pay', async () => Response.json('paid'))).toMatchObject({ status: 200 })
})

test('an unsupported request is refused and logged, with the headers that let a page read the answer', async () => {
  const client = clientOf(service, service.demo.people.owner)
  const answer = await client.get('/unheard-of')
  expect([answer.status, answer.headers['access-control-allow-origin']]).toEqual([501, '*'])
  // A known path with an unknown query parameter is refused as well, instead of returning a list
  // that silently ignores the filter.
  expect((await client.get('/branches?colour=red')).status).toBe(501)
  // Compares the whole log, so exactly one line per refused request is allowed, in the order of
  // the requests.
  expect(log.mock.calls.flat()).toEqual([
    expect.stringContaining('GET /api/unheard-of'),
    expect.stringContaining('"colour"'),
  ])
})
