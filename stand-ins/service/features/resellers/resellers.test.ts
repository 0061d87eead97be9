/*
 * Checks who loses access when a reseller or its user changes, and what a reseller may read and
 * write about itself. All tests share one service, so changes carry over from one to the next. The
 * first test must therefore leave the demo reseller active, because the others sign in as its
 * user.
 */
import { expect, test } from 'vitest'
import { users } from '../../people'
import { createService } from '../../service'
import { clientOf, outcome } from '../../testClient'
import { mailAccounts } from './resellerPanel'
import { resellers } from './resellers'

const service = createService({ log: () => {} })
const { people, restaurant } = service.demo
const admin = clientOf(service, people.admin)
const path = `/resellers/${people.reseller.resellerId}`
const login = async ({ email, password }: { email: string; password: string }) =>
  outcome(await clientOf(service).post('/auth/login', { email, password }))

test("a reseller's user is signed out at once when disabled, deleted, suspended or given a new password", async () => {
  const account = { firstName: 'Ayla', lastName: 'Sezer', email: 'ayla@kadikoykurye.test', password: 'demo1234' }
  const { id } = (await admin.post(`${path}/admins`, account)).data
  const own = `${path}/admins/${id}`
  // Signs in a new client, applies the change and returns the status that the same client gets
  // afterwards. The 200 before the change proves that the change ended the access, so the account
  // must be usable whenever this is called.
  const ended = async (change: () => Promise<unknown>) => {
    const client = clientOf(service, users(service).get(id))
    expect((await client.get('/reseller-panel/me')).status).toBe(200)
    await change()
    return (await client.get('/reseller-panel/me')).status
  }
  expect(await ended(() => admin.put(`${own}/status`, { isActive: false }))).toBe(401)
  expect(await login(account)).toEqual([401, undefined])
  // Enabled again, or the next `ended` would already fail at its first request.
  await admin.put(`${own}/status`, { isActive: true })
  expect(await ended(() => admin.post(`${own}/reset-password`, { newPassword: 'yeni-1234' }))).toBe(401)
  expect(await login({ ...account, password: 'yeni-1234' })).toEqual([200, undefined])

  // Signed in before the suspension, to show that a business of the reseller keeps working through
  // it.
  const owner = clientOf(service, people.owner)
  expect(await ended(() => admin.put(`${path}/status`, { status: 2 }))).toBe(401)
  // A suspended reseller is refused with a code of its own, unlike the disabled user above, who
  // gets a plain 401.
  expect(await login(people.reseller)).toEqual([403, 'RESELLER_SUSPENDED'])
  expect((await owner.get('/customers')).status).toBe(200)
  // Needed by the deletion below, which starts with a working client, and by the later tests.
  await admin.put(`${path}/status`, { status: 1 })
  expect(await ended(() => admin.delete(own))).toBe(401)
})

test('a reseller changes five fields of itself, and reads no note of the platform', async () => {
  const client = clientOf(service, people.reseller)
  const { reseller } = (await client.get('/reseller-panel/me')).data
  expect(reseller).not.toHaveProperty('notes')
  // Sends the whole record back with three changes, of which only the brand name may arrive. The
  // slug and the fleet flag must keep their seeded values.
  await client.put('/reseller-panel/profile', {
    ...reseller,
    brandName: 'Moda Kurye',
    slug: 'moda',
    isCourierFleet: false,
  })
  const stored = resellers(service).get(restaurant.resellerId ?? '')
  expect([stored.brandName, stored.slug, stored.isCourierFleet]).toEqual(['Moda Kurye', 'kadikoy-kurye', true])
})

test('the mail password never leaves the server, and stays when its mask comes back', async () => {
  const client = clientOf(service, people.reseller)
  const stored = mailAccounts(resellers(service).get(restaurant.resellerId ?? '')).single
  // Copied before the update, because `stored` is the live row and would otherwise be compared
  // with itself.
  const password = stored.smtpPassword
  const { value } = (await client.get('/reseller-panel/email-config')).data
  expect(value).toMatchObject({ hasPassword: true, smtpPassword: '********' })
  // Returns the settings as they were read, mask included, as a form does whose password field
  // wasn't touched.
  await client.put('/reseller-panel/email-config', { ...value, fromName: 'Kurye' })
  expect([stored.fromName, stored.smtpPassword]).toEqual(['Kurye', password])
})
