import { screen, waitFor, within } from '@testing-library/react'
import { expect, test } from 'vitest'
import { openScreen } from '@/testScreen'
import { windowPlace } from '@/ui/unsavedChanges'
import { sumMoney } from '@/utils/money'
import { cashRegisters } from '../../../../stand-ins/service/features/finance/moneyHolders'
import { printers } from '../../../../stand-ins/service/features/printers/printers'
import { balanceOf } from '../../../../stand-ins/service/ledger'
import { createService } from '../../../../stand-ins/service/service'

const openReceipt = async (user: Awaited<ReturnType<typeof openScreen>>['user'], paidBy: string) => {
  const row = (await screen.findAllByRole('row', { name: new RegExp(`Ödendi.*${paidBy}`) }))[0]
  if (!row) throw new Error(`No receipt paid by ${paidBy}`)
  await user.click(within(row).getByRole('button', { name: 'Detay' }))
  return within(await screen.findByRole('dialog', { name: 'Fiş Detayı' }))
}

test('a receipt is given back with a reason, and its money leaves the register', async () => {
  const { service, user } = await openScreen('/receipts')
  const { restaurant } = service.demo
  const balance = () => sumMoney(cashRegisters(restaurant).all.map(({ id }) => balanceOf(restaurant, id)))
  const before = balance()
  const detail = await openReceipt(user, 'Nakit')
  await user.click(detail.getByRole('button', { name: 'İptal / İade' }))
  const dialog = within(await screen.findByRole('dialog', { name: 'Fişi iptal / iade et' }))
  await dialog.findByText(/^Kasa: .* — 95,00 ₺$/)
  await user.type(dialog.getByRole('textbox'), 'ab')
  await user.click(dialog.getByRole('button', { name: 'İptal / İade Et' }))
  expect(dialog.getByRole('alert').textContent).toBe('Neden en az 3 karakter olmalı')
  await user.click(dialog.getByRole('button', { name: 'Yanlış hesap' }))
  await user.click(dialog.getByRole('button', { name: 'İptal / İade Et' }))
  await detail.findByText(/^Bu fiş iptal\/iade edildi — .*, Selin Aydın: Yanlış hesap$/)
  expect(detail.queryByRole('button', { name: 'İptal / İade' })).toBeNull()
  expect(balance()).toBe(before - 95)
})

test('a receipt that another device has reversed meanwhile says so and shows it', async () => {
  const { service, user } = await openScreen('/receipts')
  const detail = await openReceipt(user, 'Nakit')
  await user.click(detail.getByRole('button', { name: 'İptal / İade' }))
  const dialog = within(await screen.findByRole('dialog', { name: 'Fişi iptal / iade et' }))
  await dialog.findByText(/^Kasa:/)
  service.next.answer(409, { errorCode: 'VERSION_CONFLICT' })
  await user.click(dialog.getByRole('button', { name: 'Mükerrer fiş' }))
  await user.click(dialog.getByRole('button', { name: 'İptal / İade Et' }))
  await screen.findByText('Fiş başka bir cihazda değişti; liste yenilendi. Lütfen tekrar deneyin.')
  await waitFor(() => expect(screen.queryByRole('dialog', { name: 'Fişi iptal / iade et' })).toBeNull())
})

test('staff see why they can’t give money back', async () => {
  const service = createService({ log: () => {} })
  service.demo.people.staff.moduleKeys.push('receipts')
  const { user } = await openScreen('/receipts', { service, person: 'staff' })
  const detail = await openReceipt(user, 'Nakit')
  detail.getByText('Fiş iptal/iade yalnız işletme sahibi tarafından yapılabilir')
})

test('a receipt for which there is no printer says so', async () => {
  const { service, user } = await openScreen('/receipts')
  const all = printers(service.demo.restaurant)
  for (const { id } of [...all.all]) all.remove(id)
  const detail = await openReceipt(user, 'Nakit')
  await user.click(detail.getByRole('button', { name: 'Yazdır' }))
  await screen.findByText(/^Fiş basılamadı: uygun yazıcı yok/)
})

test('money that a reversal left in the register stays told until the user closes the receipt', async () => {
  const { service, user } = await openScreen('/receipts')
  const detail = await openReceipt(user, 'Nakit')
  await user.click(detail.getByRole('button', { name: 'İptal / İade' }))
  const dialog = within(await screen.findByRole('dialog', { name: 'Fişi iptal / iade et' }))
  await dialog.findByText(/^Kasa:/)
  service.next.answer(200, { unmatchedAmount: 95 }, '/pos/orders/')
  await user.click(dialog.getByRole('button', { name: 'Yanlış hesap' }))
  await user.click(dialog.getByRole('button', { name: 'İptal / İade Et' }))
  await screen.findByText(/95,00 ₺ kasa\/bankadan düşülmedi/)
  await user.keyboard('{Escape}')
  screen.getByText(/95,00 ₺ kasa\/bankadan düşülmedi/)
  // Leaving the page is asked about.
  expect(windowPlace.hasUnsaved()).toBe(true)
})
