/*
 * Manages the saved addresses of one owner, whose `api` and id decide whether they belong to a
 * customer or a supplier. The list comes from a query, while new and edited addresses open in a
 * form above it, one component per form. Saving, deleting and setting the default go through
 * `useWrite` and name the same changed data. A successful deletion also closes the form of that
 * address.
 */
import { useQuery } from '@tanstack/react-query'
import { Plus, Star } from 'lucide-react'
import { useState } from 'react'
import type { SavedAddress, SavedAddressRequest } from '@/services/api/addresses'
import { Button, IconButton } from '@/ui/Button'
import { EditAndDelete } from '@/ui/EditAndDelete'
import { LoadingState } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { ToneBadge } from '@/ui/ToneBadge'
import { createTryStore } from '@/ui/tries'
import { useFormInPlace } from '@/ui/useFormInPlace'
import { useWrite } from '@/ui/useWrite'
import { AddressForm } from './addresses/AddressForm'
import { type AddressOwner, addressSummary, addressTypeLabel, savedAddressesQuery } from './savedAddresses'

/** Adds, edits and deletes the addresses of a customer or supplier, and sets the default one. */
export function AddressManager(owner: AddressOwner) {
  // The heading takes its count from here. It shows 0 while loading and a dash after a failed
  // first load. If only a later reload fails, the loaded data still gives the count.
  const addresses = useQuery(savedAddressesQuery(owner))
  // The form is rendered in the section itself, above the list. While it is open the add button is
  // hidden, but the rows keep their edit buttons.
  const { isOpen, create, edit, closeFormOf, openForm } = useFormInPlace({
    query: savedAddressesQuery(owner),
    errorText: 'Adres yüklenemedi',
    // `address` is undefined for a new address, which is how `AddressEntry` tells adding from
    // editing.
    form: (address, onClose) => <AddressEntry owner={owner} address={address} onClose={onClose} />,
  })
  // `closeFormOf` gets the id of the deleted address, so that a form doesn't stay open for an
  // address that no longer exists.
  const { remove, setDefault } = useAddressChanges(owner, closeFormOf)

  return (
    <section className="flex flex-col gap-3">
      <div className="flex min-h-8 items-center justify-between">
        <h3 className="font-medium">Adresler ({addresses.data?.length ?? (addresses.isError ? '—' : 0)})</h3>
        {!isOpen && (
          <Button look="quiet" size="sm" icon={Plus} onClick={create}>
            Adres Ekle
          </Button>
        )}
      </div>
      {openForm}
      <QueryView
        query={addresses}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Adresler yüklenemedi"
        empty="Henüz adres eklenmemiş"
      >
        {rows => (
          <ul className="flex flex-col gap-3">
            {rows.map(address => (
              <AddressRow
                key={address.id}
                address={address}
                onSetDefault={() => setDefault.run(address.id)}
                onEdit={() => edit(address)}
                onDelete={() => {
                  // Nothing is sent unless the user agrees, as a deletion can't be undone from
                  // this list.
                  if (window.confirm('Bu adresi silmek istediğinize emin misiniz?')) remove.run(address.id)
                }}
              />
            ))}
          </ul>
        )}
      </QueryView>
    </section>
  )
}

interface AddressEntryProps {
  owner: AddressOwner
  /**
   * Absent when an address is being added.
   */
  address?: SavedAddress
  onClose: () => void
}

/** A component for each address: the late answer of one must not close the form of another. */
function AddressEntry({ owner: { api, entityId }, address, onClose }: AddressEntryProps) {
  // The initialiser runs only at mount, so one store lives as long as this form and all its save
  // attempts share it.
  const [draft] = useState(createTryStore)
  const save = useWrite({
    about: draft,
    // Only creating needs the idempotency key: a repeated create could add the address twice,
    // while a repeated update writes the same values to the same id.
    send: (values: SavedAddressRequest, { idempotencyKey }) =>
      address ? api.update(address.id, values) : api.create(entityId, values, idempotencyKey),
    changes: ADDRESS_CHANGES,
    done: address ? 'Adres güncellendi' : 'Adres eklendi',
    failed: address ? 'Adres güncellenirken hata oluştu' : 'Adres eklenirken hata oluştu',
    onClose,
  })
  return <AddressForm address={address} isSaving={save.isPending} onSave={save.run} onClose={onClose} />
}

interface AddressRowProps {
  address: SavedAddress
  onSetDefault: () => void
  onEdit: () => void
  onDelete: () => void
}

/**
 * The default address is set off by colour and a badge, and has no star button, since choosing it
 * again would change nothing.
 */
const AddressRow = ({ address, onSetDefault, onEdit, onDelete }: AddressRowProps) => (
  <li
    className={`flex items-start gap-3 rounded-md border p-3 ${address.isDefault ? 'border-accent bg-accent-soft' : 'border-line bg-surface'}`}
  >
    <div className="min-w-0 flex-1">
      <p className="flex flex-wrap items-center gap-2">
        <span className="font-medium wrap-anywhere">{address.addressTitle}</span>
        <ToneBadge tone="gray">{addressTypeLabel(address.addressType)}</ToneBadge>
        {address.isDefault && <ToneBadge tone="green">Varsayılan</ToneBadge>}
      </p>
      <p className="mt-1 text-muted text-sm wrap-anywhere">{addressSummary(address)}</p>
    </div>
    {!address.isDefault && <IconButton icon={Star} label="Varsayılan yap" onClick={onSetDefault} />}
    <EditAndDelete onEdit={onEdit} onDelete={onDelete} />
  </li>
)

/**
 * Names both kinds of owner, because this component serves either. It stands below its users,
 * which is fine as they read it only while rendering, after the module has loaded.
 */
const ADDRESS_CHANGES = ['customers', 'suppliers'] as const

/**
 * `remove` and `setDefault` are shared by all rows, so the address id is passed with each `run`
 * instead of being fixed here.
 */
function useAddressChanges({ api }: AddressOwner, onDeleted: (id: string) => void) {
  return {
    remove: useWrite({
      send: (id: string) => api.delete(id),
      changes: ADDRESS_CHANGES,
      done: 'Adres silindi',
      failed: 'Adres silinirken hata oluştu',
      // The id is the one that was given to `run`, not part of the server's answer, and this
      // happens only after the deletion succeeded.
      onDone: (_, id) => onDeleted(id),
    }),
    setDefault: useWrite({
      send: (id: string) => api.setDefault(id),
      changes: ADDRESS_CHANGES,
      done: 'Varsayılan adres güncellendi',
      failed: 'Varsayılan adres güncellenirken hata oluştu',
    }),
  }
}
