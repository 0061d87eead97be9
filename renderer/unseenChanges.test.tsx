import { screen, within } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { QuoteRequestStatus } from '@/services/enums/purchasing'
import { connections } from '../stand-ins/service/features/marketplaces/connections'
import { menuItems } from '../stand-ins/service/features/menu/menu'
import { products } from '../stand-ins/service/features/products/products'
import { quoteRequests } from '../stand-ins/service/features/purchasing/quoteRequests'
import { suppliers } from '../stand-ins/service/features/suppliers/suppliers'
import type { Tenant } from '../stand-ins/service/people'
import { openScreen, seeChangedFigures } from './testScreen'

/**
 * Returns the changed object or the removed line. Undefined means that nothing was changed, as
 * when `pop` finds no lines, and fails the test early.
 */
type Change = (tenant: Tenant) => object | undefined

test.each<[path: string, row: RegExp, change: Change, done: string]>([
  [
    '/suppliers',
    /^Temiz Ev/,
    tenant => Object.assign(suppliers(tenant).getBy({ name: 'Temiz Ev Dağıtım' }), { name: 'Pak' }),
    'Tedarikçi başarıyla silindi',
  ],
  [
    '/products',
    /^Baldo/,
    tenant => Object.assign(products(tenant).getBy({ name: 'Baldo Pirinç 1 kg' }), { name: 'Osmancık' }),
    'Ürün başarıyla silindi',
  ],
  [
    '/quote-requests',
    /Taslak/,
    tenant => quoteRequests(tenant).getBy({ status: QuoteRequestStatus.Draft }).lines.pop(),
    'Teklif talebi silindi',
  ],
  [
    '/menu-settings',
    /^Tavuk Şiş/,
    tenant => Object.assign(menuItems(tenant).getBy({ name: 'Tavuk Şiş' }), { price: 999 }),
    'Menü öğesi başarıyla silindi',
  ],
])('%s: nothing is deleted that a colleague has just changed', async (path, row, change, done) => {
  const { service, user } = await openScreen(path)
  // `findAllByRole` rejects when no row matches, so the fallback only satisfies the type checker.
  const [found = document.body] = await screen.findAllByRole('row', { name: row })
  await user.click(within(found).getByRole('button', { name: 'Sil' }))
  // The change falls between opening the dialog and confirming, so the user decides on outdated
  // data.
  expect(change(service.demo.restaurant)).toBeDefined()
  const confirm = within(await screen.findByRole('alertdialog')).getByRole('button', { name: /Sil$/ })
  // The same button element is clicked twice, so the dialog has to stay open and keep it after the
  // first refusal.
  await user.click(confirm)
  await seeChangedFigures()
  await user.click(confirm)
  await screen.findByText(done)
})

test('no marketplace account is deleted that a colleague has just changed', async () => {
  // This screen asks through the browser's own `confirm`, which the stub answers at once. That
  // leaves no pause between click and deletion, so the change has to be made before the first
  // click.
  vi.stubGlobal('confirm', () => true)
  const { service, user } = await openScreen('/marketplace-integrations')
  const card = within((await screen.findByText('Pazar Meydanı')).closest('li') ?? document.body)
  connections(service.demo.restaurant).getBy({ displayName: 'Pazar Meydanı' }).isActive = false
  await user.click(card.getByRole('button', { name: 'Sil' }))
  await seeChangedFigures()
  await user.click(card.getByRole('button', { name: 'Sil' }))
  await screen.findByText('Bağlantı silindi')
})
