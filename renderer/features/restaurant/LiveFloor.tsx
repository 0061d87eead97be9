import { type ComponentProps, useState } from 'react'
import { ErrorState } from '@/ui/ErrorState'
import { LoadingState } from '@/ui/loading'
import { useTableBoardData } from './board/useTableBoardData'
import { TableBoard } from './TableBoard'

/** The floor with its own data, for other features such as the dashboard. Waiters serve tables on `RestoOrdersPage`. */
export function LiveFloor(props: Pick<ComponentProps<typeof TableBoard>, 'variant' | 'onOpenTable' | 'children'>) {
  const board = useTableBoardData()
  const [zoneId, setZoneId] = useState('')
  if (board.isFailed) return <ErrorState message="Masalar alınamadı" onRetry={board.reload} />
  if (!board.zones || !board.tables) return <LoadingState message="Masalar yükleniyor..." />
  return <TableBoard board={board} zoneId={zoneId} onZoneChange={setZoneId} {...props} />
}
