/*
 * Shows production plans page by page and opens dialogs over the list to create, view, edit or
 * delete one. A single `open` state in the page decides which dialog is up, so two can't be shown
 * together. The list doesn't open anything itself: it reports the choice through `onOpen`, the
 * page renders the matching dialog, and closing sets the state back to null. Search and filters
 * take the other direction, from the inputs through the paged list hook into the API call.
 */
import type { QueryKey } from '@tanstack/react-query'
import { Pencil, Plus, Trash2 } from 'lucide-react'
import { useState } from 'react'
import { formatStock } from '@/features/products/stockTexts'
import { type ProductionPlan, productionPlanQuery, productionPlansApi } from '@/services/api/production'
import { toSelectOptions } from '@/services/enums/options'
import { PRODUCTION_PLAN_STATUS_LABELS } from '@/services/enums/production'
import { Button, IconButton } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { type Column, DataTable } from '@/ui/DataTable'
import { EditedRecord } from '@/ui/EditedRecord'
import { LoadingState } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { Pagination } from '@/ui/Pagination'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { QueryView } from '@/ui/QueryView'
import { rowFacts, type SeenFacts } from '@/ui/seenFacts'
import { TextInput } from '@/ui/TextInput'
import { usePagedList } from '@/ui/usePagedList'
import { formatTlPrice } from '@/utils/money'
import { planErrorText } from './errorText'
import { PlanDetail } from './plans/PlanDetail'
import { PlanFormModal } from './plans/PlanFormModal'
import { isDraft, isPending, planPeriod } from './plans/planRules'
import { PlanStatusBadge } from './statusBadges'

/**
 * What the user asked for, told apart by `what`. Testing `what` also narrows the type, so `plan`
 * can't be read for 'create', nor `seen` for anything but 'delete'.
 */
type Open =
  | { what: 'create' }
  | { what: 'edit' | 'detail'; plan: ProductionPlan }
  | { what: 'delete'; plan: ProductionPlan; seen: SeenFacts<unknown> }

/**
 * The dialogs treat the clicked row differently. Detail and edit take just its id and work from a
 * query or component of their own, so the form is filled from the loaded plan and not from the
 * row. Delete shows the row's name and passes on the facts recorded at the click.
 */
export default function ProductionPlansPage() {
  const [open, setOpen] = useState<Open | null>(null)
  const close = () => setOpen(null)
  return (
    <>
      <PageHeader title="Üretim Planları">
        <Button icon={Plus} onClick={() => setOpen({ what: 'create' })}>
          Yeni Plan
        </Button>
      </PageHeader>
      <PlanList onOpen={setOpen} />
      {open?.what === 'create' && <PlanFormModal onClose={close} />}
      {open?.what === 'detail' && <PlanDetail planId={open.plan.id} onClose={close} />}
      {open?.what === 'edit' && (
        <EditedRecord
          query={productionPlanQuery(open.plan.id)}
          title="Plan Düzenle"
          errorText="Plan yüklenemedi"
          onClose={close}
        >
          {plan => <PlanFormModal plan={plan} onClose={close} />}
        </EditedRecord>
      )}
      {open?.what === 'delete' && (
        <ConfirmWrite
          title="Planı Sil"
          message={`"${open.plan.name}" planını silmek istediğinize emin misiniz?`}
          confirmText="Evet, Sil"
          cancelText="İptal"
          send={() => productionPlansApi.delete(open.plan.id)}
          seen={open.seen}
          changes={['production']}
          done="Üretim planı başarıyla silindi"
          failed="Plan silinirken bir hata oluştu"
          errorText={planErrorText}
          onClose={close}
        />
      )}
    </>
  )
}

/**
 * An empty string means that the filter is off. The type of this object is also the filter type of
 * the list, so a new filter has to be added here and in `load`.
 */
const NO_FILTERS = { status: '', startDate: '', endDate: '' }
const STATUS_OPTIONS = toSelectOptions(PRODUCTION_PLAN_STATUS_LABELS)

/**
 * Holds search, filters and paging through `usePagedList`. Its query key is handed on to the
 * action column, which needs it to record what a row showed when deletion was asked for.
 */
function PlanList({ onOpen }: { onOpen: (open: Open) => void }) {
  const list = usePagedList<ProductionPlan, typeof NO_FILTERS>({
    queryKey: ['production-plans'],
    shows: ['production'],
    // Filter values are strings, and an empty one goes out as undefined. The test on `status` is
    // made before the conversion: '' gives undefined and '2' gives 2, while '0' still gives 0,
    // because a non-empty string is truthy. Converting first would lose a status of 0.
    load: ({ pageNumber: page, pageSize, search, status, startDate, endDate }) =>
      productionPlansApi.getAll({
        search,
        status: status ? Number(status) : undefined,
        startDate: startDate || undefined,
        endDate: endDate || undefined,
        page,
        pageSize,
      }),
    initialFilters: NO_FILTERS,
    dropsRows: true,
  })
  return (
    <>
      <div className="mb-4 flex flex-wrap items-end gap-3">
        <TextInput
          type="search"
          aria-label="Plan ara"
          placeholder="Ara (plan adı)"
          className="min-w-44 max-w-md flex-1"
          value={list.search}
          onChange={event => list.setSearch(event.target.value)}
        />
        <PeriodFilter
          looks="both"
          list={list}
          type={{
            label: 'Durum',
            all: 'Tüm Durumlar',
            options: STATUS_OPTIONS,
            value: list.filters.status,
            onChange: status => list.setFilters({ status }),
          }}
        />
      </div>
      <QueryView
        query={list.query}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Üretim planları yüklenemedi"
        empty="Henüz üretim planı bulunmuyor."
      >
        {({ items }) => (
          <DataTable
            label="Üretim planları"
            rows={items}
            columns={[...COLUMNS, actionColumn(onOpen, list.queryKey)]}
            onRowClick={plan => onOpen({ what: 'detail', plan })}
          />
        )}
      </QueryView>
      <Pagination {...list.pager} />
    </>
  )
}

/**
 * These columns don't depend on the component, so they are built once. `PlanList` can name them
 * although they stand below it, since it reads them when it renders, after the module has run.
 */
const COLUMNS: Column<ProductionPlan>[] = [
  {
    header: 'Plan Adı',
    // The description is cut off to keep the rows low; its full text stays reachable as the
    // tooltip. Without a description the second line is left out.
    cell: ({ name, description }) => (
      <>
        {name}
        {description && (
          <span title={description} className="block max-w-64 truncate text-faint text-sm">
            {description}
          </span>
        )}
      </>
    ),
  },
  { header: 'Tarih Aralığı', from: 'md', cell: planPeriod },
  { header: 'Durum', cell: ({ status }) => <PlanStatusBadge value={status} /> },
  {
    header: 'Toplam Miktar',
    from: 'lg',
    className: 'money',
    cell: ({ totalPlannedQuantity }) => formatStock(totalPlannedQuantity),
  },
  {
    header: 'Tahmini Maliyet',
    from: 'lg',
    className: 'money',
    cell: ({ totalEstimatedCost }) => formatTlPrice(totalEstimatedCost),
  },
]

/**
 * A function, unlike the fixed columns, because the buttons need the page's `onOpen` and the key
 * of the current list.
 */
const actionColumn = (onOpen: (open: Open) => void, listKey: QueryKey): Column<ProductionPlan> => ({
  header: 'İşlemler',
  isActions: true,
  // Editing and deleting hang on two separate status rules, so one button can appear without the
  // other. `rowFacts` is called in the click handler and not while rendering, so it describes the
  // row as it is at the click.
  cell: plan => (
    <span className="flex">
      {isDraft(plan.status) && (
        <IconButton icon={Pencil} label="Düzenle" onClick={() => onOpen({ what: 'edit', plan })} />
      )}
      {isPending(plan.status) && (
        <IconButton
          icon={Trash2}
          label="Sil"
          onClick={() => onOpen({ what: 'delete', plan, seen: rowFacts(listKey, plan, now => now) })}
        />
      )}
    </span>
  ),
})
