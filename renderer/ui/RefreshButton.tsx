/*
 * Fetches a query again at a press, and is busy during any fetch of it, whatever started that.
 */
import { RefreshCw } from 'lucide-react'
import { Button } from './Button'

interface RefreshButtonProps {
  query: { isFetching: boolean; refetch: () => unknown }
}

export const RefreshButton = ({ query }: RefreshButtonProps) => (
  <Button look="secondary" icon={RefreshCw} busy={query.isFetching && 'Yenile'} onClick={() => query.refetch()}>
    Yenile
  </Button>
)
