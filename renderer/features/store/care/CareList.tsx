import { Inbox } from 'lucide-react'
import type { ReactNode } from 'react'
import type { ListPage } from '@/services/lists'
import { EmptyState } from '@/ui/EmptyState'
import { PagerFooter } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import type { usePagedList } from '@/ui/usePagedList'

interface CareListProps<Row> {
  list: Pick<ReturnType<typeof usePagedList<Row>>, 'query' | 'pager'>
  errorTitle: string
  errorText?: string
  empty: { title: string; text: string }
  /** While only a part of the rows is asked for. */
  filtered?: { title: string; text: string; action: string; onClear: () => void }
  /** What is counted. */
  unit: string
  /** A column beside what its rows open. */
  isNarrow?: boolean
  children: (row: Row) => ReactNode
}

/** What shoppers wrote or want, a card each. */
export const CareList = <Row,>({
  list,
  errorTitle,
  errorText = 'Bağlantınızı kontrol edin; sorun sürerse bu sayfa için erişim yetkiniz olmayabilir.',
  empty,
  filtered,
  unit,
  isNarrow,
  children,
}: CareListProps<Row>) => (
  <>
    <QueryView<ListPage<Row>>
      query={list.query}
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
        // What a row opens stands beside the column: it must not be scrolled away from there.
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
