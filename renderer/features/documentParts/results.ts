import { unwrapValue } from '@/services/lists'
import { isRecord } from '@/utils/foreignData'

function textIn(answer: unknown, name: 'message' | 'warning') {
  const inner = unwrapValue<unknown>(answer)
  const texts = [inner, answer].map(body => (isRecord(body) ? body[name] : undefined))
  return texts.map(text => (typeof text === 'string' ? text.trim() : '')).find(Boolean)
}

/** The server's message about a write, or `fallback`. */
export const resultMessage = (answer: unknown, fallback: string) => textIn(answer, 'message') ?? fallback

export const resultWarning = (answer: unknown) => textIn(answer, 'warning')

const MS_PER_CHARACTER = 60

/** In milliseconds. The server may send a longer text than the screen's own, which takes longer to read. */
export const readingTimeMs = (text: string, usualText: string) =>
  text.length <= usualText.length ? 5000 : Math.min(20_000, Math.max(10_000, text.length * MS_PER_CHARACTER))

type OrderCancelOutcome =
  | { kind: 'cancelled'; invoiceWarning?: string }
  /** The order wasn't cancelled, because cancelling its invoice failed. */
  | { kind: 'invoiceFailed'; error: unknown }
  /** If `invoiceCancelled` is true, the invoice stays cancelled although the order isn't. */
  | { kind: 'orderFailed'; error: unknown; invoiceCancelled: boolean; invoiceWarning?: string }

/** Cancels an order and its invoice. The invoice must be cancelled first. */
export async function cancelOrderWithInvoice(
  cancelOrder: () => Promise<unknown>,
  cancelInvoice?: () => Promise<unknown>,
): Promise<OrderCancelOutcome> {
  let invoiceWarning: string | undefined
  try {
    if (cancelInvoice) invoiceWarning = resultWarning(await cancelInvoice())
  } catch (error) {
    return { kind: 'invoiceFailed', error }
  }
  try {
    await cancelOrder()
  } catch (error) {
    return { kind: 'orderFailed', error, invoiceCancelled: cancelInvoice !== undefined, invoiceWarning }
  }
  return { kind: 'cancelled', invoiceWarning }
}
