import { screen, within } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { QuoteRequestStatus } from '@/services/enums/purchasing'
import { connections } from '../stand-ins/service/features/marketplaces/connections'
import { dishNamed } from '../stand-ins/service/features/menu/menu'
import { products } from '../stand-ins/service/features/products/products'
import { quoteRequests } from '../stand-ins/service/features/purchasing/quoteRequests'
import { suppliers } from '../stand-ins/service/features/suppliers/suppliers'
import type { Tenant } from '../stand-ins/service/people'
import { openScreen, seeChangedFigures } from './testScreen'

type Change = (tenant: Tenant) => object | undefined

test.each<[path: string, row: RegExp, change: Change, done: string]>([
  [
    '/suppliers',
    /^Temiz Ev/,
    tenant =>
      Object.assign(suppliers(tenant).all.find(({ name }) => name.startsWith('Temiz Ev')) ?? {}, { name: 'Pak' }),
    'Tedarikçi başarıyla silindi',
  ],
  [
    '/products',
    /^Baldo/,
    tenant =>
      Object.assign(products(tenant).all.find(({ name }) => name.startsWith('Baldo')) ?? {}, { name: 'Osmancık' }),
    'Ürün başarıyla silindi',
  ],
  [
    '/quote-requests',
    /Taslak/,
    tenant =>
      quoteRequests(tenant)
        .all.find(({ status }) => status === QuoteRequestStatus.Draft)
        ?.lines.pop(),
    'Teklif talebi silindi',
  ],
  [
    '/menu-settings',
    /^Tavuk Şiş/,
    tenant => Object.assign(dishNamed(tenant, 'Tavuk Şiş') ?? {}, { price: 999 }),
    'Menü öğesi başarıyla silindi',
  ],
])('%s: nothing is deleted that a colleague has just changed', async (path, row, change, done) => {
  const { service, user } = await openScreen(path)
  const [found = document.body] = await screen.findAllByRole('row', { name: row })
  await user.click(within(found).getByRole('button', { name: 'Sil' }))
  expect(change(service.demo.restaurant)).toBeDefined()
  const confirm = within(await screen.findByRole('alertdialog')).getByRole('button', { name: /Sil$/ })
  await user.click(confirm)
  await seeChangedFigures()
  await user.click(confirm)
  await screen.findByText(done)
})

test('no marketplace account is deleted that a colleague has just changed', async () => {
  vi.stubGlobal('confirm', () => true)
  const { service, user } = await openScreen('/marketplace-integrations')
  const { all } = connections(service.demo.restaurant)
  const card = within((await screen.findByText('Pazar Meydanı')).closest('li') ?? document.body)
  const account = all.find(({ displayName }) => displayName === 'Pazar Meydanı')
  Object.assign(account ?? {}, { isActive: false })
  await user.click(card.getByRole('button', { name: 'Sil' }))
  await seeChangedFigures()
  await user.click(card.getByRole('button', { name: 'Sil' }))
  await screen.findByText('Bağlantı silindi')
})
