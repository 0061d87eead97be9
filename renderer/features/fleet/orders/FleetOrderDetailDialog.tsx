import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { type FleetManagedOrder, type FleetOrderTimelineEntry, fleetOrderDetailQuery } from '@/services/api/fleet'
import { Button } from '@/ui/Button'
import { LabeledValue } from '@/ui/LabeledValue'
import { LoadingState } from '@/ui/loading'
import { DialogActions, Modal } from '@/ui/Modal'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { formatLira } from '@/utils/money'
import { formatFleetDateTime } from '../fleetTexts'
import { FleetOrderStatusBadge } from './OrderTable'
import type { OrderDialogProps } from './orderDialogProps'

export function FleetOrderDetailDialog({ order, onOpen, onClose }: OrderDialogProps) {
  const { customerPhone, customerAddress, distanceKm, note } = order
  return (
    <Modal title="Sipariş Detayı" size="2xl" onClose={onClose}>
      <div className="space-y-4">
        <div className="flex flex-wrap items-start gap-3">
          <div className="mr-auto min-w-0">
            <p className="flex flex-wrap items-center gap-2 font-semibold text-lg">
              <span className="font-mono">{order.orderNo || '—'}</span>
              <FleetOrderStatusBadge status={order.status} name={order.statusName} />
            </p>
            <p className="text-muted">{order.tenantName || '—'}</p>
          </div>
          <div className="text-right tabular-nums">
            <p className="font-semibold text-lg">{formatLira(order.totalAmount)}</p>
            <p className="text-muted">Kurye ücreti: {formatLira(order.courierFee)}</p>
          </div>
        </div>
        <div className="grid grid-cols-2 gap-4">
          <Panel title="Müşteri">
            <p>{order.customerName || '—'}</p>
            {customerPhone && <p>{customerPhone}</p>}
            {customerAddress && <p className="text-muted wrap-anywhere">{customerAddress}</p>}
          </Panel>
          <Panel title="Teslimat">
            <p>{order.assignedFleetCourierName || 'Kurye atanmadı'}</p>
            <p>Ödeme: {order.paymentMethod || '—'}</p>
            <p>Tahsil edilen: {formatLira(order.collectedAmount)}</p>
            {distanceKm != null && <p>Mesafe: {distanceKm} km</p>}
          </Panel>
        </div>
        {note && <p className="whitespace-pre-line wrap-anywhere">Not: {note}</p>}
        <dl className="grid grid-cols-4 gap-4">
          <LabeledValue label="Oluşturuldu" value={formatFleetDateTime(order.createdAt)} />
          <LabeledValue label="Yönlendirildi" value={formatFleetDateTime(order.dispatchedAt)} />
          <LabeledValue label="Paket Alındı" value={formatFleetDateTime(order.actualPickupTime)} />
          <LabeledValue label="Teslim" value={formatFleetDateTime(order.actualDeliveryTime)} />
        </dl>
        <Timeline order={order} />
      </div>
      <DialogActions>
        <Button look="secondary" onClick={() => onOpen({ kind: 'status', order })}>
          Durum Değiştir
        </Button>
        <Button onClick={() => onOpen({ kind: 'assign', order })}>Kurye Ata</Button>
      </DialogActions>
    </Modal>
  )
}

function Timeline({ order }: { order: FleetManagedOrder }) {
  const detail = useQuery({
    ...fleetOrderDetailQuery(order),
    select: ({ timeline }) => timeline ?? [],
    placeholderData: keepPreviousData,
  })
  return (
    <section>
      <h3 className="mb-2 font-semibold">Zaman Çizelgesi</h3>
      <QueryView
        query={detail}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Zaman çizelgesi yüklenemedi."
        empty={<p className="text-faint">Zaman çizelgesi kaydı bulunamadı.</p>}
      >
        {entries => (
          <ol className="space-y-2 border-line border-l-2 pl-4">
            {entries.map((entry, index) => (
              <TimelineEntry key={index} entry={entry} />
            ))}
          </ol>
        )}
      </QueryView>
    </section>
  )
}

const TimelineEntry = ({ entry: { status, statusName, ...entry } }: { entry: FleetOrderTimelineEntry }) => (
  <li>
    <p className="flex flex-wrap items-center gap-2">
      {status == null ? statusName || 'Güncelleme' : <FleetOrderStatusBadge status={status} name={statusName} />}
      <span className="text-faint text-sm tabular-nums">{formatFleetDateTime(entry.createdAt)}</span>
      {entry.actorName && <span className="text-muted text-sm">— {entry.actorName}</span>}
    </p>
    {(entry.note || entry.reason) && <p className="text-muted text-sm wrap-anywhere">{entry.note || entry.reason}</p>}
  </li>
)
