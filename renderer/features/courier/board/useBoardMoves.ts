import type { UseQueryResult } from '@tanstack/react-query'
import { useCallback, useMemo, useState } from 'react'
import type { CourierOrder } from '@/services/api/courierOrders'
import { type BoardColumn, boardOrders } from './boardRules'

interface Move {
  order: CourierOrder
  column: BoardColumn
  /** Source tab in which the order was moved. */
  source: string
  /** Time of the server's answer, in milliseconds. Undefined until then. */
  answeredAt?: number
}

type List = Pick<UseQueryResult<readonly CourierOrder[]>, 'data' | 'dataUpdatedAt'>

/**
 * Whether a list was fetched after this time. Its time of arrival tells that, because the refresh that follows an
 * answer cancels all fetches that were under way.
 */
const isNewerThan = ({ dataUpdatedAt }: List, time: number) => dataUpdatedAt >= time

const NONE: readonly CourierOrder[] = []

/**
 * The board's orders and the moves under way. From the click on, a card is shown in its new column, until lists that
 * were fetched after the server's answer tell where the order really is.
 */
export function useBoardMoves(source: string, active: List, delivered: List) {
  const [moves, setMoves] = useState<ReadonlyMap<string, Move>>(new Map())
  const open = [...moves].filter(
    ([, { answeredAt, column }]) =>
      answeredAt === undefined ||
      !isNewerThan(active, answeredAt) ||
      (column.key === 'completed' && !isNewerThan(delivered, answeredAt)),
  )
  if (open.length < moves.size) setMoves(new Map(open))

  const begin = useCallback(
    (order: CourierOrder, column: BoardColumn) =>
      setMoves(before => new Map(before).set(order.id, { order, column, source })),
    [source],
  )
  const finish = useCallback((id: string, isDone: boolean) => {
    setMoves(before => {
      const move = before.get(id)
      const after = new Map(before)
      if (move && isDone) after.set(id, { ...move, answeredAt: Date.now() })
      else after.delete(id)
      return after
    })
  }, [])

  const orders = useMemo(() => {
    // An order that was just delivered may be missing in both lists: gone from the active ones, and not yet among the
    // delivered.
    const underWay = [...moves.values()].filter(move => move.source === source).map(({ order }) => order)
    return boardOrders([...underWay, ...(active.data ?? NONE)], delivered.data ?? NONE)
  }, [moves, source, active.data, delivered.data])
  return { orders, moves, begin, finish }
}

export type BoardMoves = ReturnType<typeof useBoardMoves>
