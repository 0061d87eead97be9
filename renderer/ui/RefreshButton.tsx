import { RefreshCw } from 'lucide-react'
import { Button } from './Button'

interface RefreshButtonProps {
  query: { isFetching: boolean; refetch: () => unknown }
}

/** Asks the server for the list again. */
export const RefreshButton = ({ query }: RefreshButtonProps) => (
  <Button look="secondary" icon={RefreshCw} busy={query.isFetching && 'Yenile'} onClick={() => query.refetch()}>
    Yenile
  </Button>
)
