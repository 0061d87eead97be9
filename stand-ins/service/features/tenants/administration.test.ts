/*
 * Drives the service through its routes with test clients signed in as different demo users. One
 * service and its demo data are created for the whole run, and the tests change them: one closes
 * an account, another turns off a business's web login. A new test must therefore allow for what
 * earlier ones leave behind. What the routes don't give out, such as a request's id or its owner's
 * confirmation, is reached through the deletion request table directly.
 */
import { expect, test } from 'vitest'
import { createService } from '../../service'
import { clientOf, outcome } from '../../testClient'
import { deletionRequests, ownerConfirms } from './deletionRequests'

const service = createService({ log: () => {} })
const { people, restaurant, salon } = service.demo
const admin = clientOf(service, people.admin)

test('a request to delete an account waits for the owner of its address, then closes the account', async () => {
  const requests = '/admin/account-deletion-requests'
  // The request carries the address in upper case, while the sign-in below uses it as stored, so
  // the account is found only if letter case is ignored.
  const email = people.suspendedOwner.email.toUpperCase()
  expect((await admin.post(requests, { email })).data).toEqual({ merged: false, verificationEmailSent: true })
  expect((await admin.post(requests, { email, reason: 'KVKK' })).data.merged).toBe(true)
  // The answers hold no id. The second post was merged into the first request, so the last row is
  // still that one.
  const request = deletionRequests(service).all.at(-1)
  if (!request) throw new Error('Nothing was recorded')
  const suspend = () => admin.post(`${requests}/${request.id}/suspend`)
  // Refused because isVerified is still false; the same call succeeds once the owner has
  // confirmed.
  expect(outcome(await suspend())).toEqual([409, 'REQUEST_CHANGED'])

  ownerConfirms(request)
  expect(outcome(await admin.post(`${requests}/${request.id}/resend-verification`))).toEqual([
    409,
    'REQUEST_ALREADY_VERIFIED',
  ])
  expect((await suspend()).status).toBe(204)
  const signIn = { email: people.suspendedOwner.email, password: 'demo1234' }
  expect((await clientOf(service).post('/auth/login', signIn)).status).toBe(401)
  expect(outcome(await suspend())).toEqual([409, 'REQUEST_NOT_PENDING'])
})

test('a stored password never comes back, and stays when its mask does', async () => {
  const config = `/tenants/${salon.id}/sms-config`
  await admin.put(config, { userCode: '8500', password: 'gizli', msgHeader: 'DEFNE' })
  const { data } = await admin.get(config)
  expect(data.value.password).toBe('********')
  // Sends the mask back as the password, as a form would, and empties the header, which is why the
  // test below reports a failure.
  await admin.put(config, { ...data.value, msgHeader: '' })
  expect((await admin.post(`${config}/test`, { testPhone: '0532 000 14 52' })).data.value.isSuccess).toBe(false)
  expect((await admin.get(config)).data.value).toMatchObject({ userCode: '8500', password: '********' })
})

test('support signs in where the browser is closed to the business', async () => {
  restaurant.webLoginEnabled = false
  const { data: support } = await admin.post(`/tenants/${restaurant.id}/support-user`)
  const signIn = ({ email, password }: { email: string; password: string }) =>
    clientOf(service).post('/auth/login', { email, password }, { headers: { 'X-Client-Platform': 'web' } })
  expect(outcome(await signIn(people.owner))).toEqual([403, 'WEB_LOGIN_DISABLED'])
  expect((await signIn(support)).status).toBe(200)
})

test("a business finds its own suggestions in the catalogue, and a category in use can't be deleted", async () => {
  const names = async (person: 'owner' | 'salonOwner' | 'admin', query = '') => {
    const { data } = await clientOf(service, people[person]).get(`/global-catalog/units${query}`)
    return data.map(({ name }: { name: string }) => name)
  }
  expect(await names('owner')).toContain('Tepsi')
  // Even with inactive units included, another business doesn't see the suggestion.
  expect(await names('salonOwner', '?includeInactive=true')).not.toContain('Tepsi')
  expect(await names('admin', '?includeInactive=true')).toContain('Tepsi')
  expect((await admin.delete('/global-catalog/categories/food')).status).toBe(409)
})
