import { unwrapValue } from '@/services/lists'
import { isRecord } from '@/utils/foreignData'

function textIn(answer: unknown, name: 'message' | 'warning') {
  const inner = unwrapValue<unknown>(answer)
  const texts = [inner, answer].map(body => (isRecord(body) ? body[name] : undefined))
  return texts.map(text => (typeof text === 'string' ? text.trim() : '')).find(Boolean)
}

/** The server's words about what it did, or the screen's. */
export const resultMessage = (answer: unknown, fallback: string) => textIn(answer, 'message') ?? fallback

export const resultWarning = (answer: unknown) => textIn(answer, 'warning')

const MS_PER_CHARACTER = 60

/** The server may say more than the screen's own text: that takes longer to read. */
export const readingTimeMs = (text: string, usualText: string) =>
  text.length <= usualText.length ? 5000 : Math.min(20_000, Math.max(10_000, text.length * MS_PER_CHARACTER))

type OrderCancelOutcome =
  | { kind: 'cancelled'; invoiceWarning?: string }
  /** The order was left alone. */
  | { kind: 'invoiceFailed'; error: unknown }
  /** The invoice may be cancelled by then, and stays so. */
  | { kind: 'orderFailed'; error: unknown; invoiceCancelled: boolean; invoiceWarning?: string }

/** Cancels an order together with its invoice, which has to go first. */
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
