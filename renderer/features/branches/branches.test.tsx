import { screen, waitFor, within } from '@testing-library/react'
import { expect, test } from 'vitest'
import { useAuthStore } from '@/services/session'
import { openScreen } from '@/testScreen'
import { branches } from '../../../stand-ins/service/features/branches/branches'

test('a branch changed meanwhile is edited as it is now; a deleted one is left by the session', async () => {
  const { user, service } = await openScreen('/branches')
  const rows = branches(service.demo.restaurant)
  const shop = rows.getBy({ name: 'Çarşı Dükkânı' })
  const row = async () => within(await screen.findByRole('row', { name: /Çarşı Dükkânı/ }))
  await row()
  shop.address = 'Yeni Sokak No: 3'
  await user.click((await row()).getByRole('button', { name: 'Düzenle' }))
  await user.clear(await screen.findByLabelText('Kod'))
  await user.click(screen.getByRole('button', { name: 'Kaydet' }))
  await screen.findByText('Şube başarıyla güncellendi')
  expect(shop).toMatchObject({ code: '', address: 'Yeni Sokak No: 3' })
  // Until the list shows the empty code, a deletion is held back.
  await (await row()).findByRole('cell', { name: '-' })

  await waitFor(() => expect(useAuthStore.getState().branches).toHaveLength(2))
  await useAuthStore.getState().setActiveBranch(shop.id)
  await user.click((await row()).getByRole('button', { name: 'Sil' }))
  await user.click(screen.getByRole('button', { name: 'Evet, Sil' }))
  await screen.findByText('Şube başarıyla silindi')
  await waitFor(() => expect(useAuthStore.getState().activeBranchId).toBe(rows.all[0]?.id))
})

test('an invitation that was begun is still there later, and is cancelled without a question', async () => {
  const { user } = await openScreen('/branch-system')
  const open = () => user.click(screen.getByRole('button', { name: 'Davet Kodu Oluştur' }))
  await screen.findByText('Defne Güzellik Salonu')
  await open()
  await user.type(await screen.findByLabelText('Açıklama (Opsiyonel)'), 'Pendik')
  await user.keyboard('{Escape}')
  await open()
  expect(await screen.findByLabelText('Açıklama (Opsiyonel)')).toHaveProperty('value', 'Pendik')
  await user.click(screen.getByRole('button', { name: 'Oluştur' }))
  await screen.findByText('Davet kodu oluşturuldu')
  await waitFor(() => expect(screen.getAllByRole('button', { name: 'İptal Et' })).toHaveLength(2))
  await user.click(screen.getAllByRole('button', { name: 'İptal Et' })[0] ?? document.body)
  await waitFor(() => expect(screen.getAllByRole('button', { name: 'İptal Et' })).toHaveLength(1))
})

const cellsOf = (row: HTMLElement) =>
  within(row)
    .getAllByRole('cell')
    .map(cell => cell.textContent)

test('businesses are compared and added up, whatever their answers lack', async () => {
  const { user, service } = await openScreen('/branch-system')
  await screen.findByRole('table', { name: 'Şube karşılaştırması: Gelir' })
  const answer = (type: string, first: unknown, second: unknown) =>
    service.next.answer(
      200,
      {
        branches: [
          { tenantId: 'a', tenantName: 'Merkez', isCurrentTenant: true, reportData: first },
          { tenantId: 'b', tenantName: 'Şube', reportData: second },
        ],
      },
      `/branch-reports/${type}`,
    )
  answer('customer-stats', { totalCount: 3, totalRevenue: 0.125, avgSpend: 9 }, null)
  await user.click(screen.getByRole('tab', { name: 'Müşteriler' }))
  const customers = within(await screen.findByRole('table', { name: /Müşteriler/ }))
  expect(cellsOf(customers.getByRole('row', { name: /^TOPLAM/ })).slice(1, 6)).toEqual(['3', '0', '0', '₺0,13', '-'])

  const person = { firstName: 'Elif', lastName: 'Er', isOwner: true, completedAppointmentCount: 2, appointmentCount: 5 }
  answer('staff-accounting', { totals: { totalRevenue: 10, totalNetProfitability: -1234.5 }, items: [person] }, {})
  await user.click(screen.getByRole('tab', { name: 'Personel Muhasebesi' }))
  const staff = within(await screen.findByRole('table', { name: /Muhasebesi/ }))
  expect(cellsOf(staff.getByRole('row', { name: /^Merkez/ }))).toContain('₺-1.234,50')
  await user.click(staff.getByRole('button', { name: /^Merkez/ }))
  expect(cellsOf(staff.getByRole('row', { name: /^Elif Er \(Sahip\)/ }))).toContain('2/5')
  await user.click(staff.getByRole('button', { name: /^Şube/ }))
  expect(staff.queryByText(/Elif Er/)).toBeNull()

  service.next.answer(500, {}, '/branch-reports/stock')
  await user.click(screen.getByRole('tab', { name: 'Stok' }))
  await user.click(await screen.findByRole('button', { name: 'Tekrar Dene' }))
  await screen.findByRole('table', { name: /Stok/ })
  expect(screen.queryByRole('button', { name: '3 Ay' })).toBeNull()
})
