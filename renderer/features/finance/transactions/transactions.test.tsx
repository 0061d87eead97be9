/*
 * Drives the transactions page as an owner and enters an expense paid by bank transfer. The first
 * answer is dropped, the same dialog is submitted again, and the bank balance shows how often the
 * expense was booked.
 */
import { screen, within } from '@testing-library/react'
import { expect, test } from 'vitest'
import { openScreen } from '@/testScreen'
import { clientOf } from '../../../../stand-ins/service/testClient'

test('an expense is booked once although the answer got lost', async () => {
  const { user, service } = await openScreen('/transactions', { person: 'salonOwner' })
  const api = clientOf(service, service.demo.people.salonOwner)
  const bankBalance = async () => (await api.get('/bank-accounts')).data.items[0].balance
  const before = await bankBalance()

  await user.click(await screen.findByRole('button', { name: 'Yeni Islem' }))
  const dialog = within(screen.getByRole('dialog'))
  await user.click(dialog.getByRole('radio', { name: 'Gider' }))
  // Typed with a decimal comma, which stands for 1250.5.
  await user.type(dialog.getByRole('textbox', { name: /^Tutar/ }), '1250,50')
  // The categories have to arrive before one can be selected.
  await dialog.findByRole('option', { name: 'Malzeme' })
  await user.selectOptions(dialog.getByRole('combobox', { name: /^Kategori/ }), 'Malzeme')
  await user.click(dialog.getByRole('radio', { name: 'Havale/EFT' }))
  const account = await dialog.findByRole('option', { name: /Salon Hesabı/ })
  await user.selectOptions(dialog.getByRole('combobox', { name: /^Banka/ }), account)
  service.next.drop('/transactions')
  await user.click(dialog.getByRole('button', { name: 'Ekle' }))
  await dialog.findByRole('alert')
  // The dialog must still be open with its values, so this repeats the same entry.
  await user.click(dialog.getByRole('button', { name: 'Ekle' }))
  await screen.findByText('İşlem başarıyla eklendi')
  // A second booking would have lowered the balance by 2501. The comparison allows for
  // floating-point rounding.
  expect(await bankBalance()).toBeCloseTo(before - 1250.5)
})
