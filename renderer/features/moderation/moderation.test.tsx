import { screen, waitFor, within } from '@testing-library/react'
import { expect, test } from 'vitest'
import { OnlineApprovalStatus as Status } from '@/services/enums/approval'
import { openScreen, seeChangedFigures } from '@/testScreen'
import { reviewed } from '../../../stand-ins/service/features/products/onlineApproval'
import { products } from '../../../stand-ins/service/features/products/products'
import { createService } from '../../../stand-ins/service/service'

test('a product that a colleague has just rejected isn’t approved unseen', async () => {
  const service = createService({ log: () => {} })
  const { restaurant } = service.demo
  const [product, next] = products(restaurant).all.filter(({ isActive }) => isActive)
  if (!product || !next) throw new Error('The demo has no products')
  for (const one of [product, next])
    Object.assign(one, { onlineApprovalStatus: Status.Pending, onlineSubmittedAt: '2026-01-01T12:00:00Z' })
  const { user } = await openScreen('/admin/product-approvals', { service, person: 'admin' })
  await user.click(await screen.findByRole('button', { name: new RegExp(restaurant.name) }))
  const approve = async (name: string) => {
    // Both products have a button of this name, so it is looked up within the product's own row.
    const row = (await screen.findByText(name)).closest('li') ?? document.body
    await user.click(within(row).getByRole('button', { name: 'Onayla' }))
  }
  // The list must be on screen before the rejection; otherwise it would load the product as
  // already rejected.
  await screen.findByText(product.name)
  Object.assign(product, reviewed(Status.Rejected, 'Alkol'))
  await approve(product.name)
  await seeChangedFigures()
  expect(product.onlineApprovalStatus).toBe(Status.Rejected)
  await approve(next.name)
  // The approval reaches the service some time after the click, so this has to wait.
  await waitFor(() => expect(next.onlineApprovalStatus).toBe(Status.Approved))
})
