/*
 * Read-only dialog on one work order, with tabs for general facts, processes and quality checks.
 * The order comes in as a prop and is passed to the open tab's `Content`, so each tab component
 * must accept an `order`. The overdue warning stands above the panels and thus stays visible on
 * all tabs.
 */
import { useState } from 'react'
import { formatStock } from '@/features/products/stockTexts'
import type { ProductionOrder } from '@/services/api/production'
import { PRODUCTION_PRIORITY_LABELS, ProductionPriority } from '@/services/enums/production'
import { ErrorState } from '@/ui/ErrorState'
import { LabeledValue } from '@/ui/LabeledValue'
import { DialogClose, Modal } from '@/ui/Modal'
import { TabBar } from '@/ui/TabBar'
import { TabPanels } from '@/ui/TabPanels'
import { formatLocalTime } from '@/utils/localTimes'
import { formatTlPrice } from '@/utils/money'
import { OrderStatusBadge } from '../statusBadges'
import { isOverdue } from './orderRules'
import { ProcessesTab } from './ProcessesTab'
import { QualityTab } from './QualityTab'

/**
 * `Facts` can be used here although it is declared further down, because function declarations are
 * hoisted. As an arrow function in a `const` it would fail when the module loads.
 */
const TABS = [
  { key: 'info', label: 'Genel Bilgi', Content: Facts },
  { key: 'processes', label: 'Süreçler', Content: ProcessesTab },
  { key: 'quality', label: 'Kalite Kontrol', Content: QualityTab },
] as const
/**
 * Derived from the list, so a new tab extends the type by itself.
 */
type Tab = (typeof TABS)[number]['key']

interface OrderDetailProps {
  order: ProductionOrder
  onClose: () => void
}

/**
 * The chosen tab is kept here and starts at the general facts each time the dialog is mounted.
 */
export function OrderDetail({ order, onClose }: OrderDetailProps) {
  const [tab, setTab] = useState<Tab>('info')
  return (
    <Modal title="İş Emri Detayı" subtitle={order.orderNo} size="3xl" onClose={onClose}>
      <TabBar ariaLabel="İş emri" tabs={TABS} activeTab={tab} onSelect={setTab} />
      <div className="mt-4 space-y-4">
        {isOverdue(order) && <ErrorState variant="inline" message="Bu iş emrinin planlanan bitiş tarihi geçmiş!" />}
        <TabPanels tabs={TABS} activeTab={tab}>
          {({ Content }) => <Content order={order} />}
        </TabPanels>
      </div>
      <DialogClose onClose={onClose} />
    </Modal>
  )
}

/**
 * Missing names show a dash. `||` is used so that an empty name gets one too.
 */
function Facts({ order }: { order: ProductionOrder }) {
  // The default covers undefined alone. A null or an unknown priority passes it, finds no label in
  // the table and ends at the label for normal through the `??` below.
  const { priority = ProductionPriority.Normal } = order
  // Pairs of label and value in display order. The label is also the React key, so no two rows may
  // share one. `as const` keeps each pair a tuple, so label and value have their own types when
  // the pairs are taken apart.
  const facts = [
    ['Sipariş No', order.orderNo],
    ['Durum', <OrderStatusBadge key="status" value={order.status} />],
    ['Ürün', order.productName || '-'],
    ['Reçete', order.bomName || '-'],
    ['Makine', order.machineName || '-'],
    ['Personel', order.staffName || '-'],
    ['Planlanan Miktar', formatStock(order.plannedQuantity)],
    ['Üretilen Miktar', formatStock(order.producedQuantity)],
    ['Fire Miktarı', formatStock(order.wasteQuantity)],
    ['Öncelik', PRODUCTION_PRIORITY_LABELS[priority] ?? PRODUCTION_PRIORITY_LABELS[ProductionPriority.Normal]],
    ['Planlanan Başlangıç', formatLocalTime(order.plannedStartDate)],
    ['Planlanan Bitiş', formatLocalTime(order.plannedEndDate)],
    ['Gerçek Başlangıç', formatLocalTime(order.startDate)],
    ['Gerçek Bitiş', formatLocalTime(order.endDate)],
    ['Tahmini Maliyet', formatTlPrice(order.estimatedCost)],
    ['Hammadde Maliyeti', formatTlPrice(order.materialCost)],
    ['İşçilik Maliyeti', formatTlPrice(order.laborCost)],
    ['Genel Gider', formatTlPrice(order.overheadCost)],
    ['Toplam Maliyet', formatTlPrice(order.actualCost)],
  ] as const
  // The notes stand outside the list because they can be long: their line breaks are kept and long
  // words may wrap. Without notes the paragraph is left out.
  return (
    <>
      <dl className="grid gap-x-6 gap-y-3 cw-xs:grid-cols-2">
        {facts.map(([label, value]) => (
          <LabeledValue key={label} label={label} value={value} />
        ))}
      </dl>
      {order.notes && (
        <p className="mt-4 whitespace-pre-line wrap-anywhere">
          <strong>Notlar:</strong> {order.notes}
        </p>
      )}
    </>
  )
}
