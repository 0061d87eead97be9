/*
 * Shows purchase or sale orders page by page with a status filter, and opens the dialogs for
 * creating, viewing, printing and cancelling. The order type in the list's filters is the single
 * source for the active tab, the party column, the approval settings and the type of a new order.
 * Buttons in the table set state here, and each dialog closes by resetting its own state.
 */
import { Plus } from 'lucide-react'
import { useState } from 'react'
import { type Order, ordersApi } from '@/services/api/orders'
import { ORDER_STATUS_LABELS, OrderStatus, OrderType } from '@/services/enums/documents'
import { toSelectOptions } from '@/services/enums/options'
import { Button } from '@/ui/Button'
import { DocumentPdfDialog } from '@/ui/DocumentPdfDialog'
import { LoadingState } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { Pagination } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { SelectInput } from '@/ui/SelectInput'
import { TabBar } from '@/ui/TabBar'
import { usePagedList } from '@/ui/usePagedList'
import { ORDER_FIELDS } from '../approval/fields'
import { useApproval } from '../approval/useApproval'
import { useOrderCancellation } from '../OrderCancellation'
import { useOrderActions } from '../useOrderActions'
import { OrderDetail } from './OrderDetail'
import { OrderForm } from './OrderForm'
import { OrderTable } from './OrderTable'

/**
 * Ties each tab to the order type it filters by and to the entity type its approvals use. The
 * const assertion keeps the keys as literal types, so a comparison with a misspelt key fails to
 * compile.
 */
const TABS = [
  { key: 'purchase', label: 'Alış Siparişleri', orderType: OrderType.Purchase, entityType: 'PurchaseOrder' },
  { key: 'sale', label: 'Satış Siparişleri', orderType: OrderType.Sale, entityType: 'SaleOrder' },
] as const

/**
 * Rejected is pulled out only to leave it off the filter; the remaining labels are the choices.
 */
const { [OrderStatus.Rejected]: _, ...FILTER_LABELS } = ORDER_STATUS_LABELS
/**
 * Cancelled stands after the spread, so "İptal" replaces its usual label in this filter alone.
 */
const STATUS_OPTIONS = toSelectOptions({ ...FILTER_LABELS, [OrderStatus.Cancelled]: 'İptal' })

export default function OrdersPage() {
  const [isCreating, setCreating] = useState(false)
  const [shown, setShown] = useState<Order | null>(null)
  // The PDF dialog stays mounted and opens when this isn't null, so its props must cope with null.
  // The form and the detail are mounted at each opening instead, and thus start with fresh state.
  const [printed, setPrinted] = useState<Order | null>(null)
  const list = usePagedList<Order, { orderType: OrderType; status: string }>({
    queryKey: ['orders'],
    shows: ['documents'],
    // The empty choice "Tüm Durumlar" is sent as undefined, which means no status filter. Status
    // is a string here, so even "0" would count as a chosen one.
    load: ({ pageNumber: page, pageSize, orderType, status }, signal) =>
      ordersApi.getAll({ orderType, status: status || undefined, page, pageSize }, signal),
    initialFilters: { orderType: OrderType.Purchase, status: '' },
    staleTime: 0,
    // Purchases must not be shown under "Satış Siparişleri" until the sales are there.
    dropsRows: true,
  })
  const { orderType, status } = list.filters
  // The filters hold the order type but the tab bar works with keys, hence the lookup. A type
  // without a tab falls back to purchases, so tab is never undefined.
  const tab = TABS.find(known => known.orderType === orderType) ?? TABS[0]
  const approval = useApproval({
    entityType: tab.entityType,
    fields: ORDER_FIELDS,
    titleSuffix: tab.key === 'sale' ? 'Satis Siparisleri' : 'Alis Siparisleri',
  })
  const actions = useOrderActions()
  // Shares the table's actions, so a step sent through them counts as pending in both places.
  const cancellation = useOrderCancellation({ actions })
  return (
    <>
      <PageHeader title="Siparişler">
        {approval.settingsButton}
        <Button icon={Plus} onClick={() => setCreating(true)}>
          Yeni Sipariş
        </Button>
      </PageHeader>
      <div className="mb-4 flex flex-wrap items-center justify-between gap-3">
        <TabBar
          ariaLabel="Siparişler"
          tabs={TABS}
          activeTab={tab.key}
          onSelect={key => list.setFilters({ orderType: TABS.find(known => known.key === key)?.orderType })}
        />
        <SelectInput
          aria-label="Durum"
          className="w-48!"
          placeholder="Tüm Durumlar"
          options={STATUS_OPTIONS}
          value={status}
          onChange={event => list.setFilters({ status: event.target.value })}
        />
      </div>
      <QueryView
        query={list.query}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Siparişler yüklenemedi"
        empty="Henüz sipariş yok"
      >
        {({ items }) => (
          <OrderTable
            orders={items}
            orderType={orderType}
            approval={approval}
            actions={actions}
            onShow={setShown}
            onPrint={setPrinted}
            // Only the order's detail knows whether its invoice can be cancelled too.
            onCancel={order => (order.invoiceId ? setShown(order) : cancellation.start(order, 'none'))}
          />
        )}
      </QueryView>
      <Pagination {...list.pager} />
      {cancellation.question}
      {isCreating && <OrderForm orderType={orderType} onClose={() => setCreating(false)} />}
      {shown && <OrderDetail listed={shown} onClose={() => setShown(null)} />}
      <DocumentPdfDialog
        open={printed !== null}
        documentLabel="Sipariş"
        fallbackFileName={`${printed?.orderNo}.pdf`}
        fetchPdf={withImages => ordersApi.exportPdf(printed?.id ?? '', withImages)}
        onClose={() => setPrinted(null)}
      />
    </>
  )
}
