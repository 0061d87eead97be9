/*
 * Checks the selection in the product approval screen against the demo service. Two products await
 * review and are chosen; one is then changed behind the screen's back and the lists are refreshed.
 * The changed one must drop out of the selection, so that the approval reaches only the other.
 */
import { screen, waitFor } from '@testing-library/react'
import { expect, test } from 'vitest'
import { OnlineApprovalStatus } from '@/services/enums/approval'
import { createQueryClient } from '@/services/queryCache'
import { refreshSubjects } from '@/services/subjects'
import { showScreen, signInToDemo } from '@/testScreen'
import { awaitingReview } from '../../../../stand-ins/service/features/products/onlineApproval'
import { products } from '../../../../stand-ins/service/features/products/products'

test('a chosen product whose owner changes it is no longer chosen', async () => {
  const service = await signInToDemo({ person: 'admin' })
  const { restaurant } = service.demo
  restaurant.isOnlineSalesEnabled = true
  const [kept, changed] = products(restaurant).all.filter(({ isActive }) => isActive)
  for (const product of [kept, changed])
    Object.assign(product ?? {}, awaitingReview(restaurant), { onlineSubmittedAt: '2026-05-01T10:00:00Z' })
  // Created here rather than by the screen, because the test needs the same client later to
  // trigger the refresh.
  const queryClient = createQueryClient()
  const user = showScreen('/admin/product-approvals', queryClient)
  await user.click(await screen.findByRole('button', { name: new RegExp(restaurant.name) }))
  await user.click(await screen.findByRole('checkbox', { name: `${kept?.name} seç` }))
  await user.click(screen.getByRole('checkbox', { name: `${changed?.name} seç` }))
  screen.getByRole('button', { name: 'Seçilenleri onayla (2)' })

  // Changes the service's data directly, so the screen learns of it only through the refresh
  // below.
  Object.assign(changed ?? {}, awaitingReview(restaurant), { description: 'Tütün' })
  await refreshSubjects(queryClient, ['products'])
  await screen.findByRole('button', { name: 'Seçilenleri onayla (1)' })
  await user.click(screen.getByRole('button', { name: 'Seçilenleri onayla (1)' }))
  await waitFor(() => expect(screen.queryByRole('checkbox', { name: `${kept?.name} seç` })).toBeNull())
  // Checked after the approved product has left the list, when the decision has taken effect.
  expect(changed?.onlineApprovalStatus).toBe(OnlineApprovalStatus.Pending)
})
