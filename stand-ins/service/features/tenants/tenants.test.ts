/*
 * Runs two checks against one shared service: opening a business over HTTP and signing in as its
 * new owner, then hiding a module for everyone and reopening it for a single business.
 */
import { expect, test } from 'vitest'
import { createService } from '../../service'
import { clientOf } from '../../testClient'

const service = createService()
const { people, restaurant } = service.demo

test('a new business starts with its modules and modes, and its owner signs in', async () => {
  const { data } = await clientOf(service, people.reseller).post('/tenants', {
    name: 'Çiğdem Pastanesi',
    ownerFirstName: 'Çiğdem',
    ownerLastName: 'Uçar',
    ownerPhone: '0538 000 12 34',
    ownerEmail: 'Cigdem@pastane.test',
    ownerPassword: 'pastane1',
  })
  // The address was typed with a capital C above, so signing in with small letters also shows that
  // its case doesn't matter.
  const signedIn = await clientOf(service).post('/auth/login', { email: 'cigdem@pastane.test', password: 'pastane1' })
  expect(signedIn.data.tenant).toMatchObject({ id: data.tenantId, schemaName: 'cigdem_pastanesi' })
  const headers = { Authorization: `Bearer ${signedIn.data.token}` }
  expect((await clientOf(service).get('/settings/modules', { headers })).data).toHaveLength(90)
  expect((await clientOf(service).get('/business-modes', { headers })).data).toHaveLength(7)
})

test('a module that the platform hides can be opened for one business', async () => {
  const admin = clientOf(service, people.admin)
  // Asks anew on each call, so the same helper shows what each owner is offered before and after a
  // change.
  const offered = async (person: 'owner' | 'salonOwner') => {
    const { data } = await clientOf(service, people[person]).get('/settings/modules')
    return data.some(({ moduleKey }: { moduleKey: string }) => moduleKey === 'pos')
  }
  await admin.put('/admin/config/modules', [{ moduleKey: 'pos', isVisible: false }])
  expect([await offered('owner'), await offered('salonOwner')]).toEqual([false, false])
  // The business's own entry outweighs the platform's: "pos" returns for the restaurant but stays
  // hidden for the salon.
  await admin.put(`/tenants/${restaurant.id}/modules`, [{ moduleKey: 'pos', isRestricted: false }])
  expect([await offered('owner'), await offered('salonOwner')]).toEqual([true, false])
})
