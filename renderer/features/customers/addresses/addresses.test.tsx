/*
 * Tests the address list with its form, and the address select of a document, against an API kept
 * in memory. Each test hands its own records to `createApi` and keeps a reference to them or to
 * the API, so it can check what was stored or change it behind the screen's back. Reads return
 * copies while writes change the stored objects in place; that difference is what lets a test play
 * a colleague.
 */
import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { render, screen, within } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { type ReactElement, useState } from 'react'
import { Toaster } from 'react-hot-toast'
import { afterEach, expect, test, vi } from 'vitest'
import type { SavedAddress } from '@/services/api/addresses'
import { seeChangedFigures } from '@/testScreen'
import { AddressManager } from '../AddressManager'
import { SavedAddressSelect } from '../SavedAddressSelect'
import type { SavedAddressesApi } from '../savedAddresses'

// The first test replaces `confirm`; without this the replacement would stay for the tests after
// it.
afterEach(() => vi.unstubAllGlobals())

/** Keeps addresses as the server does: one default for each owner. */
function createApi(stored: Record<string, SavedAddress[]>): SavedAddressesApi {
  // Read at each call, so addresses added or removed meanwhile are taken into account.
  const all = () => Object.values(stored)
  return {
    // The copy keeps the screen on what it has read: a later change to `stored` stays unseen until
    // the next read. An unknown owner has no addresses.
    getAll: async ownerId => structuredClone(stored[ownerId] ?? []),
    create: async (ownerId, address) => {
      // The id is fixed, so a test can add one address before ids repeat.
      stored[ownerId]?.push({ ...address, id: 'new' })
    },
    update: async (id, changed) => {
      // Keys in `changed` overwrite the record even when their value is undefined, so a cleared
      // district really disappears.
      for (const address of all().flat()) if (address.id === id) Object.assign(address, changed)
    },
    delete: async id => {
      // Empties and refills the same array, so a test's reference such as `stored.c1` stays valid.
      // The filtered items are spread before `splice` runs, so nothing is lost.
      for (const list of all()) list.splice(0, list.length, ...list.filter(address => address.id !== id))
    },
    setDefault: async id => {
      for (const address of all().flat()) address.isDefault = address.id === id
    },
  }
}

/**
 * A new client for each call keeps cached addresses of one test out of the next.
 */
const show = (screenPart: ReactElement) =>
  render(<QueryClientProvider client={new QueryClient()}>{screenPart}</QueryClientProvider>)

/**
 * Tests that write spread these records into copies, because the API changes its stored objects.
 */
const office = { id: 'a1', addressType: 0, addressTitle: 'Merkez Ofis', city: 'Ankara', isDefault: true }
const depot = {
  id: 'a2',
  addressType: 2,
  addressTitle: 'Depo',
  address: 'Sanayi Cad. 5',
  city: 'Adana',
  district: 'Seyhan',
}

test('addresses are added, made the default, changed and deleted', async () => {
  const user = userEvent.setup()
  const stored = { c1: [{ ...office }] }
  const api = createApi(stored)
  show(<AddressManager entityId="c1" entityType="customer" api={api} />)
  await screen.findByText('Adresler (1)')

  await user.click(screen.getByRole('button', { name: 'Adres Ekle' }))
  // Sent without a title, so the form must stay open and store nothing. The count of 2 further
  // down would be 3 if this click had added an address.
  await user.click(screen.getByRole('button', { name: 'Ekle' }))
  await user.type(screen.getByRole('textbox', { name: /Adres Başlığı/ }), 'Depo')
  // The button's name holds the label and the current value, such as "İl Ankara". The space in
  // `/^İl /` keeps the pattern from matching "İlçe".
  const choose = async (field: RegExp, option: string) => {
    await user.click(screen.getByRole('button', { name: field }))
    await user.click(await screen.findByRole('option', { name: option }))
  }
  // The city has to come first, as the district is disabled without one.
  await choose(/^İl /, 'Adana')
  await choose(/^İlçe/, 'Seyhan')
  await user.click(screen.getByRole('button', { name: 'Ekle' }))
  const row = (await screen.findByText('Seyhan, Adana')).closest('li') ?? document.body
  expect(stored.c1).toHaveLength(2)
  // The country comes from the form's default, and the untouched checkbox is sent as false.
  expect(stored.c1[1]).toMatchObject({ addressTitle: 'Depo', countryCode: 'TR', isDefault: false })

  await user.click(within(row).getByRole('button', { name: 'Varsayılan yap' }))
  await within(row).findByText('Varsayılan')
  await user.click(within(row).getByRole('button', { name: 'Düzenle' }))
  // Choosing another city clears Seyhan, so the row then reads "Ankara" alone.
  await choose(/^İl /, 'Ankara')
  await user.click(screen.getByRole('button', { name: 'Güncelle' }))
  await within(row).findByText('Ankara')

  // Declining the question must leave both addresses in place.
  vi.stubGlobal('confirm', () => false)
  await user.click(within(row).getByRole('button', { name: 'Sil' }))
  expect(stored.c1).toHaveLength(2)
  vi.stubGlobal('confirm', () => true)
  await user.click(within(row).getByRole('button', { name: 'Sil' }))
  await screen.findByText('Adresler (1)')
  // Opens the form for the address that is left and then deletes that address: the form has to go
  // with it, or it would offer to update a record that no longer exists.
  await user.click(screen.getByRole('button', { name: 'Düzenle' }))
  await screen.findByRole('button', { name: 'Güncelle' })
  await user.click(screen.getByRole('button', { name: 'Sil' }))
  await screen.findByText('Henüz adres eklenmemiş')
  expect(screen.queryByRole('button', { name: 'Güncelle' })).toBeNull()
})

test('a district is not saved with a city that a colleague has chosen meanwhile', async () => {
  const user = userEvent.setup()
  const stored = { c1: [{ ...depot }] }
  // This is the very object that the API holds, so assigning to it below acts as a colleague's
  // save.
  const [address] = stored.c1
  show(
    <>
      <AddressManager entityId="c1" entityType="customer" api={createApi(stored)} />
      <Toaster />
    </>,
  )
  await user.click(await screen.findByRole('button', { name: 'Düzenle' }))
  // The user changes the district alone; the city stays as it was read.
  await user.click(screen.getByRole('button', { name: /^İlçe/ }))
  await user.click(await screen.findByRole('option', { name: 'Ceyhan' }))
  Object.assign(address ?? {}, { city: 'Ankara', district: 'Çankaya' })
  await user.click(screen.getByRole('button', { name: 'Güncelle' }))
  await seeChangedFigures()
  // Neither Ceyhan nor a mix of both edits was stored.
  expect(address).toMatchObject({ city: 'Ankara', district: 'Çankaya' })
  // The form has taken over the colleague's city, so the user sees what the address now is.
  screen.getByRole('button', { name: 'İl Ankara' })
})

test('a stored city and district are shown even if the list of places lacks them', async () => {
  const user = userEvent.setup()
  const api = createApi({ c1: [{ ...office, city: 'Mersin', district: 'Merkez' }] })
  show(<AddressManager entityId="c1" entityType="customer" api={api} />)
  await user.click(await screen.findByRole('button', { name: 'Düzenle' }))
  expect(screen.getByRole('button', { name: 'İl Mersin' })).toBeTruthy()
  expect(screen.getByRole('button', { name: 'İlçe Merkez' })).toBeTruthy()
})

/**
 * A small document form that owns the customer and the chosen address, as `SavedAddressSelect`
 * reports its choice through a callback. The output shows the id for the tests.
 */
function SaleForm({ api }: { api: SavedAddressesApi }) {
  const [customer, setCustomer] = useState('c1')
  const [address, setAddress] = useState<SavedAddress>()
  const changeCustomer = () => {
    setCustomer('c2')
    // The address belongs to the former customer, so it is dropped together with the change.
    setAddress(undefined)
  }
  return (
    <>
      <SavedAddressSelect
        entityId={customer}
        entityType="customer"
        api={api}
        selectedAddressId={address?.id}
        onAddressSelect={setAddress}
      />
      <output>{address?.id}</output>
      <button type="button" onClick={changeCustomer}>
        other
      </button>
    </>
  )
}

test('a document takes the default address of its customer, until the user chooses', async () => {
  const user = userEvent.setup()
  // The second customer gets the depot under another id, so the two defaults can be told apart.
  const api = createApi({ c1: [office, depot], c2: [{ ...depot, id: 'b1', isDefault: true }] })
  show(<SaleForm api={api} />)
  // Addresses arrive later than the first render, hence the polling. An `output` element has the
  // role "status".
  await expect.poll(() => screen.getByRole('status').textContent).toBe('a1')
  await user.selectOptions(screen.getByRole('combobox', { name: 'Adres' }), 'Depo (Sevk Adresi)')
  // The user's choice stands, although a1 is still marked as the default.
  expect(screen.getByRole('status').textContent).toBe('a2')
  screen.getByText('Sanayi Cad. 5, Seyhan, Adana')
  await user.click(screen.getByText('other'))
  await expect.poll(() => screen.getByRole('status').textContent).toBe('b1')
})
