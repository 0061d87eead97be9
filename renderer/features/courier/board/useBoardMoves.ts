import type { UseQueryResult } from '@tanstack/react-query'
import { useCallback, useMemo, useState } from 'react'
import type { CourierOrder } from '@/services/api/courierOrders'
import { type BoardColumn, boardOrders } from './boardRules'

interface Move {
  order: CourierOrder
  column: BoardColumn
  /** Of which tab the order was. */
  source: string
  /** When the server had carried it out. */
  answeredAt?: number
}

type List = Pick<UseQueryResult<readonly CourierOrder[]>, 'data' | 'dataUpdatedAt'>

/** Whether a list was asked for after this time. The refresh that follows an answer drops what was still under way. */
const isNewerThan = ({ dataUpdatedAt }: List, time: number) => dataUpdatedAt >= time

const NONE: readonly CourierOrder[] = []

/**
 * The board's orders, with the cards that are on their way. A card stands in its new column from the click on, until the
 * first lists that were asked for after the server's answer say where the order really is.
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
    // Just delivered, an order may be gone from one list and not yet in the other.
    const underWay = [...moves.values()].filter(move => move.source === source).map(({ order }) => order)
    return boardOrders([...underWay, ...(active.data ?? NONE)], delivered.data ?? NONE)
  }, [moves, source, active.data, delivered.data])
  return { orders, moves, begin, finish }
}

export type BoardMoves = ReturnType<typeof useBoardMoves>
