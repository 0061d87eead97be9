import { Spinner } from './Spinner'
import { ToneBadge } from './ToneBadge'

interface RowCountProps {
  list: { query: { isFetching: boolean; isError: boolean }; pager: { totalCount: number } }
  unit: string
}

/** How many there are in all, beside a page's title. */
export const RowCount = ({ list: { query, pager }, unit }: RowCountProps) =>
  !query.isError && (
    <ToneBadge tone="gray">
      {query.isFetching && <Spinner size="sm" />}
      {pager.totalCount} {unit}
    </ToneBadge>
  )
