/*
 * Asks the user to confirm before a service receipt is completed or cancelled, and then sends the
 * request. Both questions hand ConfirmWrite the facts of the receipt that the decision rests on,
 * the call to make and the texts for its outcome. The idempotency key comes from ConfirmWrite and
 * is passed on to the server call.
 */
import { maintenanceApi, serviceReceiptQuery } from '@/services/api/maintenance'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { factsIn } from '@/ui/seenFacts'
import { formatMoney } from '@/utils/money'
import { maintenanceErrorText } from '../errorText'

/** A completed receipt is a sale: parts leave the stock, and the customer owes the total. */
export const BOOKING_CHANGES = ['equipment', 'stock', 'documents', 'money'] as const

interface QuestionProps {
  receiptId: string
  onClose: () => void
}

/**
 * Picks what the user agrees to from the receipt's query: total, status, and product and quantity
 * of the parts. Other fields, such as the notes, aren't among these facts.
 */
const factsOf = (receiptId: string) =>
  factsIn(serviceReceiptQuery(receiptId), ({ grandTotal, status, parts }) => [
    grandTotal,
    status,
    // A part under warranty leaves the stock without changing the total.
    parts.map(({ productId, quantity }) => [productId, quantity]),
  ])

const shared = { changes: BOOKING_CHANGES, errorText: maintenanceErrorText, closesOnFailure: true } as const

/**
 * The total is shown in the message only. The request carries just the receipt's id, so the caller
 * must have saved its edits before it asks.
 */
export const CompleteReceipt = ({ receiptId, total, onClose }: QuestionProps & { total: number }) => (
  <ConfirmWrite
    {...shared}
    title="Fişi Tamamla"
    message={`Fiş ${formatMoney(total)} toplamla tamamlanacak ve parça stokları düşülecek. Devam edilsin mi?`}
    type="info"
    confirmText="Evet, Tamamla"
    cancelText="İptal"
    seen={factsOf(receiptId)}
    send={({ idempotencyKey }) => maintenanceApi.completeReceipt(receiptId, idempotencyKey)}
    done="Fiş tamamlandı — parça stokları düşüldü"
    failed="Fiş tamamlanamadı"
    onClose={onClose}
  />
)

export const CancelReceipt = ({ receiptId, onClose }: QuestionProps) => (
  <ConfirmWrite
    {...shared}
    title="Fişi İptal Et"
    message="Bu servis fişini iptal etmek istediğinize emin misiniz? Tamamlanmış fişte düşülen stoklar iade edilir."
    confirmText="Evet, İptal Et"
    cancelText="Vazgeç"
    seen={factsOf(receiptId)}
    send={({ idempotencyKey }) => maintenanceApi.cancelReceipt(receiptId, idempotencyKey)}
    done="Fiş iptal edildi"
    failed="Fiş iptal edilemedi"
    onClose={onClose}
  />
)
