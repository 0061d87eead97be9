import { Inbox } from 'lucide-react'
import type { ReactNode } from 'react'
import type { ListPage } from '@/services/lists'
import { EmptyState } from '@/ui/EmptyState'
import { PagerFooter } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { rowIn } from '@/ui/seenFacts'
import type { usePagedList } from '@/ui/usePagedList'

interface CareListProps<Row> {
  list: Pick<ReturnType<typeof usePagedList<Row>>, 'query' | 'pager'>
  errorTitle: string
  errorText?: string
  empty: { title: string; text: string }
  /** Shown in place of `empty` while a filter is set. */
  filtered?: { title: string; text: string; action: string; onClear: () => void }
  /** The counted noun, for the pager. */
  unit: string
  /** Whether the list is a column beside the opened row. */
  isNarrow?: boolean
  /** A row in which the user types. It comes first if the list lacks it: after newer messages, or on a page that failed. */
  typedIn?: Row | null
  children: (row: Row) => ReactNode
}

/** A list of shoppers' messages or requests, one card each. */
export function CareList<Row extends { id: string }>({
  list,
  errorTitle,
  errorText = 'Bağlantınızı kontrol edin; sorun sürerse bu sayfa için erişim yetkiniz olmayabilir.',
  empty,
  filtered,
  unit,
  isNarrow,
  typedIn,
  children,
}: CareListProps<Row>) {
  const { data } = list.query
  const isMissing = typedIn && !rowIn(data, typedIn)
  return (
    <>
      <QueryView<Pick<ListPage<Row>, 'items'>>
        query={{ ...list.query, data: isMissing ? { items: [typedIn, ...(data?.items ?? [])] } : data }}
        errorTitle={errorTitle}
        errorText={errorText}
        empty={
          <EmptyState
            icon={Inbox}
            title={filtered?.title ?? empty.title}
            description={filtered?.text ?? empty.text}
            action={filtered && { label: filtered.action, onClick: filtered.onClear }}
          />
        }
      >
        {({ items }) => (
          // The opened row is shown beside the column. The column scrolls by itself, so that this row stays visible.
          <ul className={`space-y-3 ${isNarrow ? 'max-h-[60vh] overflow-y-auto' : ''}`}>{items.map(children)}</ul>
        )}
      </QueryView>
      <PagerFooter
        {...list.pager}
        hasNextPage={list.query.data?.hasNextPage}
        unit={unit}
        isNarrow={isNarrow}
        disabled={list.query.isPlaceholderData}
      />
    </>
  )
}
