/*
 * Lays out a tab of price records: a button for a new one above the list, which `QueryView` draws
 * from the query. `PriceList` knows nothing about the records, so the caller's `children` function
 * turns the rows into nodes, for which `PriceRow` offers a common look.
 */
import type { UseQueryResult } from '@tanstack/react-query'
import { Plus } from 'lucide-react'
import type { ReactNode } from 'react'
import { Button } from '@/ui/Button'
import { LoadingState } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'

/**
 * `Row` ties the query to `children`, so the function gets rows of the type that was fetched.
 */
interface PriceListProps<Row> {
  query: UseQueryResult<Row[]>
  newLabel: string
  onCreate: () => void
  errorText: string
  empty: string
  children: (rows: Row[]) => ReactNode
}

/** One tab of the prices: a button for a new record, and the list of records. */
export const PriceList = <Row,>({ query, newLabel, onCreate, errorText, empty, children }: PriceListProps<Row>) => (
  <>
    <div className="my-4 flex justify-end">
      <Button icon={Plus} onClick={onCreate}>
        {newLabel}
      </Button>
    </div>
    <QueryView query={query} loading={<LoadingState message="Yükleniyor..." />} errorText={errorText} empty={empty}>
      {children}
    </QueryView>
  </>
)

/**
 * The texts are shown as they come, so the caller formats the price.
 */
interface PriceRowProps {
  name: string
  details: string
  price: string
  isActive: boolean
  actions: ReactNode
}

/**
 * Renders an `li`, so it belongs inside a list element. Inactive records stay listed but are
 * muted.
 */
export const PriceRow = ({ name, details, price, isActive, actions }: PriceRowProps) => (
  <li
    className={`flex flex-wrap items-center gap-x-4 gap-y-1 rounded-lg border border-line px-4 py-3 ${isActive ? 'bg-surface' : 'bg-sunken text-muted'}`}
  >
    <div className="mr-auto min-w-0">
      <h2 className="font-semibold wrap-anywhere">{name}</h2>
      <p className="text-faint text-sm">{details}</p>
    </div>
    <span className="font-medium tabular-nums">{price}</span>
    {actions}
  </li>
)
