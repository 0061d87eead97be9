/*
 * Checks the branch rules through the HTTP routes, with a new service for each test so that
 * changes don't carry over. The tests rely on the order of the seeded branches.
 */
import { beforeEach, expect, test } from 'vitest'
import { createService, type Service } from '../../service'
import { clientOf, outcome } from '../../testClient'
import { staff } from '../staff/staff'
import { branches } from './branches'

let service: Service
let owner: ReturnType<typeof clientOf>
beforeEach(() => {
  service = createService()
  owner = clientOf(service, service.demo.people.owner)
})

test('one branch is the default, stays open and can’t be removed', async () => {
  const [first, second] = branches(service.demo.restaurant).all.map(({ id }) => `/branches/${id}`)
  // Optional fields that the request leaves out come back empty, although this branch was seeded
  // with a code and a city.
  expect((await owner.put(`${second}`, { name: 'Dükkân', isActive: false })).data).toMatchObject({ code: '', city: '' })
  // The branch was closed just above, so it can't become the default until it is reopened.
  expect((await owner.post(`${second}/set-default`)).status).toBe(409)
  await owner.put(`${second}`, { isActive: true })
  await owner.post(`${second}/set-default`)
  expect(branches(service.demo.restaurant).all.map(({ isDefault }) => isDefault)).toEqual([false, true, false])
  // The default has moved: the second branch is now protected and the first can go.
  expect((await owner.delete(`${second}`)).status).toBe(409)
  expect((await owner.delete(`${first}`)).status).toBe(204)
})

test('staff see their own branches, and nothing once they have left', async () => {
  const { restaurant, people } = service.demo
  const [, shop] = branches(restaurant).all
  const [member] = staff(restaurant).all
  const emre = clientOf(service, people.staff)
  await owner.post('/branches/assign-staff', { staffId: member?.id, branchIds: [shop?.id] })
  expect((await emre.get('/branches/my')).data).toEqual([shop])
  await owner.put(`/staff/${member?.id}/status`, { isActive: false })
  // Deactivating the staff member makes their next request fail with 401, not return an empty
  // list.
  expect(outcome(await emre.get('/branches/my'))).toEqual([401, undefined])
})
