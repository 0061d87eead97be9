/*
 * Draws the search field, filter selects, cards and pager shared by the vehicle pages. It keeps no
 * state: typing goes to `list.setSearch`, a choice goes to that filter's own `onChange`, and the
 * new rows come back through `list.query`. The caller decides what a card looks like through
 * `children`.
 */
import { CarFront } from 'lucide-react'
import type { ReactNode } from 'react'
import type { ListPage } from '@/services/lists'
import { CardGrid } from '@/ui/CardGrid'
import { EmptyState } from '@/ui/EmptyState'
import { FilterSelect, type FilterSelectProps } from '@/ui/FilterSelect'
import { FormField } from '@/ui/FormField'
import { LoadingState } from '@/ui/loading'
import { Pagination } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { TextInput } from '@/ui/TextInput'
import type { usePagedList } from '@/ui/usePagedList'

interface VehicleListProps<Row> {
  /**
   * Asks for just the parts used here. The filter state is left out because its shape differs from
   * page to page, and the query takes its type from QueryView, which receives it.
   */
  list: Pick<ReturnType<typeof usePagedList<Row>>, 'search' | 'setSearch' | 'pager'> & {
    query: Parameters<typeof QueryView<ListPage<Row>>>[0]['query']
  }
  searchHint: string
  /**
   * The label doubles as the React key, so two filters in one list must not share a label.
   */
  filters: readonly FilterSelectProps[]
  children: (vehicle: Row) => ReactNode
}

/** Vehicles as cards, with a search and filters. */
export const VehicleList = <Row,>({ list, searchHint, filters, children }: VehicleListProps<Row>) => (
  <>
    <div className="my-4 flex flex-wrap gap-3">
      <FormField label="Ara" className="min-w-44 max-w-md flex-1">
        <TextInput
          type="search"
          placeholder={searchHint}
          value={list.search}
          onChange={({ target }) => list.setSearch(target.value)}
        />
      </FormField>
      {filters.map(filter => (
        <FilterSelect key={filter.label} className="w-48" {...filter} />
      ))}
    </div>
    <QueryView
      query={list.query}
      loading={<LoadingState message="Yükleniyor..." />}
      errorText="Araçlar yüklenemedi"
      empty={<EmptyState icon={CarFront} title="Araç bulunamadı" />}
    >
      {({ items }) => <CardGrid records={items}>{children}</CardGrid>}
    </QueryView>
    <Pagination {...list.pager} />
  </>
)
