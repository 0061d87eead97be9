/*
 * Lists the business's carriers and lets the user add one, edit one or choose the default. The
 * query belongs to the parent and is only read here. Adding and editing open the same dialog,
 * driven by one piece of state, while the default is changed straight from the table by a write of
 * its own.
 */
import type { UseQueryResult } from '@tanstack/react-query'
import { Pencil, Plus } from 'lucide-react'
import { useState } from 'react'
import { type CargoSetting, cargoApi } from '@/services/api/cargo'
import { Button, IconButton } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { LoadingState } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { ToneBadge } from '@/ui/ToneBadge'
import { useWrite } from '@/ui/useWrite'
import { DefaultMark } from './DefaultMark'
import { FirmDialog } from './FirmDialog'
import { freeProviders } from './firmValues'

/** The shipping firms that the business works with. They can't be deleted, only made passive. */
export function FirmsTab({ firms }: { firms: UseQueryResult<CargoSetting[]> }) {
  // Three states in one: null keeps the dialog closed, an empty object opens it for a new carrier,
  // and an object with an id opens it for that carrier.
  const [edited, setEdited] = useState<{ id?: string } | null>(null)
  // One write serves all rows, so its isPending blocks the star in each of them until the answer
  // is there, and a second choice can't overtake the first.
  const makeDefault = useWrite({
    send: cargoApi.setDefault,
    changes: ['documents'],
    done: 'Varsayılan kargo firması değiştirildi',
    failed: 'Hata oluştu',
  })
  // Undefined until the list is loaded. The button is disabled in that case too, but the tooltip
  // about all carriers being defined appears only when this is true.
  const isFull = firms.data && freeProviders(firms.data).length === 0
  const columns: Column<CargoSetting>[] = [
    {
      header: 'Kargo Firması',
      cell: ({ providerName, customerCode }) => (
        <>
          {providerName}
          {customerCode && <span className="block text-faint text-xs">Müşteri No: {customerCode}</span>}
        </>
      ),
    },
    {
      header: 'Gönderici Bilgileri',
      cell: ({ senderName, senderCity, senderDistrict }) => (
        <>
          {senderName}
          <span className="block text-faint text-xs">
            {senderCity} / {senderDistrict}
          </span>
        </>
      ),
    },
    {
      header: 'Varsayılan',
      // A passive carrier can't be chosen as default, as its star is disabled. One that is already
      // the default shows the badge, whether active or not.
      cell: firm => (
        <DefaultMark
          isDefault={firm.isDefault}
          disabled={!firm.isActive || makeDefault.isPending}
          onChoose={() => makeDefault.run(firm.id)}
        />
      ),
    },
    {
      header: 'Durum',
      from: 'md',
      cell: ({ isActive }) => <ToneBadge tone={isActive ? 'green' : 'gray'}>{isActive ? 'Aktif' : 'Pasif'}</ToneBadge>,
    },
    {
      header: 'İşlemler',
      isActions: true,
      // Only the id is handed over; the dialog finds the record in the list it loads itself, so it
      // doesn't depend on the row drawn here.
      cell: ({ id }) => <IconButton icon={Pencil} label="Düzenle" onClick={() => setEdited({ id })} />,
    },
  ]
  return (
    <>
      <div className="mb-4 flex justify-end">
        <Button
          icon={Plus}
          disabled={!firms.data || isFull}
          title={isFull ? 'Tüm kargo firmaları tanımlı' : undefined}
          onClick={() => setEdited({})}
        >
          Kargo Firması Ekle
        </Button>
      </div>
      <QueryView
        query={firms}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Kargo firmaları yüklenemedi."
        empty="Henüz kargo firması tanımlanmamış."
      >
        {rows => <DataTable label="Kargo firmaları" rows={rows} columns={columns} />}
      </QueryView>
      {edited && <FirmDialog firmId={edited.id} onClose={() => setEdited(null)} />}
    </>
  )
}
