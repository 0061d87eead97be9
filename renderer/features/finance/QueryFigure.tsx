import type { UseQueryResult } from '@tanstack/react-query'
import { RefreshCw } from 'lucide-react'
import type { ReactNode } from 'react'
import type { ListPage } from '@/services/lists'
import { IconButton } from '@/ui/Button'
import { FigureCard } from '@/ui/FigureCard'
import { Skeleton } from '@/ui/loading'

/** The note below a figure that adds up only the rows of the page. */
export const thisPageOnly = ({ items, totalCount, totalPages }: ListPage<unknown>) =>
  totalPages > 1 && `Yalnız bu sayfa (${items.length}\u00a0/\u00a0${totalCount})`

interface QueryFigureProps<T> {
  label: string
  query: Pick<UseQueryResult<T>, 'data' | 'isError' | 'refetch'>
  note?: (data: T) => ReactNode
  children: (data: T) => ReactNode
}

/** A key figure from a query. If the query fails, it offers a retry instead of showing 0. */
export function QueryFigure<T>({ label, query, note, children }: QueryFigureProps<T>) {
  const { data, isError, refetch } = query
  if (data !== undefined) return <FigureCard label={label} value={children(data)} note={note?.(data)} />
  return (
    <FigureCard
      label={label}
      value={
        isError ? (
          <span role="alert" className="flex items-center gap-1 font-normal text-base text-red-ink">
            Yüklenemedi
            <IconButton icon={RefreshCw} label="Tekrar Dene" onClick={() => refetch()} />
          </span>
        ) : (
          <Skeleton className="h-7 w-24" />
        )
      }
    />
  )
}
