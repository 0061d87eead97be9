/*
 * Adds a person to a table in one of two ways: a click on a customer found by search, or a guest's
 * name typed and submitted. Both go through the same `add` write, so they share its pending state,
 * messages and closing of the dialog. The form's submit button concerns the guest name alone; a
 * customer is sent as soon as the row is clicked.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import {
  customerCompany,
  customerName,
  customerSearchQuery,
  MIN_CUSTOMER_SEARCH_LENGTH,
} from '@/services/api/customers'
import { tableCustomersApi } from '@/services/api/restoTables'
import { FormField } from '@/ui/FormField'
import { QueryView } from '@/ui/QueryView'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextInput } from '@/ui/TextInput'
import { useWrite } from '@/ui/useWrite'
import { formatPhoneDisplay } from '@/utils/phones'

interface AddParticipantDialogProps {
  tableId: string
  onClose: () => void
}

export function AddParticipantDialog({ tableId, onClose }: AddParticipantDialogProps) {
  const [search, setSearch] = useState('')
  const [guestName, setGuestName] = useState('')
  // Built from the trimmed text on each render. Its result is shown only once that text reaches
  // `MIN_CUSTOMER_SEARCH_LENGTH`, so blanks around a single letter don't bring up a list.
  const found = useQuery(customerSearchQuery(search.trim()))
  // Takes either a customer's id or a bare name, never both. The key is passed on so that a
  // repeated request can be recognised as the same one. While the write is pending the customer
  // rows are disabled, so a second click can't add someone else.
  const add = useWrite({
    send: (participant: { customerId: string } | { name: string }, { idempotencyKey }) =>
      tableCustomersApi.add(tableId, participant, idempotencyKey),
    changes: ['floor'],
    done: 'Müşteri masaya eklendi',
    failed: 'Müşteri eklenemedi',
    onClose,
  })
  // A name of blanks only becomes '' and keeps the form from being submitted; the trimmed name is
  // also what gets sent.
  const name = guestName.trim()
  return (
    <RecordDialog
      title="Masaya Müşteri Ekle"
      onClose={onClose}
      onSubmit={() => add.run({ name })}
      canSubmit={name !== ''}
      save={add}
      submitLabel="Ekle"
      savingLabel="Ekleniyor..."
    >
      <FormField label="Mevcut Müşteri Ara (isim / telefon)">
        <TextInput
          type="search"
          placeholder="En az 2 karakter yazın..."
          value={search}
          onChange={({ target }) => setSearch(target.value)}
        />
      </FormField>
      {search.trim().length >= MIN_CUSTOMER_SEARCH_LENGTH && (
        <QueryView
          query={found}
          loading={<p className="py-3 text-muted">Aranıyor...</p>}
          empty={<p className="py-3 text-muted">Müşteri bulunamadı</p>}
        >
          {customers => (
            <ul className="mt-2 max-h-60 divide-y divide-line overflow-y-auto">
              {customers.map(customer => (
                <li key={customer.id}>
                  <button
                    type="button"
                    className="flex min-h-11 w-full items-center justify-between gap-2 px-2 text-left hover:bg-sunken"
                    disabled={add.isPending}
                    onClick={() => add.run({ customerId: customer.id })}
                  >
                    <span>
                      {customerName(customer)}
                      <span className="block text-faint text-sm">{customerCompany(customer)}</span>
                    </span>
                    <span className="whitespace-nowrap text-faint text-sm">{formatPhoneDisplay(customer.phone)}</span>
                  </button>
                </li>
              ))}
            </ul>
          )}
        </QueryView>
      )}
      <p className="my-4 text-center text-faint text-sm">veya misafir ekle</p>
      <FormField label="Misafir Adı (cari hesap olmadan)">
        <TextInput
          placeholder="örn: Kişi 1, Masadaki misafir..."
          value={guestName}
          onChange={({ target }) => setGuestName(target.value)}
        />
      </FormField>
    </RecordDialog>
  )
}
