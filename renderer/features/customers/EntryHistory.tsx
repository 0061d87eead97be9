/*
 * Shows one page of account entries under a kind and period filter. The caller creates the paged
 * list and supplies the labels, the columns and the click handler, so this component knows nothing
 * of the entry's shape. The count in the heading is the list's total, not the number of rows on
 * the page.
 */
import { toSelectOptions } from '@/services/enums/options'
import { type Column, DataTable } from '@/ui/DataTable'
import { LoadingState } from '@/ui/loading'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { QueryView } from '@/ui/QueryView'
import type { usePagedList } from '@/ui/usePagedList'

/**
 * These keys are part of the type of `list`, so the caller's list must use the same three filters.
 */
export const NO_ENTRY_FILTERS = { type: '', startDate: '', endDate: '' }

interface EntryHistoryProps<Entry> {
  /**
   * Ties rows, columns and `onShow` to one entry type.
   */
  list: ReturnType<typeof usePagedList<Entry, typeof NO_ENTRY_FILTERS>>
  typeLabels: Record<number, string>
  columns: readonly Column<Entry>[]
  onShow: (entry: Entry) => void
}

/** Entries of a customer's or a supplier's account, with their filters. */
export const EntryHistory = <Entry,>({ list, typeLabels, columns, onShow }: EntryHistoryProps<Entry>) => (
  <>
    <div className="mb-4 flex flex-wrap items-end gap-3">
      <PeriodFilter
        list={list}
        type={{
          label: 'İşlem Tipi',
          options: toSelectOptions(typeLabels),
          value: list.filters.type,
          // Changes the kind only; the period is left to `PeriodFilter`, which gets the list
          // itself.
          onChange: type => list.setFilters({ type }),
        }}
        onClear={list.clear}
        className="w-44"
      />
    </div>
    <h3 className="mb-3 font-semibold text-lg">İşlem Geçmişi ({list.pager.totalCount} kayıt)</h3>
    <QueryView
      query={list.query}
      loading={<LoadingState message="Yükleniyor..." />}
      errorText="İşlemler yüklenemedi"
      empty="Henüz işlem bulunmuyor"
    >
      {({ items }) => <DataTable label="İşlem Geçmişi" rows={items} columns={columns} onRowClick={onShow} />}
    </QueryView>
  </>
)
