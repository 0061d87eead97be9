import { useState } from 'react'
import { fleetApi } from '@/services/api/fleet'
import type { CourierOrderStatus } from '@/services/enums/courier'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextArea } from '@/ui/TextInput'
import { STATUS_OPTIONS } from './OrderFilters'
import { FleetOrderStatusBadge } from './OrderTable'
import type { OrderDialogProps } from './orderDialogProps'
import { useFleetOrderWrite } from './useFleetOrderWrite'

export function FleetOrderStatusDialog({ order, readOrder, onClose }: OrderDialogProps) {
  const [firstStatus] = useState(order.status)
  const [chosen, choose] = useState<CourierOrderStatus | null>(null)
  const [note, setNote] = useState('')
  // The order has moved on since the dialog opened. Sent without a new choice, the first status would set it back.
  const hasMovedOn = chosen === null && order.status !== firstStatus
  const change = useFleetOrderWrite({
    order,
    readOrder,
    send: ({ status, reason }: { status: CourierOrderStatus; reason: string }) =>
      fleetApi.updateManagedOrderStatus(order, status, reason || undefined),
    done: 'Sipariş durumu güncellendi',
    failed: 'Durum güncellenirken hata oluştu',
    onClose,
  })
  return (
    <RecordDialog
      title="Durum Değiştir"
      subtitle={`${order.tenantName || '—'} — ${order.orderNo || '—'}`}
      save={change}
      canSubmit={!hasMovedOn}
      submitLabel="Güncelle"
      savingLabel="Güncelle"
      onSubmit={() => change.run({ status: chosen ?? order.status, reason: note.trim() })}
      onClose={onClose}
    >
      <div className="space-y-4">
        <p>
          Mevcut durum: <FleetOrderStatusBadge status={order.status} name={order.statusName} />
        </p>
        <FormField
          label="Yeni Durum"
          required
          hint={hasMovedOn && 'Sipariş bu arada ilerledi. Değiştirmek için yeni durumu seçin.'}
        >
          <SelectInput
            options={STATUS_OPTIONS}
            placeholder={hasMovedOn ? 'Seçiniz' : undefined}
            value={hasMovedOn ? '' : String(chosen ?? order.status)}
            onChange={event => choose(event.target.value ? Number(event.target.value) : null)}
          />
        </FormField>
        <FormField label="Açıklama (opsiyonel)">
          <TextArea
            rows={2}
            placeholder="İptal/başarısız sebebi vb."
            value={note}
            onChange={event => setNote(event.target.value)}
          />
        </FormField>
      </div>
    </RecordDialog>
  )
}
