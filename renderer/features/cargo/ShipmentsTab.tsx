/*
 * Lists shipments page by page with filters for firm and status, and offers creating, cancelling
 * and label printing. Creating and cancelling open dialogs whose state is kept here, while
 * printing is handed to the caller. The table columns are built outside the component and reach
 * this state through callbacks. Filters are kept as texts for the select fields and become numbers
 * just before a request.
 */
import type { UseQueryResult } from '@tanstack/react-query'
import { Ban, Plus, Printer } from 'lucide-react'
import { useState } from 'react'
import { type CargoSetting, type CargoShipment, cargoApi } from '@/services/api/cargo'
import { toSelectOptions } from '@/services/enums/options'
import { SHIPMENT_STATUS_LABELS, ShipmentStatus } from '@/services/enums/shipping'
import { Button, IconButton } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { type Column, DataTable } from '@/ui/DataTable'
import { LoadingState } from '@/ui/loading'
import { Pagination } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { SelectInput } from '@/ui/SelectInput'
import { usePagedList } from '@/ui/usePagedList'
import { toTrDateString } from '@/utils/dates'
import { ShipmentStatusBadge } from './cargoBadges'
import { NewShipmentDialog } from './NewShipmentDialog'

interface ShipmentsTabProps {
  /**
   * The query itself is needed, not just its data: a failed load changes the explanation on the
   * disabled button.
   */
  firms: UseQueryResult<CargoSetting[]>
  onPrintLabel: (shipment: CargoShipment) => void
}

const STATUS_OPTIONS = toSelectOptions(SHIPMENT_STATUS_LABELS)
/**
 * An empty text means no filter and becomes undefined. The text '0' isn't empty, so it becomes 0
 * and a value of zero can still be filtered for.
 */
const numberOrNone = (text: string) => (text ? Number(text) : undefined)

export function ShipmentsTab({ firms, onPrintLabel }: ShipmentsTabProps) {
  // Without data this is an empty list, which disables the button for new shipments. It is
  // computed on every render, so an open dialog gets the new list as soon as a firm turns passive.
  const active = firms.data?.filter(({ isActive }) => isActive) ?? []
  const [isCreating, setCreating] = useState(false)
  // The shipment the user is asked about, not one that is already cancelled. Null means that no
  // question is open. The whole record is kept because the question shows its tracking number and
  // the request needs its id.
  const [cancelled, setCancelled] = useState<CargoShipment | null>(null)
  // The list says it shows 'documents', the same word that the writes for creating and cancelling
  // give as changed. Keep them equal, since this word is what connects the list with those writes.
  const list = usePagedList<CargoShipment, { status: string; providerType: string }>({
    queryKey: ['cargoShipments'],
    shows: ['documents'],
    // Translates the list's state into the API's terms: `pageNumber` becomes `page`, and the
    // filter texts become numbers. With status '2' and no firm chosen, the request carries status
    // 2 and an undefined provider.
    load: ({ pageNumber: page, pageSize, status, providerType }) =>
      cargoApi.getShipments({
        page,
        pageSize,
        status: numberOrNone(status),
        providerType: numberOrNone(providerType),
      }),
    initialFilters: { status: '', providerType: '' },
    staleTime: 0,
  })
  const { status, providerType } = list.filters
  // Shown as the button's tooltip when there is no active firm. A failed load has its own text,
  // because asking the user to define a firm would mislead when firms exist but couldn't be read.
  const whyNone = firms.isError ? 'Kargo firmaları yüklenemedi' : 'Önce kargo firması tanımlayın'
  // Both dialogs stand beside the QueryView and not inside it, so a list that reloads or fails
  // doesn't unmount them. Each is mounted only while open, so a new shipment starts with a fresh
  // form every time.
  return (
    <>
      <div className="mb-4 flex flex-wrap items-center gap-3">
        <SelectInput
          aria-label="Kargo firması"
          className="w-56!"
          placeholder="Tüm Kargo Firmaları"
          options={active.map(firm => ({ value: String(firm.providerType), label: firm.providerName }))}
          value={providerType}
          onChange={event => list.setFilters({ providerType: event.target.value })}
        />
        <SelectInput
          aria-label="Durum"
          className="w-44!"
          placeholder="Tüm Durumlar"
          options={STATUS_OPTIONS}
          value={status}
          onChange={event => list.setFilters({ status: event.target.value })}
        />
        <Button
          icon={Plus}
          className="ml-auto"
          disabled={active.length === 0}
          title={active.length === 0 ? whyNone : undefined}
          onClick={() => setCreating(true)}
        >
          Yeni Gönderi
        </Button>
      </div>
      <QueryView
        query={list.query}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Gönderiler yüklenemedi."
        empty="Henüz gönderi bulunmuyor."
      >
        {({ items }) => (
          <DataTable label="Gönderiler" rows={items} columns={columnsFor({ onPrintLabel, onCancel: setCancelled })} />
        )}
      </QueryView>
      <Pagination {...list.pager} />
      {isCreating && <NewShipmentDialog firms={active} onClose={() => setCreating(false)} />}
      {cancelled && (
        <ConfirmWrite
          title="Gönderi İptali"
          message={`"${cancelled.trackingNumber}" takip numaralı gönderiyi iptal etmek istediğinizden emin misiniz?`}
          confirmText="İptal Et"
          send={() => cargoApi.cancelShipment(cancelled.id)}
          changes={['documents']}
          done="Gönderi iptal edildi"
          failed="Gönderi iptal edilemedi"
          onClose={() => setCancelled(null)}
        />
      )}
    </>
  )
}

type Open = (shipment: CargoShipment) => void

/**
 * `satisfies` checks the array against the column type and gives the cells their parameter types,
 * while the array keeps its own inferred type. The callbacks come in as arguments because the
 * component's state is out of reach here.
 */
const columnsFor = ({ onPrintLabel, onCancel }: Record<'onPrintLabel' | 'onCancel', Open>) =>
  [
    {
      header: 'Takip No',
      // The second line appears only when there is a reference number; a missing or empty one
      // leaves just the tracking number.
      cell: ({ trackingNumber, referenceNo }) => (
        <>
          <span className="font-mono">{trackingNumber}</span>
          {referenceNo && <span className="block text-faint text-xs">Ref: {referenceNo}</span>}
        </>
      ),
    },
    { header: 'Kargo Firması', from: 'md', cell: ({ providerName }) => providerName },
    {
      header: 'Alıcı',
      cell: ({ recipientName, recipientCity, recipientDistrict }) => (
        <>
          {recipientName}
          <span className="block text-faint text-xs">
            {recipientCity} / {recipientDistrict}
          </span>
        </>
      ),
    },
    { header: 'Tarih', from: 'md', cell: ({ shipmentDate }) => toTrDateString(shipmentDate) },
    { header: 'Durum', cell: ({ status }) => <ShipmentStatusBadge value={status} /> },
    {
      header: 'İşlemler',
      isActions: true,
      className: 'whitespace-nowrap',
      // Cancelling is offered only while the shipment is waiting. Printing has no such condition
      // and is offered for every status, a cancelled one included.
      cell: shipment => (
        <>
          {shipment.status === ShipmentStatus.Waiting && (
            <IconButton icon={Ban} label="İptal Et" onClick={() => onCancel(shipment)} />
          )}
          <IconButton icon={Printer} label="Etiket Yazdır" onClick={() => onPrintLabel(shipment)} />
        </>
      ),
    },
  ] satisfies Column<CargoShipment>[]
