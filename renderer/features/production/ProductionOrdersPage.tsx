/*
 * Lists production orders by status tab, search text, machine and period, and opens the dialogs
 * that work on them. The page keeps the open dialog as its only state. OrderList reports a press
 * upwards together with facts taken from the row at that moment, and OpenDialog chooses the
 * matching dialog. Deleting and changing the status pass those facts on with the write, while
 * completing and editing first load the order by its id.
 */
import { useQuery } from '@tanstack/react-query'
import { Plus } from 'lucide-react'
import { useState } from 'react'
import {
  allMachinesQuery,
  type ProductionOrder,
  productionOrderQuery,
  productionOrdersApi,
} from '@/services/api/production'
import { PRODUCTION_ORDER_STATUS_LABELS, ProductionOrderStatus } from '@/services/enums/production'
import { Button } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { EditedRecord } from '@/ui/EditedRecord'
import { LoadingState } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { Pagination } from '@/ui/Pagination'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { QueryView } from '@/ui/QueryView'
import { rowFacts, type SeenFacts } from '@/ui/seenFacts'
import { TabBar } from '@/ui/TabBar'
import { TextInput } from '@/ui/TextInput'
import { usePagedList } from '@/ui/usePagedList'
import { productionErrorText } from './errorText'
import { CompleteOrderModal } from './orders/CompleteOrderModal'
import { OrderDetail } from './orders/OrderDetail'
import { OrderFormModal } from './orders/OrderFormModal'
import { type OrderDialog, OrderTable } from './orders/OrderTable'
import { ORDER_TABS, type OrderTab } from './orders/orderRules'

/**
 * Adds to the chosen dialog what the row showed when it was opened.
 */
type DialogWithFacts = OrderDialog & { seen: SeenFacts<unknown> }

export default function ProductionOrdersPage() {
  // A single value for all dialogs, so two can't be open at once. Creating has no order and no
  // facts, which is why it is a case of its own and is kept away from OpenDialog.
  const [open, setOpen] = useState<DialogWithFacts | { what: 'create' } | null>(null)
  const close = () => setOpen(null)
  return (
    <>
      <PageHeader title="Üretim İş Emirleri">
        <Button icon={Plus} onClick={() => setOpen({ what: 'create' })}>
          Yeni İş Emri
        </Button>
      </PageHeader>
      <OrderList onOpen={setOpen} />
      {open?.what === 'create' && <OrderFormModal onClose={close} />}
      {open && open.what !== 'create' && <OpenDialog {...open} onClose={close} />}
    </>
  )
}

/**
 * Serves as the initial values and as the type of the filters, so a further filter starts here. It
 * then also needs its place in load.
 */
const NO_FILTERS = { machineId: '', startDate: '', endDate: '' }

function OrderList({ onOpen }: { onOpen: (dialog: DialogWithFacts) => void }) {
  // Kept apart from the list's filters: a chosen tab alone does not make the list count as
  // filtered, so it does not bring up the button that clears the filters.
  const [tab, setTab] = useState<OrderTab>('all')
  // Until the machines have arrived, or if they can't be loaded, the filter simply has no machines
  // to choose from.
  const { data: machines = [] } = useQuery(allMachinesQuery())
  // The tab is part of the key because load reads it. Without it, the orders of one tab would be
  // shown from the cache under another.
  const list = usePagedList<ProductionOrder, typeof NO_FILTERS>({
    queryKey: ['production-orders', tab],
    shows: ['production'],
    // Empty filters are sent as undefined and not as empty texts. The tab is translated through
    // ORDER_TABS; one without a status leaves the status open.
    load: ({ pageNumber: page, pageSize, search, machineId, startDate, endDate }) =>
      productionOrdersApi.getAll({
        search,
        status: ORDER_TABS.find(({ key }) => key === tab)?.status,
        machineId: machineId || undefined,
        startDate: startDate || undefined,
        endDate: endDate || undefined,
        page,
        pageSize,
      }),
    initialFilters: NO_FILTERS,
    dropsRows: true,
  })
  // True for any search text or any filled filter. With just a machine chosen the clear button is
  // offered; with everything empty onClear is undefined.
  const isFiltered = list.search !== '' || Object.values(list.filters).some(Boolean)
  return (
    <>
      <TabBar
        ariaLabel="İş emirlerinin durumu"
        tabs={ORDER_TABS}
        activeTab={tab}
        onSelect={key => {
          setTab(key)
          // Back to the first page.
          list.setFilters({})
        }}
      />
      <div className="my-4 flex flex-wrap items-end gap-3">
        <TextInput
          type="search"
          aria-label="İş emri ara"
          placeholder="Ara (sipariş no, ürün)"
          className="min-w-44 max-w-md flex-1"
          value={list.search}
          onChange={event => list.setSearch(event.target.value)}
        />
        <PeriodFilter
          looks="both"
          list={list}
          type={{
            label: 'Makine',
            all: 'Tüm Makineler',
            options: machines.map(({ id, name }) => ({ value: id, label: name })),
            value: list.filters.machineId,
            onChange: machineId => list.setFilters({ machineId }),
          }}
          clear="Filtreleri Temizle"
          onClear={isFiltered ? list.clear : undefined}
        />
      </div>
      <QueryView
        query={list.query}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="İş emirleri yüklenemedi"
        empty="İş emri bulunmuyor."
      >
        {({ items }) => (
          <OrderTable
            orders={items}
            onOpen={dialog => onOpen({ ...dialog, seen: rowFacts(list.queryKey, dialog.order, now => now) })}
          />
        )}
      </QueryView>
      <Pagination {...list.pager} />
    </>
  )
}

/**
 * Takes out onClose and keeps the rest together, because checking open.what is what lets
 * TypeScript accept open.to in the last case.
 */
function OpenDialog({ onClose, ...open }: DialogWithFacts & { onClose: () => void }) {
  const { id, orderNo } = open.order
  // Shared by the two cases that only ask a question before they write. "as const" keeps
  // "production" an exact value, where it would otherwise widen to any string.
  const question = {
    cancelText: 'İptal',
    changes: ['production'],
    errorText: productionErrorText,
    seen: open.seen,
    onClose,
  } as const
  switch (open.what) {
    case 'detail':
      return <OrderDetail order={open.order} onClose={onClose} />
    // Here seen is a function that picks the facts from an order, unlike the ready-made facts in
    // open.seen. It covers product, recipe, planned quantity, status and the two recipe costs; a
    // value added to the completion form may need to be added here as well.
    case 'complete':
      return (
        <EditedRecord
          query={productionOrderQuery(id)}
          seen={({ productId, bomId, plannedQuantity, status, bomLaborCost, bomOverheadCost }) => [
            productId,
            bomId,
            plannedQuantity,
            status,
            bomLaborCost,
            bomOverheadCost,
          ]}
          title="İş Emrini Tamamla"
          errorText="İş emri yüklenemedi"
          onClose={onClose}
        >
          {order => <CompleteOrderModal order={order} onClose={onClose} />}
        </EditedRecord>
      )
    // The form gets the order that the query delivers and not the row from the table, which may be
    // older.
    case 'edit':
      return (
        <EditedRecord
          query={productionOrderQuery(id)}
          title="İş Emri Düzenle"
          errorText="İş emri yüklenemedi"
          onClose={onClose}
        >
          {order => <OrderFormModal order={order} onClose={onClose} />}
        </EditedRecord>
      )
    // The order number only makes the question readable; the deletion itself goes by the id.
    case 'delete':
      return (
        <ConfirmWrite
          {...question}
          title="İş Emrini Sil"
          message={`"${orderNo}" iş emrini silmek istediğinize emin misiniz?`}
          confirmText="Evet, Sil"
          send={() => productionOrdersApi.delete(id)}
          done="İş emri başarıyla silindi"
          failed="İş emri silinirken bir hata oluştu"
        />
      )
    // Passes on the idempotency key of the write, by which a repeated request can be recognised as
    // the same change. Cancelling is presented as dangerous, every other target status as a
    // warning.
    case 'move':
      return (
        <ConfirmWrite
          {...question}
          title="Durum Değiştir"
          message={`"${orderNo}" iş emrinin durumunu "${PRODUCTION_ORDER_STATUS_LABELS[open.to]}" olarak değiştirmek istiyor musunuz?`}
          type={open.to === ProductionOrderStatus.Cancelled ? 'danger' : 'warning'}
          confirmText="Evet, Değiştir"
          send={write => productionOrdersApi.updateStatus(id, open.to, write.idempotencyKey)}
          done="İş emri durumu güncellendi"
          failed="Durum güncellenirken bir hata oluştu"
        />
      )
  }
}
