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

export function FleetOrderStatusDialog({ order, onClose }: OrderDialogProps) {
  const [status, choose] = useState(order.status)
  const [note, setNote] = useState('')
  const change = useFleetOrderWrite({
    order,
    send: (chosen: { status: CourierOrderStatus; reason: string }) =>
      fleetApi.updateManagedOrderStatus(order, chosen.status, chosen.reason || undefined),
    isDone: (now, chosen) => now.status === chosen.status,
    done: 'Sipariş durumu güncellendi',
    failed: 'Durum güncellenirken hata oluştu',
    onClose,
  })
  return (
    <RecordDialog
      title="Durum Değiştir"
      subtitle={`${order.tenantName || '—'} — ${order.orderNo || '—'}`}
      save={change}
      submitLabel="Güncelle"
      savingLabel="Güncelle"
      onSubmit={() => change.run({ status, reason: note.trim() })}
      onClose={onClose}
    >
      <div className="space-y-4">
        <p>
          Mevcut durum: <FleetOrderStatusBadge status={order.status} name={order.statusName} />
        </p>
        <FormField label="Yeni Durum" required>
          <SelectInput options={STATUS_OPTIONS} value={status} onChange={event => choose(Number(event.target.value))} />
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
