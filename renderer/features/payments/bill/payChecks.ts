import type { QueryClient } from '@tanstack/react-query'
import { openChecksQuery, type PosOrder, posApi } from '@/services/api/pos'
import { isOnline } from '@/services/offline/status'
import { createErrorText, readApiError } from '@/utils/apiErrors'
import { amountDue, isUnsent } from '../order'
import type { Bill } from './useSettlement'

export const PAYMENT_FAILED = 'Ödeme işlemi başarısız'
const payErrorText = createErrorText({ DOCUMENT_NOT_PAYABLE: 'Bu belge kasadan ödenemez.' })

/** The same failure, whose text names the check that couldn't be paid. */
function failureOf(error: unknown, { documentNo }: PosOrder) {
  const serverMessage = `Fiş ${documentNo}: ${payErrorText(error, PAYMENT_FAILED)}`
  return Object.assign(new Error(serverMessage, { cause: error }), {
    status: readApiError(error).status,
    serverMessage,
  })
}

/** Pays one check whole. Without a network the payment waits in this computer. */
export async function payCheck(order: PosOrder, till: object, place = order.documentNo): Promise<'paid' | 'queued'> {
  try {
    const data = await posApi.completePayment(
      order.id,
      { stockDocumentId: order.id, ...till },
      { place, amount: amountDue(order) },
    )
    return data?.queuedOffline ? 'queued' : 'paid'
  } catch (error) {
    throw failureOf(error, order)
  }
}

/** Another device may have changed the bill since the last poll. The server collects what is due, not what is shown. */
export async function hasChangedMeanwhile(queryClient: QueryClient, { orders, tableId }: Bill) {
  if (!isOnline()) return false
  const open = await queryClient.fetchQuery(openChecksQuery()).catch(() => undefined)
  if (!open) return false
  const shown = new Map(orders.filter(({ id }) => !isUnsent(id)).map(order => [order.id, amountDue(order)]))
  const now = open.filter(({ id, restoTableId }) => shown.has(id) || (tableId && restoTableId === tableId))
  return now.length !== shown.size || now.some(check => amountDue(check) !== shown.get(check.id))
}
