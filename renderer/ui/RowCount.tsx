import { Spinner } from './Spinner'
import { ToneBadge } from './ToneBadge'

interface RowCountProps {
  list: { query: { isFetching: boolean; isError: boolean }; pager: { totalCount: number } }
  unit: string
}

/** The number of all records of a list, beside the page's title. */
export const RowCount = ({ list: { query, pager }, unit }: RowCountProps) =>
  !query.isError && (
    <ToneBadge tone="gray">
      {query.isFetching && <Spinner size="sm" />}
      {pager.totalCount} {unit}
    </ToneBadge>
  )
