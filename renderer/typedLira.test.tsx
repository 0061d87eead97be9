/*
 * Types amounts in Turkish notation into four forms and checks the number that the demo service
 * stores: the dot groups thousands, so "1.250" must become 1250 and not 1.25. Each case only
 * describes its form, and one shared test body opens, fills and sends it.
 */
import { screen, waitFor, within } from '@testing-library/react'
import { expect, test } from 'vitest'
import { customers } from '../stand-ins/service/features/customers/customers'
import { bankAccounts } from '../stand-ins/service/features/finance/moneyHolders'
import { packages } from '../stand-ins/service/features/packages/packages'
import { balanceOf } from '../stand-ins/service/ledger'
import type { Service } from '../stand-ins/service/service'
import { openScreen } from './testScreen'

interface AmountForm {
  path: string
  person?: 'salonOwner'
  /** The button that opens the form. */
  open: string
  /** The text to type into each field. Keys are the beginnings of the fields' labels. */
  fields: Record<string, string>
  submit: string
  /**
   * Reads the amount from the service's own data, not from the screen.
   */
  stored: (demo: Service['demo']) => number | undefined
}

test.each<[string, AmountForm]>([
  [
    'the price of a package',
    {
      path: '/packages',
      person: 'salonOwner',
      open: 'Yeni Paket',
      fields: { 'Paket Adi': 'Bakım', Fiyat: '1.250', Seans: '5', Gecerlilik: '90' },
      submit: 'Olustur',
      // The new record is expected at the end, behind those of the demo.
      stored: ({ salon }) => packages(salon).all.at(-1)?.price,
    },
  ],
  [
    'the debt limit of a new customer',
    {
      path: '/customers',
      open: 'Yeni Müşteri',
      fields: { Ad: 'Can', Soyad: 'Er', Telefon: '0532 000 99 12', 'Borç Limiti': '1.250' },
      submit: 'Oluştur',
      stored: ({ restaurant }) => customers(restaurant).all.at(-1)?.debtLimit,
    },
  ],
  [
    'the debt limit of a known customer',
    {
      path: '/customers/nermin-ozturk',
      open: 'Düzenle',
      fields: { 'Borç Limiti': '1.250' },
      submit: 'Güncelle',
      stored: ({ restaurant }) => customers(restaurant).get('nermin-ozturk').debtLimit,
    },
  ],
  [
    'an account that starts overdrawn',
    {
      path: '/bank-accounts',
      open: 'Yeni Hesap',
      fields: { 'Hesap Adı': 'Kredili', 'Açılış Bakiyesi': '-1.250' },
      submit: 'Kaydet',
      // The typed balance is negative, so the sign is turned to let all cases expect 1250.
      stored: ({ restaurant }) => -balanceOf(restaurant, bankAccounts(restaurant).all.at(-1)?.id ?? ''),
    },
  ],
])('%s is stored as it was typed', async (_, { path, person, open, fields, submit, stored }) => {
  // Without a person, undefined is passed on and the default, the owner, applies.
  const { user, service } = await openScreen(path, { person })
  await user.click(await screen.findByRole('button', { name: open }))
  const send = await screen.findByRole('button', { name: submit })
  const dialog = within(screen.getByRole('dialog'))
  // Only some forms ask for a bank; elsewhere this is null and the step is skipped.
  const bank = dialog.queryByRole<HTMLSelectElement>('combobox', { name: /^Banka/ })
  if (bank) {
    // The banks may arrive after the form has opened, so this waits until there is a second option
    // to choose.
    await waitFor(() => expect(bank.options.length).toBeGreaterThan(1))
    await user.selectOptions(bank, bank.options[1] ?? [])
  }
  for (const [label, text] of Object.entries(fields)) {
    // Labels are matched by their beginning, and the first match counts.
    const [field] = dialog.getAllByLabelText(new RegExp(`^${label}`))
    if (!field) throw new Error(`No field "${label}"`)
    // A known customer's field may already hold a limit, to which the typed text would otherwise
    // be added.
    await user.clear(field)
    await user.type(field, text)
  }
  await user.click(send)
  await waitFor(() => expect(stored(service.demo)).toBe(1250))
})
