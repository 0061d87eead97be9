/*
 * Follows sessions from sign-in to their end through the real routes: what each role receives, how
 * tokens are renewed, what a visitor of a linked business may do, and how a forgotten password is
 * replaced. Tokens are passed by hand in the headers, so a test can go on using an old one after
 * the session has moved on.
 */
import { beforeEach, expect, test } from 'vitest'
import type { User } from '../../people'
import { createService, type Service } from '../../service'
import { clientOf, outcome } from '../../testClient'
import { resetCodes } from './session'

let service: Service
beforeEach(() => {
  // The code for a new password is written to the log, so the log is silenced to keep the test
  // output readable.
  service = createService({ log: () => {} })
})

const signIn = ({ email }: User, password = 'demo1234') => clientOf(service).post('/auth/login', { email, password })
const bearer = (token: string) => ({ headers: { Authorization: `Bearer ${token}` } })

test('sign-in brings what the role needs', async () => {
  const { owner, staff, admin, suspendedOwner } = service.demo.people
  const { data } = await signIn(owner)
  // The owner has the business itself and one branch below it, in this order.
  expect(data.accessibleTenants.map((one: { relationType: string }) => one.relationType)).toEqual(['Own', 'Child'])
  // An owner has no restriction, and an undefined field is left out of the JSON, so the key itself
  // must be missing.
  expect(data).not.toHaveProperty('allowedModules')
  expect((await signIn(staff)).data.allowedModules).toEqual(['cashier', 'resto_orders', 'kitchen'])
  expect((await signIn(admin)).data).not.toHaveProperty('tenant')
  expect((await signIn(owner, 'wrong password')).status).toBe(401)
  expect(outcome(await signIn(suspendedOwner))).toEqual([403, 'TENANT_SUSPENDED'])
})

test('an expired token is refreshed, also when the answer with the new tokens got lost', async () => {
  const { token, refreshToken } = (await signIn(service.demo.people.owner)).data
  const client = clientOf(service)
  // Makes the token stale without waiting; the 401 is what tells a client to refresh.
  service.expireTokens()
  expect((await client.get('/branches/my', bearer(token))).status).toBe(401)

  // The answer to the first refresh is lost on its way, and the catch swallows that failure. The
  // client still holds just the old refresh token, so sending it a second time must work.
  service.next.drop('/auth/refresh-token')
  await client.post('/auth/refresh-token', { refreshToken }).catch(() => {})
  const { data } = await client.post('/auth/refresh-token', { refreshToken })
  expect((await client.get('/branches/my', bearer(data.accessToken))).data).toHaveLength(2)

  await client.post('/auth/logout', { refreshToken: data.refreshToken })
  // Logout ends the session, so its refresh token can't bring it back.
  expect((await client.post('/auth/refresh-token', { refreshToken: data.refreshToken })).status).toBe(401)
})

test('a visitor of a linked business may only look, and finds home when the link is withdrawn', async () => {
  const { people, restaurant, salon } = service.demo
  const home = clientOf(service, people.salonOwner)
  const { data: visit } = await home.post('/tenant-links/switch', { targetTenantId: restaurant.id })
  expect(visit).toMatchObject({ relationType: 'Parent', isViewOnly: true, tenantName: 'Ihlamur Lokantası' })

  const client = clientOf(service)
  const { token, refreshToken } = visit
  // The visit's token shows the three branches of the restaurant, not the salon's single one, and
  // any attempt to add one is refused as view-only.
  expect((await client.get('/branches', bearer(token))).data).toHaveLength(3)
  expect(outcome(await client.post('/branches', { name: 'Yeni' }, bearer(token)))).toEqual([403, 'VIEW_ONLY'])

  service.revokeLinks()
  expect(outcome(await client.get('/branches', bearer(token)))).toEqual([401, 'TENANT_LINK_REVOKED'])
  expect(outcome(await client.post('/auth/refresh-token', { refreshToken }))).toEqual([401, 'TENANT_LINK_REVOKED'])
  // Sent with the token of the withdrawn visit: switching home must still work, or the user would
  // be stuck outside their own business.
  const back = await client.post('/tenant-links/switch', { targetTenantId: salon.id }, bearer(token))
  expect(back.data).toMatchObject({ relationType: 'Own', isViewOnly: false })
  expect((await client.get('/branches', bearer(back.data.token))).data).toHaveLength(1)
})

test('a forgotten password is replaced with the mailed code, once', async () => {
  const { owner } = service.demo.people
  const client = clientOf(service)
  await client.post('/auth/forgot-password', { email: owner.email })
  // The answer doesn't contain the code, so the test takes it from the table, where it is kept by
  // the user's id.
  const code = resetCodes(service).get(owner.id).code
  const reset = { email: owner.email, code, newPassword: 'yeni-sifre' }
  expect((await client.post('/auth/reset-password', reset)).status).toBe(204)
  expect((await signIn(owner, 'yeni-sifre')).status).toBe(200)
  // The same code would still be within its time, so the 400 shows that its first use removed it.
  expect((await client.post('/auth/reset-password', reset)).status).toBe(400)
})
