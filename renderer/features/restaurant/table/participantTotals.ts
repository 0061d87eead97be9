import { orderItemCount, orderLineTotal } from '@/features/payments/order'
import type { PosOrder } from '@/services/api/pos'
import type { TableParticipant } from '@/services/api/restoTables'
import { sumMoney } from '@/utils/money'
import { type RestoCartLine, restoCartTotal } from '../restoCart'

/** Stands for the guest's name on lines that the whole table shares. */
export const SHARED_NAME = 'Masa Ortak'

interface ParticipantTotal {
  /** Null for the lines that the whole table shares. */
  id: string | null
  name: string
  total: number
  itemCount: number
}

/** Each guest's total so far. Guests without an order are left out. */
export function participantTotals(
  participants: readonly TableParticipant[],
  checks: readonly Pick<PosOrder, 'lines'>[],
  cart: readonly RestoCartLine[],
): ParticipantTotal[] {
  const ordered = checks.flatMap(({ lines = [] }) =>
    lines.map(line => ({
      owner: line.restoTableCustomerId ?? null,
      total: orderLineTotal(line),
      itemCount: orderItemCount({ lines: [line] }),
    })),
  )
  const added = cart.map(line => ({
    owner: line.restoTableCustomerId ?? null,
    total: restoCartTotal([line]),
    itemCount: line.quantity,
  }))
  return [...participants, { id: null, name: SHARED_NAME }].flatMap(({ id, name }) => {
    const own = [...ordered, ...added].filter(({ owner }) => owner === id)
    if (own.length === 0) return []
    const itemCount = own.reduce((count, line) => count + line.itemCount, 0)
    return { id, name, total: sumMoney(own.map(({ total }) => total)), itemCount }
  })
}
